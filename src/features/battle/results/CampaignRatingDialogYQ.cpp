/*
 * Runs the campaign result as a chain: OnEnabled hides the parts, a task shows the banner and
 * waits for its PlayOver, ShowXP fills the team, and a last task lights the stars and calls
 * onShownAnimCompleted. CamapignVictoryExpDataSet fills one member's experience entry when
 * ShowTeam reports that member.
 */
#include "features/battle/results/CampaignRatingDialogYQ.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/placement/Grid.h"
#include "engine/ui/widgets/Label.h"
#include "features/battle/results/CampaignStarController.h"
#include "features/battle/results/ResultBanners.h"
#include "features/partners/FormationUtil.h"
#include "features/partners/InventoryAttributesCalc.h"
#include "features/partners/UIBuddyShowItem.h"
#include "gamedata/PlayerData.h"
#include "scenes/SceneLogic.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(CamapignVictoryExpDataSet, m_Level, m_Exp_Label, m_Exp_Progress, m_Exp_Add_Label, RewardsPath)
DESCRIBE_MEMBERS(CampaignRatingDialogYQ, m_XP, m_XPGrid, m_Victory, m_Defeat, m_Stars, m_BuddyShowItems, m_ExpSetItems,
                 OnFXAnimFinished, OnXPAnimFinished)

void CamapignVictoryExpDataSet::SetExp(const std::string& heroId) {
    // Anything but a table at the path counts as no reward. The bar and the gain are then hidden,
    // while the level and experience labels keep their text.
    const auto reward = DataLookup::GetLookupData<Value>(RewardsPath);
    const bool hasReward = reward.As<Table>() != nullptr;
    SetShown(m_Exp_Progress, hasReward);
    SetShown(m_Exp_Add_Label, hasReward);
    if (!hasReward) return Debug::LogWarning("Campaing Rating Error no Exp data for=={0}", RewardsPath);
    // A quantity of 250 becomes "+250", and a table without a quantity gives "+0".
    m_Exp_Add_Label->SetText(Format("+{0}", Dot::Integer("quantity", reward, 0)));
    InventoryAttributesCalc::CommonLevelAndXpShowUtils(heroId, false, m_Level.Get(), m_Exp_Label.Get(),
                                                       m_Exp_Progress.Get());
}

void CampaignRatingDialogYQ::OnEnabled() {
    Reset();
    StartTask(DoShownVictoryAnimation());
}

void CampaignRatingDialogYQ::Reset() {
    GetSceneObject().SetLocalScale(Vec3(1));
    for (const Ref<SceneObject>& part : {m_XP, m_Victory, m_Defeat, m_Stars}) SetShown(part, false);
}

Task CampaignRatingDialogYQ::DoShownVictoryAnimation() {
    co_await EndOfFrame();
    // Activating the object starts the banner through its OnEnabled. Hiding a banner clears
    // PlayOver, so after Reset the loop below waits for the new run.
    ShowOutcome(*m_Victory, *m_Defeat);
    const Ref banner = (IsWon ? m_Victory : m_Defeat)->Get<ResultBanner>();
    while (!banner->PlayOver) co_await NextFrame();
    OnFXAnimFinished();
}

void CampaignRatingDialogYQ::ShowXP() {
    ShowBuddyData();
    m_XP->SetActive(true);
    m_XPGrid->Reposition();
    StartTask(DoShownStarAnimation());
}

void CampaignRatingDialogYQ::ShowBuddyData() {
    // Hides all entries first, since ShowTeam skips members without hero data and their entries
    // must stay hidden.
    ShowFirst(m_ExpSetItems, 0);
    ShowTeam(FormationUtil::GetCurrentTeamName(SceneLogic::BattleType()), m_BuddyShowItems,
             [this](size_t slot, const std::string& heroId) {
                 // Slots count cards, so m_ExpSetItems must be at least as long as the filled part
                 // of m_BuddyShowItems; at() throws otherwise.
                 SetShown(m_ExpSetItems.at(slot), true);
                 m_ExpSetItems[slot]->SetExp(heroId);
             });
}

Task CampaignRatingDialogYQ::DoShownStarAnimation() {
    // Without a value the count is 0, which still shows the three stars, all gray. A negative
    // count skips them together with the delay.
    const int32_t stars = Dot::Integer("stars", GetPlayerData(), 0);
    if (m_Stars && stars >= 0) {
        co_await Seconds(0.8f);
        m_Stars->SetActive(true);
        // This starts a task of its own, so the player can leave while the stars are still
        // lighting up.
        m_Stars->Get<CampaignStarController>()->LightStarsAnimation(stars);
    }
    // Needed even without stars, because otherwise the player couldn't leave after a finished campaign.
    onShownAnimCompleted();
}

Task CampaignRatingDialogYQ::SpawnMedalVFX(Ref<SceneObject> effect, Ref<SceneObject> medal, float delay) {
    if (!effect) co_return;
    co_await Seconds(delay);
    SceneObject& copy = Clone(*effect, medal.Get());
    copy.SetLocalPosition(Vec3(0));
    copy.SetLocalAngles(Vec3(0));
    copy.SetLocalScale(Vec3(1));
    const auto* particles = copy.Get<ParticleSystem>();
    // The copy lives as long as its particle system's duration; without a particle system the
    // delay is 0. The template itself stays unchanged.
    Destroy(&copy, particles ? particles->duration : 0);
}

// Every number other than 2 and 3, including 0, gets the text for one star.
std::string CampaignRatingDialogYQ::GetStarRatingText(int32_t star) {
    return Localizer::GetString(star == 3 ? "ID_RATING_STAR_3" : star == 2 ? "ID_RATING_STAR_2" : "ID_RATING_STAR_1");
}

}  // namespace game
