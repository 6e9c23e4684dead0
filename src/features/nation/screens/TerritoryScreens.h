#pragma once

#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/nation/screens/NationScreen.h"

namespace game {

struct NationOccupancyEntry {
    DESCRIBE_RECORD(NationOccupancyEntry)
    Ref<Label> percentLabel;
    Ref<ProgressBar> progressBar;
};

/// "ZVNationTerritoryUI": the share of the map that each nation holds.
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
    /// The marks for the positions of defending leaders.
    std::vector<Ref<SceneObject>> LeaderPosTable;

    void ShowTerritory(const TerritoryData& territory);
};

/// "ZVNationBattleEntryUI": the map. A tap on a territory with a battle flag opens its battle field.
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
