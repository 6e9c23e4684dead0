#pragma once

#include "features/common/items/UIShowItem.h"
#include "features/nation/screens/NationScreen.h"
#include "gamedata/templates/progress/EventTemplates.h"
#include "render/atlas/DynamicUISprite.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace game {

/// "ZVNationBattleResultUI": the number of cities that each nation holds.
class NationBattleResultController : public NationScreen {
    DESCRIBE(NationBattleResultController, NationScreen)
public:
    /// In the order of NationUtil::NameArr.
    std::vector<Ref<Label>> OccupyCityNumEntrys;

    Task OnAddToStack() override;

private:
    void OnTerritoryListListener();
};

class NationBattleRewardCellController : public DynamicCellController<std::shared_ptr<const ArenaAwardTemplate>> {
    DESCRIBE(NationBattleRewardCellController, DynamicCellController<std::shared_ptr<const ArenaAwardTemplate>>)
public:
    Ref<Label> RankLabel;
    std::vector<Ref<UIShowItem>> Items;

    void Fill(const Item& award) override;
    void Clean() override {}
};

class NationBattleRewardDynamicScroll : public DynamicGridScroll<NationBattleRewardCellController> {
    DESCRIBE(NationBattleRewardDynamicScroll, DynamicGridScroll<NationBattleRewardCellController>)
};

/// "ZVNationBattleRewardUI": the rewards by rank, which are the same as in the arena.
class NationBattleRewardController : public NationScreen {
    DESCRIBE(NationBattleRewardController, NationScreen)
public:
    Ref<NationBattleRewardDynamicScroll> DynamicScroll;

    Task OnAddToStack() override;
};

/// "ZVNationBattleSpecialEventUI": offers the player a special event at the end of a march.
class NationBattleSpecialEventController : public NationScreen {
    DESCRIBE(NationBattleSpecialEventController, NationScreen)
public:
    Ref<SceneObject> SuccessTick;
    Ref<SceneObject> FailTick;
    Ref<SceneObject> YesBtnGO;
    Ref<SceneObject> NOBtnGO;
    Ref<SceneObject> SureBtnGO;

    void OnYesBtnClick() { Nation().SureEvent({this, &Self::ShowResult}); }
    void OnCloseClick() { Close(); }

private:
    void ShowResult(const Value& result);
};

struct NationDonateData {
    std::string Name;
    int32_t Level = 0;
    std::string Portrait;
    int32_t WeekDonate = 0;
};

class NationDonateItemCell : public Component {
    DESCRIBE(NationDonateItemCell, Component)
public:
    Ref<Label> PlayerNameLabel;
    Ref<Label> PlayerLevelLabel;
    Ref<Label> DonateLabel;
    Ref<DynamicUISprite> PortraitUISprite;

    void Fill(const NationDonateData& donor);
};

/// "ZVNationBattleDonateListUI": the week's top donors, limited to the rows in the layout.
class NationBattleDonateListController : public NationScreen {
    DESCRIBE(NationBattleDonateListController, NationScreen)
public:
    Ref<Label> MyRankLabel;
    Ref<Label> MyDonateLabel;
    std::vector<Ref<NationDonateItemCell>> DonateCellArray;

    Task OnAddToStack() override;

private:
    void UpdateUI(const Value& result);
};

}  // namespace game
