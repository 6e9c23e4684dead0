/*
 * Sets the height anew each frame, so a turned or resized screen is followed.
 */
#include "ui/framework/widgets/UIRootAdjustment.h"

#include "engine/base/Describe.h"
#include "engine/ui/events/Input.h"
#include "engine/ui/widgets/UIRoot.h"

namespace game {

DESCRIBE_MEMBERS(UIRootAdjustment, targetHeight)

void UIRootAdjustment::OnFrame() {
    const auto width = float(GetInput().GetScreenWidth()), height = float(GetInput().GetScreenHeight());
    const float factor = height >= width ? height / width : 1;
    // A screen of 1080 by 1920 gets 1920 / 1080 * 720 = 1280, and a wide one keeps targetHeight.
    GetSceneObject().Get<UIRoot>()->manualHeight = int(RoundToEven(factor * float(targetHeight)));
}

}  // namespace game
