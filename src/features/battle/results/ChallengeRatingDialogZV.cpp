/*
 * Shows the banner and fills the team while m_Heros is hidden, then lets m_Heros pop in. The
 * player can leave once that movement has ended.
 */
#include "features/battle/results/ChallengeRatingDialogZV.h"

#include "engine/base/Describe.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/placement/Grid.h"
#include "features/battle/ChallengeTeam.h"
#include "features/partners/UIBuddyShowItem.h"

namespace game {

DESCRIBE_MEMBERS(ChallengeRatingDialogZV, m_HeroItems, m_HeroBloods, m_Heros, m_VicFx, m_DefeatFx, m_HerosGrid,
                 InitRating, OnVictoryAnimFinished)

void ChallengeRatingDialogZV::OnEnabled() {
    m_Heros->SetActive(false);
    ShowOutcome(*m_VicFx, *m_DefeatFx);
    ShowBuddyData();
    StartTask(DoHerosAnimation());
}

void ChallengeRatingDialogZV::ShowBuddyData() {
    ShowTeam(ChallengeTeam::kName, m_HeroItems, [this](size_t slot, const std::string&) {
        // There may be fewer bars than cards; members beyond the last bar just get no value.
        if (slot < m_HeroBloods.size()) m_HeroBloods[slot]->SetValue(0);
    });
}

Task ChallengeRatingDialogZV::DoHerosAnimation() {
    co_await EndOfFrame();
    m_HerosGrid->Reposition();
    co_await PopIn(m_Heros, -468, -302);
    onShownAnimCompleted();
}

}  // namespace game
