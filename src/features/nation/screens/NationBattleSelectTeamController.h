#pragma once

#include "engine/ui/Toggle.h"
#include "features/nation/screens/NationScreen.h"
#include "features/nation/screens/TeamSlots.h"

namespace game {

/// The button of a team: it sets out, or is revived.
class NationBattleSelectTeamCell : public Component {
    DESCRIBE(NationBattleSelectTeamCell, Component)
public:
    Ref<Button> GoOnButton;
    Ref<Label> GoOnLabel;
    Ref<Button> ReviveButton;
    Ref<Label> LeftReviveTimeLabel;
    Ref<Label> ReviveCostLabel;

    /// Null while the server hasn't told of the team.
    void Fill(std::shared_ptr<NationBattleTeam> team);

    void OnGoOnBtnClick();
    void OnReviveBtnClick();
    /// The state runs out by the clock.
    void OnFrame() override;

private:
    void OnRevived(bool success);

    std::shared_ptr<NationBattleTeam> mTeamData;
    bool hasMembers = false;
};

/// "ZVNationBattleSelectTeamUI": which team marches on which path. Its parameter has "path" (0 to 2) and "isAttack".
class NationBattleSelectTeamController : public NationScreen {
    DESCRIBE(NationBattleSelectTeamController, NationScreen)
public:
    std::vector<Ref<Toggle>> UIPathToggles;
    std::vector<Ref<NationBattleSelectTeamCell>> TeamItems;
    /// The server's name of the chosen path.
    std::string Path = "up";

    void OnSelectPathClick(int32_t path);

    void SetMenuData(const Value& param) override;
    Task OnAddToStack() override;

private:
    void InitTeamFormation();
    void OnNationAccountListener();
};

}  // namespace game
