/*
 * Turns button taps into scene changes and opened views. A scene change is handed to the loading
 * screen as a callback, while plain views open directly through OpenGuarded or the menu manager.
 * What ToMapScreen does depends on the active state of the game flow. Leaving a campaign takes two
 * steps: ToMapScreen asks, and OnConfirmQuitCampaign acts on the answer.
 */
#include "scenes/UIControllerBase.h"

#include "combat/camera/CombatCamera.h"
#include "core/runtime/Action.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/graph/StateMachine.h"
#include "features/alliance/legion/LegionEvent.h"
#include "gamedata/BattleType.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/progress/FuncTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "scenes/CampaignLogic.h"
#include "scenes/MainLandLogic.h"
#include "scenes/SceneLogic.h"
#include "scenes/SceneLogicManager.h"
#include "scenes/SceneScreens.h"
#include "scenes/city/CityViewLogic.h"
#include "scenes/npcs/NpcIntactUI.h"
#include "scenes/streaming/HudLoadManager.h"
#include "service/Hub.h"
#include "shell/events/GameStateEvents.h"
#include "ui/common/util/OpenGuarded.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIControllerBase, ToView, ToFunction, ToHeroes, ToMine, ToCampaign, ToMapScreen, ToCityScreen,
                 ToCombatScreen, ExitCityView, ToFastCombat, AutoMove, ReStart, ToInventoryScreen, ToChapterScreen,
                 ToEnchantScreen, ToVigorScreen, ToGoldScreen, ToNewMapScreen, ToSmallPartnerScreen, ToTaskScreen,
                 ToWelfareView, ToSettingView, ToDungeonScreen, ToZVPartnerScreen, ToZVPartnerCultivateScreen,
                 ToLotteryView, ToRankView, ToMailView, ToBuyMinerView, ToPayView, ToVipView, ToFriendView,
                 ToHelpApplyView, ToPvpView, ToActivityView, ToStoreView, ToFirstChargeView, ToOnlineGiftView,
                 ToFashion, ToLegion, ToZVTestVQView, ToZVLegionWarJoinView, ToZVLegionWarQualifyView, ToAllianceScreen,
                 ToPartnerHandbook, ToArena, ToLadder)
DESCRIBE_MEMBERS(MapViewController)

constexpr int32_t kConfirmQuitCampaign = 902023;

// Without a game flow this gives an empty string, which equals no state name compared below, so
// ToMapScreen and OnConfirmQuitCampaign then do nothing.
static std::string GetFlowState() {
    const StateMachine* flow = GetGameFlow();
    return flow ? std::string(flow->GetActiveStateName()) : "";
}

static void AfterLoadingScreen(const Action<>& action) {
    UIStack::Instance()->ShowLoadingScreen(action, false, false, false);
}

static void GoTo(const std::string& flowEvent) {
    // Captures the name by value, since the callback may run after the caller's temporary string
    // is gone.
    AfterLoadingScreen([flowEvent] { SceneLogic::SendGameFlowEvent(flowEvent); });
}

// Level-bound features such as ToArena come through here too, so a change to the tap guard affects
// them as well.
void UIControllerBase::ToFunction(int32_t id) {
    IgnoreSecondTap();
    FuncTemplateManager::OpenFunc(id);
}

void UIControllerBase::ToHeroes() {
    HudLoadManager::UseSubstitutes(true);
}

void UIControllerBase::ToMine() {
    NpcIntactUI::StopTalking();
    HudLoadManager::UseSubstitutes(false);
}

void UIControllerBase::ToMapScreen() {
    const std::string state = GetFlowState();
    if (state == "CampaignView") {
        // The automatic walk stops before the question is shown, and a refusal does not resume it;
        // AutoMove starts it again.
        CampaignLogic::GetInstance().StopCampaignAutoPathFind(true);
        return ShowMessage(kConfirmQuitCampaign, {}, {this, &UIControllerBase::OnConfirmQuitCampaign});
    }
    // Coming from the main land, its scene state is cleared before the scene change is requested.
    // The city view goes without this step, and a tap in other states is ignored.
    if (state == "MainLandView") MainLandLogic::GetInstance().ClearSceneState();
    if (state == "MainLandView" || state == "CityView") GoTo("GoToMapView");
}

void UIControllerBase::OnConfirmQuitCampaign(int32_t result) {
    // The answer arrives later, when the campaign may already be over, so the state is checked
    // again. A result other than 0 counts as a refusal.
    const bool isInCampaign = GetFlowState() == "CampaignView" && SceneLogic::SceneState() == eSceneState::SceneLoop;
    if (result != 0 || !isInCampaign) return;
    DataLookupsCache::Instance().CacheData("campaigns.buff", Value());
    CampaignLogic::GetInstance().RequestQuitCampaign();
}

void UIControllerBase::ToCityScreen() {
    AfterLoadingScreen([] { CityViewLogic::GetInstance().RequestEnterCityView(); });
}

void UIControllerBase::ToCombatScreen() {
    GoTo("GoToCombatView");
}

void UIControllerBase::ExitCityView() {
    AfterLoadingScreen([] {
        Debug::Log("GoToMainland!!!");
        CityViewLogic::GetInstance().RequestExitCityView();
    });
}

static void StartFirstCombat() {
    // Set ahead of the transition request, so that the flag already holds when the request is
    // made.
    CombatCamera::isBoss() = true;
    MainLandLogic::GetInstance().RequestFastCombatTransition(eBattleType::FastCampaignBattle, "1_1");
}

void UIControllerBase::PrepareFirstCombat() {
    // The callbacks nest: the ready screen gets start, start shows the loading screen, and that is
    // given StartFirstCombat. The battle is thus requested only once the player has begun it.
    const Action<> start = [] { SceneScreens::ShowLoading(StartFirstCombat); };
    OpenGuarded("ZVCombatReadyUI", Table{{"battleType", int32_t(eBattleType::FastCampaignBattle)},
                                         {"startCombatCallback", Value::Of(start)}});
}

void UIControllerBase::AutoMove() {
    IgnoreSecondTap();
    CampaignLogic::GetInstance().StartCampaignAutoPathFind(true);
}

void UIControllerBase::ReStart() {
    Lumox::Hub::Instance().Disconnect(true);
}

void UIControllerBase::ToGoldScreen() {
    GlobalMenuManager::Instance()->Open("GoldNormalBuy");
}

void UIControllerBase::ToSettingView() {
    if (!SceneLogicManager::isCampaign()) OpenGuarded("SettingUIView");
}

void UIControllerBase::ToVipView() {
    if (!SceneLogicManager::isCampaign()) OpenGuarded("VIPHudView");
}

void UIControllerBase::ToLegion() {
    GetLegionEvent().LegionShowUI();
}

}  // namespace game
