/*
 * Lets the player move heroes between the partner list and the slots of the nation teams. A drag
 * begins on a slot or on a list cell; only the first kind sets ReferencePartnerItem, and by this
 * each end handler knows whether the drop belongs to it. The visible CurDragItem is itself the
 * sign that a drag is under way. A drop changes the cards first and then sends a request, whose
 * last callback, InitTeamFormation, draws all slots again from the stored teams.
 */
#include "features/nation/screens/NationBattleFormationController.h"

#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/controls/Toggle.h"
#include "features/legion/Pointer.h"
#include "features/partners/FormationUtil.h"
#include "features/partners/SmallPartnerPacketRule.h"
#include "features/partners/ZVFormationDataManager.h"
#include "features/partners/ZVPartnerDataManager.h"
#include "gamedata/Messages.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(NationPartnerItem)
DESCRIBE_MEMBERS(TeamLockNode, LockRootGO, InTheWarGO, DeathGO)
DESCRIBE_MEMBERS(NationBattleFormationController, TeamLockNodes, DynamicScroll, SelectLight, CurDragItem,
                 OnRaceTabClick)

static ZVFormationDataManager& Teams() {
    return ZVFormationDataManager::Instance();
}

// Adds a collider to a slot that has none, so callers can use the result without a check.
BoxCollider& NationPartnerItem::Collider() const {
    return GetSceneObject().GetOrAdd<BoxCollider>();
}

void NationPartnerItem::OnDragStart() {
    formationCtrl->OnModelDragStart(*this);
}

void NationPartnerItem::OnDrag(Vec2) {
    formationCtrl->OnModelDrag();
}

void NationPartnerItem::OnDragEnd() {
    formationCtrl->OnModelDragEnd();
}

Task NationBattleFormationController::OnAddToStack() {
    FormationPartnerItems.clear();
    for (auto* slot : GetSceneObject().GetAllBelow<NationPartnerItem>(Search::All)) {
        const auto index = int32_t(FormationPartnerItems.size());
        // The order of the slots in the scene decides their team. If a team had 5 places, the
        // seventh slot (index 6) would be place 1 of the second team. More slots than the teams
        // can hold make at() throw.
        slot->TeamName = NationUtil::TeamNames.at(index / kNationTeamSize);
        slot->IndexInTeam = index % kNationTeamSize;
        slot->formationCtrl = this;
        FormationPartnerItems.push_back(slot);
    }
    DynamicScroll->SetItemDragStartAction({this, &Self::OnModelDragStartByIcon});
    DynamicScroll->SetItemDragAction({this, &Self::OnModelDrag});
    DynamicScroll->SetItemDragEndAction({this, &Self::OnModelDragEndByIcon});
    co_await Super::OnAddToStack();
    // Draws the teams that are already known before GetTeamInfo asks for their states, so the
    // slots aren't empty in the meantime.
    InitTeamFormation();
    Nation().GetTeamInfo();
    listeners.Add(NationManager::AccountDataId, this, &Self::SetTeamState);
}

void NationBattleFormationController::InitTeamFormation() {
    // The entries are matched to the slots by index alone, so GetNationSlots must return at least
    // as many as there are slots, in the same order.
    const auto slots = GetNationSlots();
    for (size_t i = 0; i < FormationPartnerItems.size(); ++i) FormationPartnerItems[i]->PartnerItem().Show(slots[i]);
    RefreshPartnerList();
}

void NationBattleFormationController::SetTeamState() {
    for (size_t i = 0; i < TeamLockNodes.size(); ++i) {
        const std::string name = NationUtil::TeamNames.at(i);
        const auto team = Nation().Account->FindTeam(name);
        // A team that the account doesn't know counts as available, which leaves its slots
        // unlocked.
        const eTeamState state = team ? team->RealState() : eTeamState::Available;
        // Death and Arrive look the same here: both show DeathGO. InTheWar also locks the team but
        // shows its own sign instead.
        const bool isDown = state == eTeamState::Death || state == eTeamState::Arrive;
        const bool isLocked = isDown || state == eTeamState::InTheWar;
        TeamLockNodes[i].LockRootGO->SetActive(isLocked);
        TeamLockNodes[i].InTheWarGO->SetActive(state == eTeamState::InTheWar);
        TeamLockNodes[i].DeathGO->SetActive(isDown);
        for (const auto& slot : FormationPartnerItems) {
            if (slot->TeamName == name) slot->Collider().SetEnabled(!isLocked);
        }
    }
}

// Searches all the nation teams, not just one, so a hero placed in one team is refused for the
// others too.
bool NationBattleFormationController::IsInTeam(int32_t heroID) {
    return std::ranges::any_of(NationUtil::TeamNames, [&](const char* team) {
        return std::ranges::count(Teams().GetTeamMemList(team), heroID, &TeamMemberData::HeroID) > 0;
    });
}

bool NationBattleFormationController::GetCanAddHeroToFormation(const std::string& teamName,
                                                               const TeamMemberData& memberData) {
    using namespace SmallPartnerPacketRule;
    if (memberData.HeroID < 1) return false;
    // While there is room, a hero that is already in a team is refused without a message. Only a
    // full team leads to the message below, whose text depends on whether TEAM_MAX_NUM is still
    // below the full team size.
    if (std::ssize(Teams().GetTeamMemList(teamName)) < TEAM_MAX_NUM()) return !IsInTeam(memberData.HeroID);
    ShowMessage(TEAM_MAX_NUM() < kNationTeamSize ? ADD_FORMATION_CODE4 : ADD_FORMATION_CODE1);
    return false;
}

void NationBattleFormationController::OnRaceTabClick(Toggle* toggle) {
    // A toggle that has just been switched off is ignored, since its name would select the tab
    // that the player is leaving.
    if (!toggle->GetValue()) return;
    mCurPartnerTabType = BattleReadyHudController::ParseTabType(toggle->GetName());
    RefreshPartnerList();
}

void NationBattleFormationController::RefreshPartnerList() {
    // Indexed by the value of eAttrTabType, so the order must follow that enum. The filter below
    // doesn't look up the tab All.
    static constexpr std::array kElementByTab = {eRoleAttr::None, eRoleAttr::Feng, eRoleAttr::Huo, eRoleAttr::Shui};
    // This is a copy, so erasing from it leaves the manager's own list as it is.
    auto partners = ZVPartnerDataManager::Instance().GetGeneralPartnerList();
    std::erase_if(partners, [this](const PartnerPtr& partner) {
        if (IsInTeam(partner->HeroId)) return true;
        return mCurPartnerTabType != eAttrTabType::All &&
               partner->HeroInfo->char_type != kElementByTab.at(size_t(mCurPartnerTabType));
    });
    DynamicScroll->SetDataItems(std::move(partners));
}

NationPartnerItem* NationBattleFormationController::GetDragOverItem() const {
    // If slots overlap, the first in scene order wins.
    for (const auto& slot : FormationPartnerItems) {
        if (IsUnderPointer(slot->Collider())) return slot.Get();
    }
    return nullptr;
}

void NationBattleFormationController::OnFrame() {
    // Worked out again on each frame, so the highlight also goes away when the drag ends or the
    // pointer leaves the slots.
    const NationPartnerItem* target = IsDragging() ? GetDragOverItem() : nullptr;
    SelectLight->SetActive(target != nullptr);
    if (target) SelectLight->SetPosition(target->GetSceneObject().GetPosition());
}

void NationBattleFormationController::PickUp(const OtherPlayerPartnerData& partner) {
    // From here on IsDragging returns true, which keeps a second drag from starting.
    SetShown(CurDragItem, true);
    CurDragItem->Fill(partner);
    // Moves the card to the pointer at once; otherwise it would appear where the last drag left it
    // until the pointer moves.
    OnModelDrag();
}

void NationBattleFormationController::OnModelDrag() {
    SceneObject& image = CurDragItem->GetSceneObject();
    const Vec3 pointer = UIEvents::LastWorldPosition();
    // Keeps the card's own z, so that following the pointer doesn't change its depth.
    image.SetPosition({pointer.x, pointer.y, image.GetPosition().z});
}

void NationBattleFormationController::OnModelDragStart(NationPartnerItem& slot) {
    // Copied before the slot is emptied below, since PickUp still needs the partner.
    const NationSlot partner = slot.PartnerItem().GetSlot();
    if (!partner || IsDragging()) return;
    ReferencePartnerItem = &slot;
    slot.PartnerItem().Show({});
    PickUp(*partner);
}

void NationBattleFormationController::OnModelDragEnd() {
    // A drag from the list has no origin slot and is left to OnModelDragEndByIcon.
    if (!IsDragging() || !ReferencePartnerItem) return;
    SetShown(CurDragItem, false);
    const NationPartnerItem& origin = *std::exchange(ReferencePartnerItem, nullptr);
    const OtherPlayerPartnerData dragged = CurDragItem->PartnerData;
    const NationPartnerItem* target = GetDragOverItem();
    // Dropping a hero outside all slots takes it out of its team.
    if (!target)
        return Teams().RequestRemoveHeroFormation(dragged.HeroID, origin.TeamName, {this, &Self::RefreshPartnerList},
                                                  {this, &Self::InitTeamFormation});

    // The two cards swap places. If the hero is dropped on its own slot, displaced is empty
    // because the drag cleared that slot, so the dragged card has to be shown second to bring it
    // back.
    const NationSlot displaced = target->PartnerItem().GetSlot();
    origin.PartnerItem().Show(displaced);
    target->PartnerItem().Show(dragged);
    if (target == &origin) return;
    // Within a team, the hero and its new place are enough. Between teams, both places are sent
    // along with the hero that has to move back, or 0 if the target was empty.
    if (target->TeamName == origin.TeamName) return OnDrag2ModelPos(dragged.HeroID, *target);
    Teams().RequestDragHeroToOtherTeam(dragged.HeroID, origin.IndexInTeam, origin.TeamName,
                                       displaced ? displaced->HeroID : 0, target->IndexInTeam, target->TeamName, {},
                                       {this, &Self::InitTeamFormation});
}

void NationBattleFormationController::OnModelDragStartByIcon(CombatPartnerCellController& cell) {
    const ZVPartnerData& partner = *cell.ItemData;
    // The list is filtered by IsInTeam when it is refreshed, but it may be older than the teams,
    // so the check is repeated here.
    if (IsDragging() || IsInTeam(partner.HeroId) || !FormationUtil::IsHave(partner)) return;
    cell.SetSelected(true);
    PickUp(DescribePartner(partner.HeroId, *partner.HeroInfo));
}

void NationBattleFormationController::OnModelDragEndByIcon() {
    // With an origin slot the drag belongs to OnModelDragEnd, which must find CurDragItem still
    // shown.
    if (!IsDragging() || ReferencePartnerItem) return;
    SetShown(CurDragItem, false);
    const NationPartnerItem* target = GetDragOverItem();
    // A list hero dropped outside the slots was in no team, so there is nothing to undo or send.
    if (!target) return;
    target->PartnerItem().Show(CurDragItem->PartnerData);
    OnDrag2ModelPos(CurDragItem->PartnerData.HeroID, *target);
}

void NationBattleFormationController::OnDrag2ModelPos(int32_t heroID, const NationPartnerItem& target) {
    Teams().RequestDragHeroToFormationPos(heroID, target.IndexInTeam, target.TeamName,
                                          {this, &Self::RefreshPartnerList}, {this, &Self::InitTeamFormation});
}

}  // namespace game
