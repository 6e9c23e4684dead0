/*
 * Holds what the mine's screens share: destruction on closing, pop-up panels that scale in and
 * out, a timed effect that blocks input, and number formatting.
 */
#include "mining/screens/MineScreen.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/ui/motion/Motion.h"
#include "playerdata/widgets/labels/UILabelDataLookupKM.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/InputBlockerManager.h"

namespace game {

DESCRIBE_MEMBERS(MineScreen)
DESCRIBE_MEMBERS(MineDialog)
DESCRIBE_MEMBERS(MinePanel, box)

constexpr float kPopSeconds = 0.15f;
constexpr float kClosedScale = 0.85f;

Task MineScreen::OnRemoveFromStack() {
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

void MineScreen::OpenRules(const std::string& textId) {
    GlobalMenuManager::Instance()->Open("JQRuleUI", QZ::Localizer::GetString(textId));
}

void MinePanel::Open() {
    // A shrink that is still running would hide the reopened panel at its end.
    closing.Stop();
    GetSceneObject().SetActive(true);
    box->SetLocalScale(Vec3(kClosedScale));
    ScaleTo(*box, Vec3(1), {.seconds = kPopSeconds, .ease = Ease::OutBack});
}

TaskHandle MinePanel::Close() {
    // While the panel is closing, another call starts nothing and returns the handle of the
    // running shrink.
    if (IsOpen()) closing = StartTask(Shrink());
    return closing;
}

Task MinePanel::Shrink() {
    ScaleTo(*box, Vec3(kClosedScale), {.seconds = kPopSeconds, .ease = Ease::InQuad});
    // Lasts as long as the tween, so the panel is hidden only once it has shrunk.
    co_await Seconds(kPopSeconds);
    GetSceneObject().SetActive(false);
}

Task PlayBlockingEffect(Ref<SceneObject> effect, float blockedSeconds, float shownSeconds) {
    effect->SetActive(true);
    // Both times start here, so input can be free again while the effect is still visible.
    InputBlockerManager::Instance().Block(InputBlockReason::UI_SERVER_REQUEST, blockedSeconds);
    co_await Seconds(shownSeconds);
    effect->SetActive(false);
}

std::string FormatFixed(double value, int decimals) {
    return FormatArgument(value, "F" + ToText(decimals));
}

std::string FormatAmount(double value, int digits) {
    return UILabelDataLookupKM::FormatCashString(value, digits);
}

}  // namespace game
