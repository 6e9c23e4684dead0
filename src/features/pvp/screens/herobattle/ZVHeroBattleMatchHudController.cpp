/*
 * Drives the lobby of the hero battle: taps go out as ZVHeroBattleEvent requests, and events come
 * back that refresh the whole screen or only swap the button. ShowOnly handles the controls for
 * the state of the run, and what it shows is also read back as state, since OnCancelButtonClick
 * checks quitMatchBtn to learn whether a search is on. Model changes pass through
 * StartChangeModel, where the latest request replaces an earlier one.
 */
#include "features/pvp/screens/herobattle/ZVHeroBattleMatchHudController.h"

#include "characters/views/UI3DLobby.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "features/common/items/UIShowItem.h"
#include "features/pvp/herobattle/ZVHeroBattleEvent.h"
#include "ui/common/messages/Notices.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ZVHeroBattleMatchHudController, standing, listShowItem, listLimitFreeItem, heroTexture, infoView,
                 awardView, matchBtn, quitMatchBtn, getRewardBtn, rewardSpt, OnMatchClick, OnQuitMatchClick,
                 OnGetRewardClick, OnAwardClick, OnInfoTipsClick, OnShopClick)

void ZVHeroBattleMatchHudController::OnCreated() {
    Super::OnCreated();
    ZVHeroBattleEvent& events = ZVHeroBattleEvent::Get();
    events.NotifyMatchOtherWaiting.Add(this, &ZVHeroBattleMatchHudController::OnWaiting);
    events.NotifyQuitMatchOther.Add(this, &ZVHeroBattleMatchHudController::OnIdle);
    events.NotifyRefreshMatchData.Add(this, &ZVHeroBattleMatchHudController::SetData);
    events.ClickLimitFree.Add(this, &ZVHeroBattleMatchHudController::OnClickLimitFree);
}

Task ZVHeroBattleMatchHudController::OnAddToStack() {
    co_await Super::OnAddToStack();
    // There may be no data yet; then NotifyRefreshMatchData fills the screen later.
    if (const HeroBattleMatchData* data = ZVHeroBattleEvent::Get().GetMatchData()) SetData(*data);
}

void ZVHeroBattleMatchHudController::SetData(const HeroBattleMatchData& data) {
    standing->SetData(data);
    // A finished run takes precedence, so isWaiting counts only while the run goes on.
    if (data.IsRunOver()) ShowOnly(data.isGetReward ? rewardSpt : getRewardBtn);
    else ShowOnly(data.isWaiting ? quitMatchBtn : matchBtn);

    const HeroCells& freeHeroes = data.listLimitFreeCell;
    // This has to come before the loop, which indexes the list once for each free hero.
    ShowCopies(listLimitFreeItem, freeHeroes.size());
    for (size_t i = 0; i < freeHeroes.size(); ++i) listLimitFreeItem[i]->SetData(freeHeroes[i]);
    if (!freeHeroes.empty() && freeHeroes.front()) StartChangeModel(freeHeroes.front()->modelName);

    for (const HeroBattleLevelReward& tier : data.heroBattleRewards) {
        // The tier's id is compared with the number of wins: three wins show the tier with id 3.
        // If no tier matches, the items keep their content.
        if (tier.id == data.victoryNum) UIShowItem::Fill(listShowItem, tier.listShowItemData);
    }
    awardView->SetData(data.heroBattleRewards);
}

void ZVHeroBattleMatchHudController::ShowOnly(const Ref<SceneObject>& control) {
    for (const auto& each : {matchBtn, quitMatchBtn, getRewardBtn, rewardSpt}) each->SetActive(each == control);
}

void ZVHeroBattleMatchHudController::OnCancelButtonClick() {
    const bool isWaiting = quitMatchBtn->IsActive();
    // Only a running search needs the question; otherwise the base class handles the button.
    if (!isWaiting) return Super::OnCancelButtonClick();
    AskToConfirm("ID_HEROBATTLE_CONFIRM_LEAVE", [] { ZVHeroBattleEvent::Get().CloseAndQuitMatch(); });
}

void ZVHeroBattleMatchHudController::OnMatchClick() {
    ZVHeroBattleEvent::Get().MatchOther();
}

void ZVHeroBattleMatchHudController::OnQuitMatchClick() {
    ZVHeroBattleEvent::Get().QuitMatchOther();
}

void ZVHeroBattleMatchHudController::OnGetRewardClick() {
    ZVHeroBattleEvent::Get().GetReward();
}

void ZVHeroBattleMatchHudController::OnClickLimitFree(const std::string& modelName) {
    Debug::Log("OnClickLimitFree{0}", modelName);
    StartChangeModel(modelName);
}

void ZVHeroBattleMatchHudController::StartChangeModel(const std::string& modelName) {
    _changeModelc.Stop();
    // On a closed screen, a request only stops the pending change.
    if (IsOpen()) _changeModelc = StartTask(ChangeModel(modelName));
}

// The name is taken by value because the task outlives the call, and the caller's string may be
// gone after the first wait.
Task ZVHeroBattleMatchHudController::ChangeModel(std::string modelName) {
    // If there are several requests in a frame, only the last model is loaded.
    co_await NextFrame();
    if (!_uiLobby) _uiLobby = UI3DLobby::Create(*heroTexture);
    if (_uiLobby) _uiLobby->SetVariantName(modelName);
    else Debug::LogError("Create3DUILobby false ");
}

}  // namespace game
