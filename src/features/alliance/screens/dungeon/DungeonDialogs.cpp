/*
 * Fills the dialogs for unlocking, levelling up and resetting in the alliance dungeon. Each reads
 * its parameter when it opens and closes at once if the expected data isn't there. Costs are
 * compared with the alliance's balance, not with the player's own money.
 */
#include "features/alliance/screens/dungeon/DungeonDialogs.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "ui/common/messages/MessageTemplateManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(AllianceCopyOpenController, CostLabel, OnUnlockBtnClick)
DESCRIBE_MEMBERS(AllianceCopyLevelUpController, CostLabel, LevelUpBtn, OnLevelUpBtnClick)
DESCRIBE_MEMBERS(AllianceCopyResetController, TitleLabel)

static constexpr int32_t kSceneUnlocked = 902216;
static constexpr int32_t kNotEnoughFunds = 902227;

static bool CanPay(int32_t cost) {
    return Alliance().Detail->Balance >= cost;
}

static void ShowCost(Label& label, int32_t cost) {
    label.SetText(cost);
    // An affordable cost keeps the colour from the layout.
    if (!CanPay(cost)) label.SetColour(GameColorValue::Red_Color);
}

Task AllianceCopyOpenController::OnAddToStack() {
    mData = Dot::Find("data", mParam).AsShared<AllianceCopyInfo>();
    if (!mData) co_return Close();
    ShowCost(*CostLabel, mData->UnlockCost());
    co_await Super::OnAddToStack();
}

void AllianceCopyOpenController::OnUnlockBtnClick() {
    // Checked again, since the balance may have changed after the dialog opened.
    if (!CanPay(mData->UnlockCost())) return ShowMessage(kNotEnoughFunds);
    // The callback holds the scene and the parameter itself, because the dialog may be gone when
    // the reply comes; it is closed only if it still exists.
    Dungeon().Unlock(mData->Name, [dialog = Ref(this), scene = mData, param = mParam](bool success) {
        if (success) {
            ShowMessage(kSceneUnlocked, {{"0", scene->SceneName()}});
            // The scene's cell passes this callback to redraw itself.
            if (const auto* callback = Dot::Find("callback", param).As<Action<>>()) (*callback)();
        } else {
            // After a failure the shown state may be outdated, so the dungeon is requested anew.
            Dungeon().GetCopyInfo();
        }
        if (dialog) dialog->Close();
    });
}

Task AllianceCopyLevelUpController::OnAddToStack() {
    const auto* price = mParam.As<AllianceCopyCost>();
    if (!price) co_return Close();
    ShowCost(*CostLabel, price->Cost);
    LevelUpBtn->SetClickable(CanPay(price->Cost));
    co_await Super::OnAddToStack();
}

void AllianceCopyLevelUpController::OnLevelUpBtnClick() {
    ShowMessage(MessageTemplateManager::NoOpenTipsId);
}

Task AllianceCopyResetController::OnAddToStack() {
    const auto* scene = mParam.As<AllianceCopyInfo>();
    if (!scene) co_return Close();
    TitleLabel->SetText(Localizer::Format("ID_ASK_RESET_COPY_SCENE", scene->SceneName()));
    co_await Super::OnAddToStack();
}

}  // namespace game
