#pragma once

#include "content/JSON.h"
#include "engine/frame/Task.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"

#include <string>

namespace game {

/// The player's VIP level, and how far the top-ups so far go toward the next one.
class VIPProgressView : public Component {
    DESCRIBE(VIPProgressView, Component)
public:
    Ref<Label> TopTitleVipLabel;
    Ref<engine::ProgressBar> ProgressBar;
    Ref<Label> ProgressValueLabel;
    Ref<Label> NeedChargeNumLabel;

    /// Such as "VIP 3".
    static std::string GetLevelName(int32_t level);
    void RrefreshProgress();
};

}  // namespace game
