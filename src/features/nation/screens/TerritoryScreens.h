#pragma once

#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "features/nation/screens/NationScreen.h"

namespace game {

struct NationOccupancyEntry {
    DESCRIBE_RECORD(NationOccupancyEntry)
    Ref<Label> percentLabel;
    Ref<ProgressBar> progressBar;
};

/// "ZVNationTerritoryUI": how much of the map each nation holds.
class NationTerritoryController : public NationScreen {
    DESCRIBE(NationTerritoryController, NationScreen)
public:
    /// In the order of NationUtil::NameArr.
    std::vector<NationOccupancyEntry> OccupancyEntrys;

    void OnGotoCombatClick() { OpenView("ZVNationBattleEntryUI"); }

    bool IsFullscreen() const override { return true; }
    Task OnAddToStack() override;

protected:
    virtual void OnTerritoryListListener();
};

/// A territory on the map.
class NationTerritoryItemCell : public Component {
    DESCRIBE(NationTerritoryItemCell, Component)
public:
    Ref<Sprite> BattleFlag;
    Ref<ProgressBar> HPBar;
    /// A mark for each position of a defending leader.
    std::vector<Ref<SceneObject>> LeaderPosTable;

    void ShowTerritory(const TerritoryData& territory);
};

/// "ZVNationBattleEntryUI": the map, on which a territory with a battle flag leads to its battle field.
class NationBattleEntryController : public NationTerritoryController {
    DESCRIBE(NationBattleEntryController, NationTerritoryController)
public:
    Ref<SceneObject> ChatHint;
    std::vector<Ref<NationTerritoryItemCell>> TerritoryGOs;

    void OnTerritoryItemClick(int32_t index);
    void OnDonateRankListClick() { OpenView("ZVNationBattleDonateListUI"); }
    void OnBattleRewardBtnClick() { OpenView("ZVNationBattleRewardUI"); }
    void OnChatBtnClick();
    void OnFriendBtnClick();

    void OnCreated() override;

private:
    void OnTerritoryListListener() override;
};

}  // namespace game
