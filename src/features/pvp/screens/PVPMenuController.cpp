/*
 * Leads from the PvP menu to the arena, the ladder or the hero battle. Each click handler goes
 * through MakeWay first, so the menu is already closing when the mode is opened. Arena and ladder
 * open by function number, the hero battle directly by view name.
 */
#include "features/pvp/screens/PVPMenuController.h"

#include "engine/base/Describe.h"
#include "features/pvp/ArenaManager.h"
#include "gamedata/templates/progress/FuncTemplateManager.h"
#include "ui/common/util/OpenGuarded.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(PVPMenuController, ArenaRedPoint, OnArenaClick, OnLadderClick, OnHeroBattleClick)

static constexpr int32_t kArenaFunction = 10018;
static constexpr int32_t kLadderFunction = 10031;

// Reads the flag once per opening, so a later change of rank shows at the next opening.
Task PVPMenuController::OnAddToStack() {
    co_await Super::OnAddToStack();
    ArenaRedPoint->SetActive(ArenaManager::Instance().IsRankChanged);
}

void PVPMenuController::MakeWay() {
    Close();
    IgnoreSecondTap();
}

void PVPMenuController::OnArenaClick() {
    MakeWay();
    FuncTemplateManager::OpenFunc(kArenaFunction);
}

void PVPMenuController::OnLadderClick() {
    MakeWay();
    FuncTemplateManager::OpenFunc(kLadderFunction);
}

void PVPMenuController::OnHeroBattleClick() {
    MakeWay();
    OpenView("ZVHeroBattleMatch");
}

}  // namespace game
