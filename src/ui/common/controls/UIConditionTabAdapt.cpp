/*
 * Compares the player's level with the one that a row of the function table asks for, and draws
 * locked buttons grey. IsConditionOk does the comparison and leaves the level in needlevel, from
 * where ShowConditionMessage puts it into its text. The button variant checks when it starts and,
 * if locked, trades its click for that message.
 */
#include "ui/common/controls/UIConditionTabAdapt.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/TextWidget.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/progress/FuncTemplateManager.h"
#include "ui/common/util/ZVUIUtil.h"

namespace game {

DESCRIBE_MEMBERS(UIConditionTabAdapt)
DESCRIBE_MEMBERS(UIFuncConditionTabAdapt, mFuncId)
DESCRIBE_MEMBERS(UIFuncConditionTabAdaptEx, Text)

bool UIFuncConditionTabAdapt::IsConditionOk() {
    if (mFuncId <= 0) return true;
    const auto function = FuncTemplateManager::Instance().GetFunc(mFuncId);
    if (!function) {
        // An id that the table lacks counts as unlocked, just like 0, but leaves a warning.
        QZ::Debug::LogWarning("Func not found {0}", mFuncId);
        return true;
    }
    needlevel = function->NeedLevel();
    return BalanceResourceUtil::GetUserLevel() >= needlevel;
}

bool UIFuncConditionTabAdapt::ShowConditionMessage() {
    constexpr int32_t kLevelTooLow = 902014;
    // The check has to come first because it fills needlevel: for a function of level 20 and a
    // player at 12, it fails and the message gets 20.
    if (IsConditionOk()) return true;
    ShowMessage(kLevelTooLow, {{"0", needlevel}});
    return false;
}

void UIFuncConditionTabAdaptEx::OnStarted() {
    if (IsConditionOk()) return;
    TintLocked(GetSceneObject(), true);
    if (auto* button = GetSceneObject().Get<Button>()) {
        // Drops the button's former handlers, or a click would still open the locked function
        // beside showing the message.
        button->onClick.Clear();
        button->onClick.Add(this, [this] { ShowConditionMessage(); });
        button->target = nullptr;
    }
    if (!Text) return;
    Text->SetEffect(TextEffect::None);
    Text->SetColour(GameColorValue::Gray_Color);
}

void TintLocked(const SceneObject& button, bool isLocked) {
    const Colour tint = isLocked ? ZVUIUtil::DisenableColor : ZVUIUtil::NormalColor;
    // A Button would bring its former colour back at the next press.
    if (auto* control = button.Get<Button>()) control->SetDefaultColour(tint);
    if (auto* widget = button.Get<Widget>()) widget->SetColour(tint);
}

}  // namespace game
