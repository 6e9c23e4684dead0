/*
 * Shows the outcome of a hero battle with the player's current run, and updates the run whenever
 * new match data is announced.
 */
#include "features/pvp/screens/herobattle/ZVHeroBattleResultView.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "features/pvp/herobattle/ZVHeroBattleEvent.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ZVHeroBattleResultView, m_VictoryGO, m_DefeatGO, standing)
DESCRIBE_MEMBERS(ZVHeroBattleResultHudController)

void ZVHeroBattleResultView::OnCreated() {
    ZVHeroBattleEvent::Get().NotifyRefreshMatchData.Add(this, &ZVHeroBattleResultView::SetData);
}

void ZVHeroBattleResultView::Show(bool isWon) {
    // Stored because OnEnabled calls Show again with it.
    IsWon = isWon;
    ShowOutcome(*m_VictoryGO, *m_DefeatGO);
    onShownAnimCompleted();
    // The outcome is already visible here, so missing data costs only the standing.
    if (const HeroBattleMatchData* data = ZVHeroBattleEvent::Get().GetMatchData()) SetData(*data);
    else Debug::LogError("ZVHeroBattleEvent.GetMatchData == null");
}

}  // namespace game
