/*
 * Lets the player arrange a team by dragging models and partner icons, then starts, confirms or
 * prepares a battle depending on the mode. Open and OpenTeam pack their arguments into a table,
 * SetMenuData unpacks it and shows the team, and InitUIMode adapts the widgets to the mode. A drag
 * changes the models at once and then sends a request. Afterwards either the partner list is
 * refreshed or ShowTeam rebuilds everything from the player's data, which takes back a refused
 * change. For a ladder match, the state of both players is polled each frame.
 */
#include "features/battle/BattleReadyHudController.h"

#include "combat/hud/ZVCombatHudController.h"
#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/SetShown.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/events/UIEvents.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/UIRoot.h"
#include "features/battle/ChallengeTeam.h"
#include "features/battle/LadderHooks.h"
#include "features/battle/formation/CombatPartnerDynamicScroll.h"
#include "features/battle/formation/FormationModels.h"
#include "features/guide/steps/ScreenSteps.h"
#include "features/partners/AttributesManager.h"
#include "features/partners/FormationUtil.h"
#include "features/partners/SmallPartnerPacketRule.h"
#include "features/partners/ZVFormationDataManager.h"
#include "features/partners/ZVPartnerDataManager.h"
#include "gamedata/Messages.h"
#include "shell/events/EventManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/util/ZVUIUtil.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <algorithm>

namespace game {

using namespace QZ;

using enum eBattleType;

DESCRIBE_MEMBERS(BattleReadyHudController, BattleBtn, CountdownLabel, BattlePrepareStateLabel, ModelPlaceArea, Models,
                 DynamicScroll, UIToggles, CheckEnemyFormationButton, StartBattleFXPos, OnStartBattleClick,
                 OnSwithTeamClick, OnClickTeam, OnRaceTabClick, OnModelDragStart, OnModelDrag, OnModelDragEnd)

static constexpr int32_t kTeamHasFallen = 902258;
/// The maximum team size, which requires a certain player level.
static constexpr int32_t kFullTeamSize = 4;

// UpdateUIMode polls these hooks for the state of the match, and PrepareForLadder sends the
// player's confirmation through them.
LadderHooks& GetLadderHooks() {
    static Global<LadderHooks> hooks;
    return *hooks;
}

// The object named "2" stands for "team2", so renaming a tab's object in the layout breaks the
// switching.
static std::string GetTeamName(const Toggle& toggle) {
    return "team" + toggle.GetName();
}

// The callback travels inside the menu's parameters and is looked up again only when the start
// button is pressed.
void BattleReadyHudController::Open(eBattleType battleType, const Action<>& startCombatCallback) {
    GlobalMenuManager::Instance()->Open(
        "ZVCombatReadyUI",
        Table{{"battleType", int32_t(battleType)}, {"startCombatCallback", Value::Of(startCombatCallback)}});
}

// Without a "battleType" in the table, SetMenuData falls back to 0, the mode for editing only.
void BattleReadyHudController::OpenTeam(const std::string& teamName, const CloseCallback& onClose) {
    GlobalMenuManager::Instance()->Open("ZVCombatReadyUI",
                                        Table{{"teamName", teamName}, {"onClose", Value::Of(onClose)}});
}

// A name from OpenTeam has priority over the team of the battle type. The name is worked out on
// each call, so a switch of teams takes effect everywhere as soon as FormationUtil knows of it.
std::string BattleReadyHudController::GetCurrentTeamName() const {
    const std::string team = Dot::String("teamName", mParam, "");
    return team.empty() ? FormationUtil::GetCurrentTeamName(battleType) : team;
}

bool BattleReadyHudController::HasOwnTeam() const {
    const bool isNamed = !Dot::String("teamName", mParam, "").empty();
    return isNamed || battleType == ArenaBattle || battleType == ChallengeCampaign;
}

std::vector<TeamMemberData> BattleReadyHudController::GetCurrentTeamMemList() const {
    return ZVFormationDataManager::Instance().GetTeamMemList(GetCurrentTeamName());
}

bool BattleReadyHudController::IsInTeam(int32_t heroId) const {
    return std::ranges::count(GetCurrentTeamMemList(), heroId, &TeamMemberData::HeroID) > 0;
}

// Opening and closing

void BattleReadyHudController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    // Must be set before SetDefaultTeam, which chooses the team and the tabs by it.
    battleType = eBattleType(Dot::Integer("battleType", param, 0));
    mStartBattleClick = false;
    SetIconDragAction();
    SetDefaultTeam();
    // A ladder match may be found while the player edits a team here.
    if (IsOpen()) InitUIMode();
}

// Modes with their own team have no tabs to prepare. Otherwise each tab is enabled or locked
// first, because the check at the end relies on the enabled state. The current team is shown even
// if it turns out to be unusable, and the switch to the first team then replaces it after the
// server's answer.
void BattleReadyHudController::SetDefaultTeam() {
    if (battleType == ChallengeCampaign) ZVFormationDataManager::Instance().SetFormationData();
    if (HasOwnTeam()) return ShowTeam();

    for (const Ref<Toggle>& toggle : UIToggles) {
        toggle->SetEnabled(FormationUtil::GetTeamOpen(GetTeamName(*toggle)));
        LockTeam(*toggle);
    }
    ShowTeam();
    const int32_t current = FormationUtil::GetCurrentTeamIndex();
    // The range is checked before the access: with three tabs, an index of -1 or 3 counts as not
    // open instead of reading outside the vector.
    const bool isOpen = current >= 0 && current < std::ssize(UIToggles) && UIToggles[current]->IsEnabled();
    // A stored team that is locked or unknown can't fight.
    if (!isOpen) SwitchTeam(GetTeamName(*UIToggles.front()));
}

// Changes only tabs that are already disabled, so the enabled state has to be set before the call.
void BattleReadyHudController::LockTeam(Toggle& toggle) {
    if (toggle.IsEnabled()) return;
    const SceneObject& tab = toggle.GetSceneObject();
    tab.FindPath("BGLight")->SetActive(false);
    tab.FindPath("Head")->Get<Sprite>()->SetColour(ZVUIUtil::DisenableColor);
    tab.FindPath("Lock")->SetActive(true);
}

Task BattleReadyHudController::OnAddToStack() {
    co_await Super::OnAddToStack();
    InitUIMode();
}

// There are three groups of modes. The arena and plain editing only confirm a team, the ladder has
// a countdown and no back button, and the others start a battle. The tabs, the start effect, the
// countdown and the back button are set in both directions, because a second call can turn an open
// editing screen into a ladder screen.
void BattleReadyHudController::InitUIMode() {
    const bool isArena = battleType == ArenaBattle;
    const bool isLadder = battleType == LadderBattle;
    const bool isOnlyTeam = isArena || battleType == None;
    // The tabs share a parent, so hiding that of the first one hides the whole row.
    UIToggles.front()->GetSceneObject().GetParent()->SetActive(!HasOwnTeam());
    StartBattleFXPos->SetActive(!isOnlyTeam && !isLadder);
    CountdownLabel->GetSceneObject().GetParent()->SetActive(isLadder);
    SetShown(BattlePrepareStateLabel, isLadder);
    SetShown(backButton, !isLadder);
    if (isOnlyTeam) SetShown(CheckEnemyFormationButton, false);
    SetStartText(isOnlyTeam ? "ID_READY_CONFIRM" : isLadder ? "ID_READY_PREPARE" : "ID_READY_START");
}

void BattleReadyHudController::SetStartText(const std::string& id) {
    ZVUIUtil::SetText(BattleBtn->GetSceneObject().GetBelow<Label>(Search::All), Localizer::GetString(id));
}

bool BattleReadyHudController::CanAutoBackstack() const {
    return battleType != LadderBattle && Super::CanAutoBackstack();
}

// The rating is calculated only now, so it covers the changes that were made on this screen.
// Battles opened through Open pass no "onClose" and report nothing.
Task BattleReadyHudController::OnRemoveFromStack() {
    Models->ClearModelList();
    if (const auto* onClose = Dot::Find("onClose", mParam).As<CloseCallback>()) {
        const std::string team = GetCurrentTeamName();
        (*onClose)(team, AttributesManager::CalcTeamFightWithEquipedEquipment(team));
    }
    // Comes last because the lines above still need the models and the parameters.
    DestroySelf();
    co_return;
}

// The ladder is left out because its flag means that the player has confirmed. Regaining the focus
// must not allow a second confirmation while the first one still holds.
void BattleReadyHudController::OnFocus() {
    Super::OnFocus();
    // After a failed start, the screen gets the focus back from the error dialog, and the player can try again.
    if (battleType != LadderBattle) mStartBattleClick = false;
}

void BattleReadyHudController::OnFrame() {
    Super::OnFrame();
    if (battleType == LadderBattle) UpdateUIMode();
}

// Shows the time left to deploy until both players are ready, then the time until the battle
// begins. The state label keeps its text until the opponent is ready.
void BattleReadyHudController::UpdateUIMode() {
    const LadderPreparation ladder = GetLadderHooks().getPreparation();
    const bool areReady = ladder.isPlayerReady && ladder.isOpponentReady;
    if (ladder.isOpponentReady) BattlePrepareStateLabel->SetText(Localizer::GetString("ID_READY_OPPONENT_READY"));
    auto* caption = CountdownLabel->GetSceneObject().GetParent()->Get<Label>();
    caption->SetText(Localizer::GetString(areReady ? "ID_READY_ENTERING" : "ID_READY_DEPLOY_TIME"));
    CountdownLabel->SetText(areReady ? ladder.enterTime : ladder.deployTime);
}

// Teams and tabs

void BattleReadyHudController::SelectTab() {
    // For "team2", only the tab named "2" is switched on. A team such as "arena" matches no tab,
    // so all of them are switched off.
    for (const Ref<Toggle>& toggle : UIToggles) toggle->SetValue(GetTeamName(*toggle) == GetCurrentTeamName(), false);
}

// Rebuilds the tabs, models and partner list from the stored team instead of correcting single
// models. That is why it also serves to undo a move or removal that the server refused.
void BattleReadyHudController::ShowTeam() {
    SelectTab();
    Models->CreateTeamModel(GetCurrentTeamMemList());
    RefreshPartnerList();
}

void BattleReadyHudController::OnSwithTeamClick(Toggle* toggle) {
    const std::string team = GetTeamName(*toggle);
    // A toggle that goes off ends here too, so changing from team 1 to team 2 sends a request for
    // team 2 only.
    if (!toggle->GetValue() || team == GetCurrentTeamName()) return;
    // The server may refuse, so the current team stays selected until the answer.
    SelectTab();
    SwitchTeam(team);
}

void BattleReadyHudController::SwitchTeam(const std::string& team) {
    // The screen may be closed before the answer arrives. The new team is still recorded then, and
    // only the display is skipped. The name has to be set before ShowTeam, which reads the current
    // team.
    const auto onSwitched = [screen = Ref(this), team] {
        FormationUtil::SetCurrentTeamName(team);
        ZVCombatHudController::ResetAutoSkill();
        if (screen) screen->ShowTeam();
    };
    ZVFormationDataManager::Instance().RequestSwitchTeam(team, onSwitched);
}

// Handles clicks on locked tabs only, as open ones are left to OnSwithTeamClick.
void BattleReadyHudController::OnClickTeam(SceneObject* object) {
    if (object->Get<Toggle>()->IsEnabled()) return;
    // Any name other than "2" gets the level of the third team.
    const int32_t level =
        object->GetName() == "2" ? FormationUtil::UnlockTeam2Level() : FormationUtil::UnlockTeam3Level();
    ShowTip(Localizer::Format("ID_READY_TEAM_LOCKED", level));
}

// Searches for the word anywhere in the name, so a longer name that contains "Huo" also selects
// Huo. The first match in the order of the list wins. An unknown name is logged and gives All,
// which hides no partner because of its element.
eAttrTabType BattleReadyHudController::ParseTabType(std::string_view name) {
    using enum eAttrTabType;
    // The first entry spells out std::pair because the braces after it have no type of their own.
    for (const auto& [word, tab] : {std::pair("All", All), {"Feng", Feng}, {"Huo", Huo}, {"Shui", Shui}}) {
        if (name.find(word) != name.npos) return tab;
    }
    Debug::LogError("ParseTabType error str={0}", name);
    return All;
}

void BattleReadyHudController::OnRaceTabClick(Toggle* toggle) {
    // The tab that is being left also reports a change and must not overwrite the new choice.
    if (!toggle->GetValue()) return;
    mCurPartnerTabType = ParseTabType(toggle->GetName());
    RefreshPartnerList();
}

// The cases pair the values by name, since a cast would mix up the elements. All falls to the
// default and accepts everything.
static bool IsOnTab(eRoleAttr element, eAttrTabType tab) {
    switch (tab) {
        case eAttrTabType::Feng: return element == eRoleAttr::Feng;
        case eAttrTabType::Huo: return element == eRoleAttr::Huo;
        case eAttrTabType::Shui: return element == eRoleAttr::Shui;
        default: return true;
    }
}

// Filters a local list by two conditions: the partner isn't in the current team, and its element
// fits the tab. Since the team is part of the filter, this has to run after each change to the
// team as well as after a change of tab.
void BattleReadyHudController::RefreshPartnerList() {
    PartnerList partners = ZVPartnerDataManager::Instance().GetGeneralPartnerList();
    std::erase_if(partners, [this](const PartnerPtr& partner) {
        return IsInTeam(partner->HeroId) || !IsOnTab(partner->HeroInfo->char_type, mCurPartnerTabType);
    });
    DynamicScroll->SetDataItems(std::move(partners));
}

// Dragging

void BattleReadyHudController::SetIconDragAction() {
    // Icons share only the movement with the models in the formation. Their start has to create a
    // model first, and their end may have to discard it.
    DynamicScroll->SetItemDragStartAction({this, &BattleReadyHudController::OnModelDragStartByIcon});
    DynamicScroll->SetItemDragAction({this, &BattleReadyHudController::OnModelDrag});
    DynamicScroll->SetItemDragEndAction({this, &BattleReadyHudController::OnModelDragEndByIcon});
}

// The depth is replaced by that of the area's centre, so only the horizontal and vertical position
// of the finger decides.
bool BattleReadyHudController::IsTouchInArea() const {
    const Bounds area = ModelPlaceArea->GetBounds();
    return area.Contains({Vec2(UIEvents::LastWorldPosition()), area.centre.z});
}

void BattleReadyHudController::OnModelDragStart() {
    // Use the start of the touch: a fast finger may have left the model before the drag is recognised.
    const UITouch* touch = UIEvents::CurrentTouch();
    // Without a current touch, the last known position has to do.
    Models->SetDragModel(Models->PickModel(touch ? UIRoot::ToWorld(touch->start) : UIEvents::LastWorldPosition()));
}

void BattleReadyHudController::OnModelDrag() {
    Models->DragTo(UIEvents::LastWorldPosition());
}

// A release has four outcomes: the hero leaves the team, returns to its place, moves to a free
// position or swaps with the hero there. When hero 102 goes from position 0 to 3, where 103
// stands, 103 is placed at 0 and 102 at 3. Only the dragged hero is sent to the server.
void BattleReadyHudController::OnModelDragEnd() {
    SceneObject* model = Models->GetDragModel();
    if (!model) return;
    const int32_t from = FormationModels::GetMember(*model).Pos;
    // Without a position under the model, the hero goes back to where it came from.
    const int32_t to = Models->FindDropPosition().value_or(from);
    Models->SetDragModel(nullptr);

    // The last member can't be removed, so its release outside the area is handled like any other
    // drop.
    if (!IsTouchInArea() && GetCurrentTeamMemList().size() > 1) return RemoveHero(*model);
    if (to == from) return Models->PlaceModel(*model, from);
    // The other model has to leave first, while the target position still identifies it.
    if (SceneObject* other = Models->GetTargetModel(to)) Models->PlaceModel(*other, from);
    MoveHero(*model, to);
}

// Each early return leaves no model to drag, so OnModelDragEndByIcon then does nothing. A fallen
// partner gets a message, while one that is in the team already or isn't owned is ignored
// silently.
void BattleReadyHudController::OnModelDragStartByIcon(CombatPartnerCellController& cell) {
    const ZVPartnerData& partner = *cell.ItemData;
    if (!FormationUtil::IsAlive(partner.HeroId)) return ShowMessage(SmallPartnerPacketRule::ADD_FORMATION_CODE3);
    if (IsInTeam(partner.HeroId) || !FormationUtil::IsHave(partner)) return;
    cell.SetSelected(true);
    // Position -1 marks a model that has no place in the formation yet.
    Models->SetDragModel(Models->CreateModel(FormationUtil::NewTeamMemberData(partner, -1)));
    // Puts the new model under the finger at once, without waiting for the next movement.
    OnModelDrag();
}

// The model was created for this drag only, so each failure has to remove it again.
void BattleReadyHudController::OnModelDragEndByIcon() {
    SceneObject* model = Models->GetDragModel();
    if (!model) return;
    const auto pos = IsTouchInArea() ? Models->FindDropPosition() : std::nullopt;
    Models->SetDragModel(nullptr);
    if (!pos) return Models->RemoveModel(*model);

    // Replacing a member doesn't change the size of the team, so the check for a free place
    // applies only to an empty position. A full team can therefore still exchange members.
    if (SceneObject* replaced = Models->GetTargetModel(*pos)) Models->RemoveModel(*replaced);
    else if (!GetCanAddHeroToFormation(FormationModels::GetMember(*model))) return Models->RemoveModel(*model);
    MoveHero(*model, *pos);
    Models->PlayEntryAction(*model);
}

// Tells the player only about a full team. An invalid id or a duplicate is logged instead, because
// the drag should not have come this far.
bool BattleReadyHudController::GetCanAddHeroToFormation(const TeamMemberData& member) const {
    using namespace SmallPartnerPacketRule;
    if (member.HeroID < 1) {
        Debug::LogError("cannot AddHeroToFormation partnerData.HeroId <= 0");
        return false;
    }
    if (std::ssize(GetCurrentTeamMemList()) >= TEAM_MAX_NUM()) {
        // With a limit of three, a fourth hero gets the message for a team that can still grow.
        // With a limit of four, it gets the one for a team that is complete.
        ShowMessage(TEAM_MAX_NUM() < kFullTeamSize ? ADD_FORMATION_CODE4 : ADD_FORMATION_CODE1);
        return false;
    }
    if (!IsInTeam(member.HeroID)) return true;
    Debug::LogError("is in team for heroid={0}", member.HeroID);
    return false;
}

// The model moves before the server answers, so the screen reacts at once. If the request is
// refused, ShowTeam puts the old formation back.
void BattleReadyHudController::MoveHero(SceneObject& model, int32_t pos) {
    Models->PlaceModel(model, pos);
    ZVCombatHudController::ResetAutoSkill();
    // The tutorial may be waiting for this action.
    EventManager::Raise(SwepPartnerGuideOverEvent());
    ZVFormationDataManager::Instance().RequestDragHeroToFormationPos(
        FormationModels::GetMember(model).HeroID, pos, GetCurrentTeamName(),
        {this, &BattleReadyHudController::RefreshPartnerList}, {this, &BattleReadyHudController::ShowTeam});
}

void BattleReadyHudController::RemoveHero(SceneObject& model) {
    // The id has to be read before the model is removed.
    const int32_t heroId = FormationModels::GetMember(model).HeroID;
    Models->RemoveModel(model);
    ZVCombatHudController::ResetAutoSkill();
    ZVFormationDataManager::Instance().RequestRemoveHeroFormation(heroId, GetCurrentTeamName(),
                                                                  {this, &BattleReadyHudController::RefreshPartnerList},
                                                                  {this, &BattleReadyHudController::ShowTeam});
}

// The start

void BattleReadyHudController::OnStartBattleClick() {
    // Checked before the flag is set, so a click with a fallen team doesn't block the next one.
    if (battleType == ChallengeCampaign && ChallengeTeam::GetHpSum().current <= 0) return ShowMessage(kTeamHasFallen);
    // Further clicks are ignored until the flag is cleared by OnFocus, SetMenuData or a refused
    // ladder confirmation.
    if (std::exchange(mStartBattleClick, true)) return;

    switch (battleType) {
        case None:
        // There is nothing left to save here, as each change was sent when it was made.
        case ArenaBattle: return Close();
        case AllianceQualifyBattle: GlobalMenuManager::Instance()->Open("ZVLegionWarQualifyView"); return Close();
        case AllieanceFinalBattle: GlobalMenuManager::Instance()->Open("ZVLegionWarFinalView"); return Close();
        case LadderBattle: return PrepareForLadder();
        default: return StartCombatCallback();
    }
}

// Shows the player as prepared before the answer arrives. The hook gets SetLadderPrepared as its
// callback, so a refusal can make the button usable again.
void BattleReadyHudController::PrepareForLadder() {
    SetLadderPrepared(true);
    GetLadderHooks().prepare({this, &BattleReadyHudController::SetLadderPrepared});
}

// Keeps the click flag, the button and its text in step, so that they can't contradict each other.
void BattleReadyHudController::SetLadderPrepared(bool isPrepared) {
    mStartBattleClick = isPrepared;
    ZVUIUtil::SetGreyButtonEnable(*BattleBtn, !isPrepared);
    SetStartText(isPrepared ? "ID_READY_DONE" : "ID_READY_PREPARE");
}

void BattleReadyHudController::StartCombatCallback() {
    // The local value keeps the callback alive while it runs, as the pointer below refers into it.
    const Value callback = Dot::Find("startCombatCallback", mParam);
    if (const auto* start = callback.As<Action<>>()) (*start)();
}

}  // namespace game
