#pragma once

#include "features/battle/BattleReadyHudController.h"
#include "features/battle/formation/CombatPartnerDynamicScroll.h"
#include "features/nation/screens/NationScreen.h"
#include "features/nation/screens/TeamSlots.h"

namespace game {

class NationBattleFormationController;

/// A position of a nation team, whose partner can be dragged. The partner's card is on the same object.
class NationPartnerItem : public Component {
    DESCRIBE(NationPartnerItem, Component)
public:
    std::string TeamName;
    int32_t IndexInTeam = 0;
    Ref<NationBattleFormationController> formationCtrl;

    FormationPartnerItemEx& PartnerItem() const { return *GetSceneObject().Get<FormationPartnerItemEx>(); }
    /// Disabled while the team is locked.
    BoxCollider& Collider() const;

    void OnDragStart() override;
    void OnDrag(Vec2) override;
    void OnDragEnd() override;
};

/// Covers a team that can't be changed.
struct TeamLockNode {
    DESCRIBE_RECORD(TeamLockNode)
    Ref<SceneObject> LockRootGO;
    Ref<SceneObject> InTheWarGO;
    Ref<SceneObject> DeathGO;
};

/// "ZVNationBattleFormationUI": the player sets up the three nation teams by dragging. Each drop is sent at once.
class NationBattleFormationController : public NationScreen {
    DESCRIBE(NationBattleFormationController, NationScreen)
public:
    /// In the order of NationUtil::TeamNames.
    std::vector<TeamLockNode> TeamLockNodes;
    Ref<CombatPartnerDynamicScroll> DynamicScroll;
    /// Highlights the slot below the finger.
    Ref<SceneObject> SelectLight;
    /// The dragged card, which is hidden between drags.
    Ref<FormationPartnerItem> CurDragItem;

    /// The name of the toggle's object identifies the tab.
    void OnRaceTabClick(Toggle* toggle);
    void OnModelDragStart(NationPartnerItem& slot);
    void OnModelDrag();
    void OnModelDragEnd();
    /// If the team is full, shows a message and returns false. Drops don't call this, since the server checks them.
    static bool GetCanAddHeroToFormation(const std::string& teamName, const TeamMemberData& memberData);

    bool IsFullscreen() const override { return true; }
    Task OnAddToStack() override;
    void OnFrame() override;

private:
    static bool IsInTeam(int32_t heroID);
    void InitTeamFormation();
    void RefreshPartnerList();
    void SetTeamState();
    bool IsDragging() const { return CurDragItem->GetSceneObject().IsActive(); }
    NationPartnerItem* GetDragOverItem() const;
    void PickUp(const OtherPlayerPartnerData& partner);
    void OnModelDragStartByIcon(CombatPartnerCellController& cell);
    void OnModelDragEndByIcon();
    void OnDrag2ModelPos(int32_t heroID, const NationPartnerItem& target);

    std::vector<Ref<NationPartnerItem>> FormationPartnerItems;
    /// The slot in which the drag started.
    Ref<NationPartnerItem> ReferencePartnerItem;
    eAttrTabType mCurPartnerTabType = eAttrTabType::All;
};

}  // namespace game
