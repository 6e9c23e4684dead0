#pragma once

#include "features/alliance/AllianceRaceBattle.h"
#include "features/alliance/AllianceScreen.h"
#include "features/common/items/UIShowItem.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace game {

using AwardMemberPtr = std::shared_ptr<AllianceBattleAwardMember>;

class AllianceBattleAwardMemberCellController : public DynamicCellController<AwardMemberPtr> {
    DESCRIBE(AllianceBattleAwardMemberCellController, DynamicCellController<AwardMemberPtr>)
public:
    Ref<Label> NameLabel;
    Ref<Label> RoleLabel;
    Ref<Label> BattleTimesLabel;
    Ref<Label> KillTimesLabel;
    Ref<SceneObject> MemberSelectFrame;
    AwardMemberPtr MemberData;

    void Fill(const AwardMemberPtr& member) override;
    void Clean() override;
    void OnMemberClick();
};

class AllianceGiftDynamicScroll : public DynamicGridScroll<AllianceBattleAwardMemberCellController> {
    DESCRIBE(AllianceGiftDynamicScroll, DynamicGridScroll<AllianceBattleAwardMemberCellController>)
};

/// Here the owner gives the boxes of a race battle season to members.
class AllianceGiftAllocationUI : public AllianceScreen {
    DESCRIBE(AllianceGiftAllocationUI, AllianceScreen)
public:
    Ref<Button> AllocationButton;
    /// If there are more kinds of boxes than items, the rest isn't shown.
    std::vector<Ref<UIShowItem>> BoxItemList;
    /// One frame per box.
    std::vector<Ref<SceneObject>> BoxSelectFrames;
    Ref<AllianceGiftDynamicScroll> Scroll;

    /// The selected member; 0 if there is none.
    int64_t Uid() const { return _Uid; }
    void SetUid(int64_t uid);

    void OnBoxClick(int index);
    void OnAllocationClick();

    Task OnAddToStack() override;

private:
    void ShowAwards();

    int64_t _Uid = 0;
    std::string _BoxName;
};

}  // namespace game
