#pragma once

#include "features/common/items/UIShowItem.h"
#include "features/nation/screens/NationScreen.h"
#include "render/atlas/DynamicUISprite.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace game {

class NationMemberScrollCellController : public DynamicCellController<NationMember> {
    DESCRIBE(NationMemberScrollCellController, DynamicCellController<NationMember>)
public:
    Ref<Label> NameLabel;
    Ref<Label> LevelLabel;
    Ref<Label> RankLabel;
    Ref<Label> WeekDonateLabel;
    Ref<Label> StateLabel;
    Ref<DynamicUISprite> PortraitSprite;
    Ref<SceneObject> NotEmptyNode;
    Ref<SceneObject> EmptyNode;

    void Fill(const NationMember& member) override;
    void Clean() override {}
};

class NationMemberDynamicScroll : public DynamicGridScroll<NationMemberScrollCellController> {
    DESCRIBE(NationMemberDynamicScroll, DynamicGridScroll<NationMemberScrollCellController>)
};

/// "ZVNationRanksUI": the members of each rank, and the reward for the player's own rank.
class NationRanksController : public NationScreen {
    DESCRIBE(NationRanksController, NationScreen)
public:
    Ref<Button> ReceiveBtn;
    Ref<Label> ReceiveLabel;
    std::vector<Ref<UIShowItem>> RanksRewardItemArrs;
    Ref<NationMemberDynamicScroll> MemberDynamicScroll;
    /// The tabs in the order of NationUtil::RankArr, each with a child "SelectedBG".
    std::vector<Ref<SceneObject>> SelectGOs;

    void OnRanksBtnClick(int32_t index);
    void OnReceiveRewardBtnClick();

    bool IsFullscreen() const override { return true; }
    Task OnAddToStack() override;

private:
    void FetchMembers(const std::string& rank);
    void OnNationMemberListListener();
    void SetReceiveBtnState();

    std::string mSelectRank;
    /// If set, pressing the same tab again repeats the request.
    bool isListRefused = false;
};

}  // namespace game
