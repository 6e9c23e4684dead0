#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/Label.h"

#include <string>

namespace game {

/// Shows the player's VIP level, and the progress of the top-ups towards the next one.
class VIPProgressView : public Component {
    DESCRIBE(VIPProgressView, Component)
public:
    Ref<Label> TopTitleVipLabel;
    Ref<engine::ProgressBar> ProgressBar;
    Ref<Label> ProgressValueLabel;
    Ref<Label> NeedChargeNumLabel;

    /// Returns a text like "VIP 3".
    static std::string GetLevelName(int32_t level);
    void RrefreshProgress();
};

}  // namespace game
