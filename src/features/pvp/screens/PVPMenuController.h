#pragma once

#include "features/pvp/screens/PvpScreen.h"

namespace game {

/// "PVPMenuView": the menu of the PvP modes.
class PVPMenuController : public PvpScreen {
    DESCRIBE(PVPMenuController, PvpScreen)
public:
    Ref<SceneObject> ArenaRedPoint;

    Task OnAddToStack() override;
    void OnArenaClick();
    void OnLadderClick();
    void OnHeroBattleClick();

private:
    void MakeWay();
};

}  // namespace game
