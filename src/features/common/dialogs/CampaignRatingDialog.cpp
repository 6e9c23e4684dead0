/*
 * Plays the result of a campaign as a timed sequence. Enabling the dialog loads the medals and
 * texts, hides the parts and starts DoShownAnimation, which pops the victory banner and moves it
 * to its place. The end of that motion starts DoRatingAnimation, which pops the ratings, the
 * campaign medal and the reward in turn and then calls onShownAnimCompleted. Shakes and effects
 * run as tasks beside this sequence, and the shakes share shaken and restingPlace.
 */
#include "features/common/dialogs/CampaignRatingDialog.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/ui/events/EventCamera.h"
#include "engine/ui/motion/Motion.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "playerdata/widgets/DataLookup.h"
#include "shell/hierarchy/UIHierarchyHelper.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(CampaignRatingDialog, m_VictoryObject, m_Background, m_InflictedRating, m_TakenRating, m_DeathRating,
                 m_QuestRankLabel, m_InflictedMedal, m_TakenMedal, m_DeathMedal, m_CampaignMedal, m_CampaignMedalLabel,
                 m_RewardLabel, m_MedalSparkVFX, m_MedalSparkVFX_Small, m_MedalSmokeVFX, m_RewardGlow, m_MedalTextures,
                 onShownAnimCompleted, m_RankShakeOffsets, m_MedalShakeOffsets)

static constexpr float kPopSeconds = 0.2f;
static constexpr float kTiny = 0.01f;

static int32_t GetRank(const std::string& key) {
    return DataLookup::GetLookupData<int32_t>("campaignRating.rating." + key);
}

// The scale runs from fromScale to 1: a part grows from kTiny, but shrinks into place from 1.5 or
// 2.
static void Pop(SceneObject& object, float fromScale) {
    object.SetActive(true);
    object.SetLocalScale({fromScale, fromScale, 1});
    ScaleTo(object, Vec3(1), {.seconds = kPopSeconds});
}

void CampaignRatingDialog::OnEnabled() {
    InitRatingData();
    Reset();
    StartTask(DoShownAnimation());
}

// A stopped shake doesn't reach its own EndShake, so the camera is put back here. The banner's
// motion is stopped separately because its end would start DoRatingAnimation.
void CampaignRatingDialog::OnDisabled() {
    StopTasks();
    if (m_VictoryObject) StopMotions(*m_VictoryObject);
    EndShake();
}

bool CampaignRatingDialog::ShowMedal(TextureWidget& medal, int32_t rank) const {
    if (rank < 0 || rank >= std::ssize(m_MedalTextures)) return false;
    medal.SetTexture(m_MedalTextures[rank]->GetTexture());
    return true;
}

void CampaignRatingDialog::InitRatingData() {
    ShowMedal(*m_InflictedMedal, GetRank("inflicted"));
    ShowMedal(*m_TakenMedal, GetRank("taken"));
    ShowMedal(*m_DeathMedal, GetRank("deaths"));

    constexpr const char* kMedals[] = {"ID_RATING_GOLD", "ID_RATING_SILVER", "ID_RATING_BRONZE"};
    const int32_t rank = GetRank("campaign");
    // The first test keeps rank below 3 and ShowMedal rejects negative ranks, so kMedals[rank] is
    // within bounds. Otherwise the label texts stay as they were. Rank 1 gives the silver text and
    // the wooden chest.
    if (rank >= std::ssize(kMedals) || !ShowMedal(*m_CampaignMedal, rank)) return;
    m_CampaignMedalLabel->SetText(Localizer::GetString(kMedals[rank]));
    m_RewardLabel->SetText(Localizer::GetString(rank == 0 ? "ID_RATING_GOLDEN_CHEST" : "ID_RATING_WOODEN_CHEST"));
}

void CampaignRatingDialog::Reset() {
    for (const auto& part :
         {m_VictoryObject, m_Background, m_InflictedRating, m_TakenRating, m_DeathRating, m_RewardGlow})
        part->SetActive(false);
    for (const auto& label : {m_QuestRankLabel, m_CampaignMedalLabel, m_RewardLabel})
        label->GetSceneObject().SetActive(false);
    m_CampaignMedal->GetSceneObject().SetActive(false);
}

Task CampaignRatingDialog::DoShownAnimation() {
    constexpr Vec3 kBannerPlace{0, 279, 0};
    co_await EndOfFrame();
    m_VictoryObject->SetLocalPosition(Vec3(0));
    Pop(*m_VictoryObject, kTiny);
    co_await Seconds(0.5f);
    // The pop takes 0.2 of the 0.5 seconds waited, so the banner rests for about 0.3 seconds
    // before it moves.
    MoveTo(*m_VictoryObject, kBannerPlace,
           {.seconds = kPopSeconds, .local = true, .onFinished = {this, &CampaignRatingDialog::OnVictoryAnimFinished}});
}

void CampaignRatingDialog::OnVictoryAnimFinished() {
    StartTask(DoRatingAnimation());
}

// Counted from the background's pop, the ratings follow at about 0.5, 0.8 and 1.1 seconds, the
// campaign medal at 1.6, the reward at 2.1 and the final callback at 2.7.
Task CampaignRatingDialog::DoRatingAnimation() {
    co_await EndOfFrame();
    Pop(*m_Background, kTiny);
    co_await Seconds(0.5f);

    m_QuestRankLabel->GetSceneObject().SetActive(true);
    m_CampaignMedalLabel->GetSceneObject().SetActive(true);
    PopRating(*m_InflictedRating, *m_InflictedMedal);
    co_await Seconds(0.3f);
    PopRating(*m_TakenRating, *m_TakenMedal);
    co_await Seconds(0.3f);
    PopRating(*m_DeathRating, *m_DeathMedal);
    co_await Seconds(0.5f);
    PopCampaignMedal();
    co_await Seconds(0.5f);

    Pop(m_RewardLabel->GetSceneObject(), kTiny);
    Pop(*m_RewardGlow, kTiny);
    co_await Seconds(0.3f);
    m_RewardGlow->SetActive(false);
    co_await Seconds(0.3f);
    onShownAnimCompleted();
}

// The shake and the sparks wait for kPopSeconds, so they start as the rating reaches its normal
// size. Being tasks of their own, they don't hold up the caller.
void CampaignRatingDialog::PopRating(SceneObject& rating, TextureWidget& medal) {
    StartTask(DoUICameraShake(m_RankShakeOffsets, kPopSeconds));
    Pop(rating, 1.5f);
    StartTask(SpawnMedalVFX(m_MedalSparkVFX_Small, &medal.GetSceneObject(), kPopSeconds));
}

void CampaignRatingDialog::PopCampaignMedal() {
    SceneObject& medal = m_CampaignMedal->GetSceneObject();
    StartTask(DoUICameraShake(m_MedalShakeOffsets, kPopSeconds));
    Pop(medal, 2);
    StartTask(SpawnMedalVFX(m_MedalSparkVFX, &medal, 0));
    StartTask(SpawnMedalVFX(m_MedalSmokeVFX, &medal, kPopSeconds));
}

// The offsets are taken by value, so the task keeps its own copy while it is suspended.
Task CampaignRatingDialog::DoUICameraShake(std::vector<Vec3> offsets, float delay) {
    co_await Seconds(delay);
    const auto* hierarchy = UIHierarchyHelper::Instance();
    if (!hierarchy || !hierarchy->MainUICamera) co_return;
    // Ends a shake that is still running; otherwise its displaced position would be recorded as
    // the resting place.
    EndShake();
    shaken = &hierarchy->MainUICamera->GetSceneObject();
    restingPlace = shaken->GetLocalPosition();
    for (const Vec3& offset : offsets) {
        // Offsets don't add up: {2, 2, 0} and {-2, -2, 0} put the camera on either side of
        // restingPlace for a frame each. shaken is null if EndShake has run in the meantime.
        if (shaken) shaken->SetLocalPosition(restingPlace + offset);
        co_await EndOfFrame();
    }
    EndShake();
}

void CampaignRatingDialog::EndShake() {
    if (shaken) shaken->SetLocalPosition(restingPlace);
    shaken = nullptr;
}

Task CampaignRatingDialog::SpawnMedalVFX(Ref<SceneObject> effect, Ref<SceneObject> medal, float delay) {
    if (!effect) co_return;
    co_await Seconds(delay);
    SceneObject& copy = Clone(*effect, medal.Get());
    // Places the copy at the medal's origin, whatever transform the template has.
    copy.SetLocalScale(Vec3(1));
    copy.SetLocalPosition(Vec3(0));
    copy.SetLocalAngles(Vec3(0));
    const auto* particles = copy.Get<ParticleSystem>();
    Destroy(&copy, particles ? particles->duration : 0);
}

}  // namespace game
