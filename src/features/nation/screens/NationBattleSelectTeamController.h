#pragma once

#include "engine/ui/controls/Toggle.h"
#include "features/nation/screens/NationScreen.h"
#include "features/nation/screens/TeamSlots.h"

namespace game {

/// The buttons of a team, to send it to the battle or to revive it.
class NationBattleSelectTeamCell : public Component {
    DESCRIBE(NationBattleSelectTeamCell, Component)
public:
    Ref<Button> GoOnButton;
    Ref<Label> GoOnLabel;
    Ref<Button> ReviveButton;
    Ref<Label> LeftReviveTimeLabel;
    Ref<Label> ReviveCostLabel;

    /// Null if the server hasn't sent the team yet.
    void Fill(std::shared_ptr<NationBattleTeam> team);

    void OnGoOnBtnClick();
    void OnReviveBtnClick();
    /// Updates the buttons, since the team's state also changes with time.
    void OnFrame() override;

private:
    void OnRevived(bool success);

    std::shared_ptr<NationBattleTeam> mTeamData;
    bool hasMembers = false;
};

/// "ZVNationBattleSelectTeamUI": the player selects a path and a team. Opened with "path" (0 to 2) and "isAttack".
class NationBattleSelectTeamController : public NationScreen {
    DESCRIBE(NationBattleSelectTeamController, NationScreen)
public:
    std::vector<Ref<Toggle>> UIPathToggles;
    std::vector<Ref<NationBattleSelectTeamCell>> TeamItems;
    /// The server's name of the selected path.
    std::string Path = "up";

    void OnSelectPathClick(int32_t path);

    void SetMenuData(const Value& param) override;
    Task OnAddToStack() override;

private:
    void InitTeamFormation();
    void OnNationAccountListener();
};

}  // namespace game
