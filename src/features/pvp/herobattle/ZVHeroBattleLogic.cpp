/*
 * Turns the events raised by the screens into server requests or model changes, and the model's
 * notifications into menu and scene changes. Replies and pushes aren't read here: they go to
 * GameDataLumoxManager, and the results come back as events raised by the model. Two flags carry
 * state between the steps. matchData.isWaiting is set by a match request and used up by the first
 * choice update, which opens the match-found screen. _HeroBattleFinish is set while the final
 * countdown runs, so that it starts once and can be cancelled by a disconnect.
 */
#include "features/pvp/herobattle/ZVHeroBattleLogic.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "features/pvp/MatchFoundInfo.h"
#include "features/pvp/herobattle/ZVHeroBattleEvent.h"
#include "features/pvp/herobattle/ZVHeroBattleModel.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "scenes/SceneLogic.h"
#include "scenes/SceneLogicManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ZVHeroBattleLogic)

static constexpr char kLobby[] = "ZVHeroBattleMatch";
static constexpr char kBanAndPick[] = "ZVHeroBattleMenu";

static ZVHeroBattleModel& Model() {
    return ZVHeroBattleModel::GetInstance();
}

// Clears the flag before raising the event, so that listeners already see the wait as over. A
// choice update that arrives afterwards no longer opens the match-found screen.
static void StopWaiting() {
    Model().matchData.isWaiting = false;
    ZVHeroBattleEvent::Get().NotifyQuitMatchOther();
}

/// Shows our own text if the error is the expected one.
static bool Explain(const std::string& error, std::string_view expected, const std::string& textId) {
    if (error != expected) return false;
    ShowNotice(textId);
    return true;
}

void ZVHeroBattleLogic::Initialize(const Lumox::Config&) {
    GameDataLumoxManager::Instance().Register<ZVHeroBattleAPI::HeroBattleMatchBase>("userClashOfHeroes");
    GameDataLumoxManager::Instance().Register<ZVHeroBattleAPI::HeroBattleData>("clashOfHeroes");

    ZVHeroBattleEvent& events = ZVHeroBattleEvent::Get();
    // This event returns a value, so it gets one handler by assignment. The others add theirs next
    // to those of other listeners.
    events.GetMatchData = {this, &ZVHeroBattleLogic::OnGetMatchData};
    events.MatchOther.Add(this, &ZVHeroBattleLogic::PostStartMatch);
    events.QuitMatchOther.Add(this, &ZVHeroBattleLogic::PostQuitMatch);
    events.CloseAndQuitMatch.Add(this, &ZVHeroBattleLogic::PoseQuitMatchAndClose);
    events.GetReward.Add(this, &ZVHeroBattleLogic::PostGetReward);
    events.ChangeHeroType.Add(this, &ZVHeroBattleLogic::OnChangeHeroType);
    events.ChoiceHero.Add(this, &ZVHeroBattleLogic::OnChoiceHero);
    events.ChoiceSuitIndex.Add(this, &ZVHeroBattleLogic::OnChoiceSuitIndex);
    events.TouchSuitIndexTips.Add(this, &ZVHeroBattleLogic::OnTouchSuitIndexTips);
    events.ConfirmBanHero.Add(this, &ZVHeroBattleLogic::OnConfirmBanHero);
    events.ConfirmChoiceHero.Add(this, &ZVHeroBattleLogic::OnConfirmChoiceHero);
    events.NotifyRefreshChoiceState.Add(this, &ZVHeroBattleLogic::NotifyRefreshChoiceState);
    events.NotifyHeroBattleDelayToScene.Add(this, &ZVHeroBattleLogic::OnNotifyHeroBattleDelayToScene);
    events.NotifyHeroBattleHudFinish.Add(this, &ZVHeroBattleLogic::OnNotifyHeroBattleFinish);
}

// Handles pushes by their payload alone; the message name isn't used. The flag passed on is true
// here and false for the replies in TakeReply.
void ZVHeroBattleLogic::Async(const std::string&, const Value& payload) {
    if (payload) GameDataLumoxManager::Instance().ProcessIncomingData(payload, true);
}

// Does the same for a logout and a lost connection. Clearing _HeroBattleFinish also disarms a
// countdown that is still running, because its callback changes the scene state only while the
// flag is set.
void ZVHeroBattleLogic::Disconnect(bool) {
    State = Lumox::SubSystemState::Disconnected;
    _HeroBattleFinish = false;
    ZVHeroBattleModel::Reset();
}

// The lobby

void ZVHeroBattleLogic::TakeReply(const Value& result) {
    if (result) GameDataLumoxManager::Instance().ProcessIncomingData(result, false);
}

// The pointer leads to the model's own member and not to a copy, so the caller gets the old values
// now and can read the new ones there after NotifyRefreshMatchData.
const HeroBattleMatchData* ZVHeroBattleLogic::OnGetMatchData() {
    api.GetMatchBaseInfo({this, &ZVHeroBattleLogic::TakeReply});
    return &Model().matchData;
}

void ZVHeroBattleLogic::PostGetReward() {
    api.GetReward({this, &ZVHeroBattleLogic::TakeReply});
}

void ZVHeroBattleLogic::PostStartMatch() {
    // Before the request, since the opponent may be pushed before the reply arrives.
    Model().matchData.isWaiting = true;
    // An empty reply counts as a refusal and ends the wait. After a good reply isWaiting stays
    // set, because NotifyRefreshChoiceState needs it to recognise the opponent.
    const auto onReply = [](const Value& result) {
        if (result) ZVHeroBattleEvent::Get().NotifyMatchOtherWaiting();
        else StopWaiting();
    };
    // The wait ends on any error, but only the expected one gets our own text. The result tells
    // the caller whether that text was shown.
    const auto onError = [](const std::string& error) {
        StopWaiting();
        return Explain(error, "no server found2", "ID_HEROBATTLE_NOT_STARTED");
    };
    api.StartMatchOther({this, onReply}, {this, onError});
}

// The wait ends only when the server confirms, so an opponent who is found before that still leads
// into the match. An empty reply changes nothing and leaves the lobby open.
void ZVHeroBattleLogic::QuitMatch(bool closesLobby) {
    const auto onReply = [closesLobby](const Value& result) {
        if (!result) return;
        StopWaiting();
        GlobalMenuManager* menus = GlobalMenuManager::Instance();
        if (closesLobby && menus) menus->CloseMenu(kLobby);
    };
    api.QuitMatchOther({this, onReply});
}

// Bans and picks

void ZVHeroBattleLogic::OnChangeHeroType(eRoleAttr type) {
    Model().SetChoiceHeroType(type);
}

void ZVHeroBattleLogic::OnChoiceHero(int32_t tplId) {
    Model().SetChoiceHero(tplId);
}

// Stored without an event. OnConfirmChoiceHero uses it as the index into the hero's suits, and
// each RefreshChoiceState puts it back to 0.
void ZVHeroBattleLogic::OnChoiceSuitIndex(int32_t index) {
    Model().choiceData.choiceSuitIndex = index;
}

void ZVHeroBattleLogic::OnTouchSuitIndexTips(int32_t index) {
    // The server doesn't send any suits yet, so all have the same text.
    ZVHeroBattleEvent::Get().ShowSuitTips(index, Localizer::GetString("ID_HEROBATTLE_SUIT_TIP"));
}

/// Selects the hero again, so that the screen shows its confirm button, which it has hidden at the press.
static bool TakeBackChoice(const std::string& error, const std::string& textId) {
    // The ID is read when the error arrives and not at the press, so a hero selected in between
    // stays selected.
    Model().SetChoiceHero(Model().choiceData.choiceHeroTplID);
    return Explain(error, "fail", textId);
}

// The selected cell is null if no hero could be preselected or the chosen ID is unknown. Then
// there is nothing to send.
void ZVHeroBattleLogic::OnConfirmBanHero() {
    const HeroCell& hero = Model().choiceData.choiceHeroCellData;
    if (!hero) return;
    api.BanOtherHero(hero->heroTplID,
                     [](const std::string& error) { return TakeBackChoice(error, "ID_HEROBATTLE_BAN_FAILED"); });
}

void ZVHeroBattleLogic::OnConfirmChoiceHero() {
    const HeroBattleChoiceData& data = Model().choiceData;
    const HeroCell& hero = data.choiceHeroCellData;
    if (!hero) return;
    api.ChoiceHero(hero->heroTplID, hero->suits.at(data.choiceSuitIndex),
                   [](const std::string& error) { return TakeBackChoice(error, "ID_HEROBATTLE_PICK_FAILED"); });
}

// From the match to the battle

void ZVHeroBattleLogic::NotifyRefreshChoiceState(const HeroBattleChoiceData&) {
    // The only sign that an opponent was found is the first update after a match request.
    if (!std::exchange(Model().matchData.isWaiting, false)) return;
    // The flag has been cleared by now, so later updates of the same match return above and don't
    // open the screen again.
    GlobalMenuManager* menus = GlobalMenuManager::Instance();
    if (!menus) return;
    menus->CloseMenu(kLobby);
    menus->Open("ZVMatchSuccessUI", Value::Of(MatchFoundInfo{.type = MatchFoundInfo::Type::HeroBattle}));
}

/// A login or a late push may repeat the end of a match. The battle only has to wait for a countdown if the
/// ban-and-pick screen is open.
static bool IsBanAndPickOpen() {
    const GlobalMenuManager* menus = GlobalMenuManager::Instance();
    const UIController* screen = menus ? menus->GetMenu(kBanAndPick) : nullptr;
    return screen && screen->IsOpen();
}

// The model raises this for every update that has picks and isn't yet the battle, so it must stay
// harmless when repeated. It only sets a state.
void ZVHeroBattleLogic::OnNotifyHeroBattleDelayToScene() {
    if (IsBanAndPickOpen()) SceneLogic::SceneState() = eSceneState::DelayCombatTransition;
}

void ZVHeroBattleLogic::OnNotifyHeroBattleFinish() {
    constexpr int32_t kWaitSeconds = 3, kLimitSeconds = 5;
    // The order matters: if the screen is closed, the flag isn't touched, so a repeated end of an
    // old match can't block the countdown of the next one.
    if (!IsBanAndPickOpen() || std::exchange(_HeroBattleFinish, true)) return;
    SceneLogic::SceneState() = eSceneState::DelayCombatTransition;
    // Runs when the delay is over. If Disconnect has cleared the flag meanwhile, the scene state
    // stays as it is.
    const auto onOver = [this](bool) {
        if (std::exchange(_HeroBattleFinish, false)) SceneLogic::SceneState() = eSceneState::RequestingCombatTransition;
    };
    SceneLogicManager::CurrentSceneLogic().DoDelayCombatTransition(kWaitSeconds, kLimitSeconds, {this, onOver});
}

}  // namespace game
