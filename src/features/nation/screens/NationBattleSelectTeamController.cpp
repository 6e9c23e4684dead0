/*
 * Lets the player choose a path and send a team along it, or revive a fallen team for diamonds.
 * The screen keeps the chosen path, and each cell reads it when its team sets out. Account updates
 * hand the teams to the cells, which then check the state of their team on every frame. A
 * successful start is passed on to the battle map, which blocks its operation button.
 */
#include "features/nation/screens/NationBattleSelectTeamController.h"

#include "content/texts/Formats.h"
#include "core/json/Dot.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "features/nation/screens/NationBattleHudController.h"
#include "features/partners/ZVFormationDataManager.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/util/ZVUIUtil.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(NationBattleSelectTeamCell, GoOnButton, GoOnLabel, ReviveButton, LeftReviveTimeLabel, ReviveCostLabel,
                 OnGoOnBtnClick, OnReviveBtnClick)
DESCRIBE_MEMBERS(NationBattleSelectTeamController, UIPathToggles, TeamItems, OnSelectPathClick)

static constexpr std::array kPaths = {"up", "median", "down"};

// Used for both the colour of the price and the click, so the two can't disagree.
static bool CanPayRevival() {
    return BalanceResourceUtil::GetUserDiamond() >= Nation().Config->TeamReviveCost;
}

void NationBattleSelectTeamCell::Fill(std::shared_ptr<NationBattleTeam> team) {
    mTeamData = std::move(team);
    // A team may be missing or have no heroes. The cell then shows the button to set out, but
    // greyed.
    hasMembers = mTeamData && !ZVFormationDataManager::Instance().GetTeamMemList(mTeamData->Name).empty();
    // Updates the cell right away instead of on the next frame.
    OnFrame();
}

void NationBattleSelectTeamCell::OnFrame() {
    // Without members the state is never down, so mTeamData is certain to exist after the return
    // below.
    const eTeamState state = hasMembers ? mTeamData->RealState() : eTeamState::Available;
    const bool isDown = state == eTeamState::Death || state == eTeamState::Arrive;
    const bool canGo = hasMembers && state == eTeamState::Available;
    SetShown(GoOnButton, !isDown);
    SetShown(ReviveButton, isDown);
    SetShown(LeftReviveTimeLabel, isDown);
    // Changes the button only when its state differs, not on every frame.
    if (GoOnButton->IsClickable() != canGo) ZVUIUtil::SetGreyButtonEnable(*GoOnButton, canGo);
    GoOnLabel->SetText(
        Localizer::GetString(state == eTeamState::InTheWar ? "ID_NATION_MARCHING" : "ID_NATION_SET_OUT"));
    if (!isDown) return;

    // Runs on each frame, which makes the remaining time count down.
    LeftReviveTimeLabel->SetText(Localizer::FormatTime(Time::After(mTeamData->ReviveTs), true));
    ReviveCostLabel->SetText(Nation().Config->TeamReviveCost);
    ReviveCostLabel->SetColour(CanPayRevival() ? Colour::white : GameColorValue::Red_Color);
}

void NationBattleSelectTeamCell::OnGoOnBtnClick() {
    if (!mTeamData) return;
    // The cell has to be somewhere below the screen's object, because the result isn't checked.
    auto& screen = *GetSceneObject().GetInParents<NationBattleSelectTeamController>();
    // This screen closes before the answer has to be there, so the callback captures nothing and
    // looks up the map by name. The map may be gone by then too.
    Nation().StartAction(screen.Path, mTeamData->Name, [](bool success) {
        auto* map = GlobalMenuManager::Instance()->GetMenu<NationBattleHudController>("ZVNationBattleHudUI");
        if (success && map) map->DisableOperation(true);
    });
    screen.Close();
}

void NationBattleSelectTeamCell::OnReviveBtnClick() {
    if (!CanPayRevival()) return ShowTip("ID_NATION_LACKS_DIAMONDS");
    // The button is shown only for a team that is down, so there is a team here.
    Nation().Revive(mTeamData->Name, {this, &Self::OnRevived});
}

void NationBattleSelectTeamCell::OnRevived(bool success) {
    if (!success) return;
    // Set here so that the next frame shows the team as ready without waiting for new account
    // data.
    if (mTeamData) mTeamData->State = eTeamState::Available;
    ShowTip("ID_NATION_REVIVED");
}

void NationBattleSelectTeamController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    const std::string side = Dot::Bool("isAttack", param, true) ? "ID_NATION_ATTACK_" : "ID_NATION_DEFEND_";
    // A path outside the three is moved to the nearest one, so 5 selects the last.
    const int32_t chosen = std::clamp(Dot::Integer("path", param, 0), 0, 2);
    for (int32_t i = 0; i < std::ssize(UIPathToggles); ++i) {
        // For example, a defender's second toggle gets the text ID_NATION_DEFEND_median.
        ZVUIUtil::SetText(UIPathToggles[i]->GetSceneObject().GetBelow<Label>(Search::All),
                          Localizer::GetString(side + kPaths.at(i)));
        UIPathToggles[i]->SetValue(i == chosen);
    }
    // Sets Path directly, so it is right even if setting the toggles reports no click.
    OnSelectPathClick(chosen);
}

void NationBattleSelectTeamController::OnSelectPathClick(int32_t path) {
    Path = kPaths.at(path);
}

Task NationBattleSelectTeamController::OnAddToStack() {
    co_await Super::OnAddToStack();
    InitTeamFormation();
    Nation().GetTeamInfo();
    listeners.Add(NationManager::AccountDataId, this, &Self::OnNationAccountListener);
}

void NationBattleSelectTeamController::InitTeamFormation() {
    const auto slots = GetNationSlots();
    const auto cards = GetSceneObject().GetAllBelow<FormationPartnerItemEx>(Search::All);
    // Cards and slots are matched by their order in the scene; more cards than slots make at()
    // throw.
    for (size_t i = 0; i < cards.size(); ++i) cards[i]->Show(slots.at(i));
}

void NationBattleSelectTeamController::OnNationAccountListener() {
    // The cells follow the order of TeamNames. A team that isn't found may be passed on, since
    // Fill accepts null.
    for (size_t i = 0; i < TeamItems.size(); ++i)
        TeamItems[i]->Fill(Nation().Account->FindTeam(NationUtil::TeamNames.at(i)));
}

}  // namespace game
