#pragma once

#include "core/Names.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/Label.h"

namespace game {

/// A progress bar with a countdown to a given time. Hidden after that time.
class CDBarHUDController : public Component {
    DESCRIBE(CDBarHUDController, Component)
public:
    /// The object to show and hide, a child of this component's object.
    Ref<SceneObject> Container;
    Ref<engine::ProgressBar> ProgressBar;
    Ref<Label> TimeLabel;

    /// Both are server times.
    void StartCD(int32_t start, int32_t end);

    void OnFrame() override;

private:
    int32_t startTs = 0;
    int32_t endTs = 0;
};

}  // namespace game
