#pragma once

#include "core/Names.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"

namespace game {

/// A bar that runs down until a moment, with the time that is left. It is hidden from then on.
class CDBarHUDController : public Component {
    DESCRIBE(CDBarHUDController, Component)
public:
    /// What is shown and hidden; it stands below this component.
    Ref<SceneObject> Container;
    Ref<engine::ProgressBar> ProgressBar;
    Ref<Label> TimeLabel;

    /// In server time.
    void StartCD(int32_t start, int32_t end);

    void OnFrame() override;

private:
    int32_t startTs = 0;
    int32_t endTs = 0;
};

}  // namespace game
