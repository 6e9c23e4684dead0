#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/maths/Maths.h"
#include "engine/frame/Task.h"
#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class Label;
class TextureWidget;
}  // namespace engine

namespace game {

/// Shows the medals of a finished campaign. The ranks are in "campaignRating.rating" in the player's data: 0 is gold, 1
/// silver and 2 bronze.
class CampaignRatingDialog : public Component {
    DESCRIBE(CampaignRatingDialog, Component)
public:
    Ref<SceneObject> m_VictoryObject;
    Ref<SceneObject> m_Background;
    Ref<SceneObject> m_InflictedRating;
    Ref<SceneObject> m_TakenRating;
    Ref<SceneObject> m_DeathRating;
    Ref<Label> m_QuestRankLabel;
    Ref<TextureWidget> m_InflictedMedal;
    Ref<TextureWidget> m_TakenMedal;
    Ref<TextureWidget> m_DeathMedal;
    Ref<TextureWidget> m_CampaignMedal;
    Ref<Label> m_CampaignMedalLabel;
    Ref<Label> m_RewardLabel;
    /// Optional templates of effects.
    Ref<SceneObject> m_MedalSparkVFX;
    Ref<SceneObject> m_MedalSparkVFX_Small;
    Ref<SceneObject> m_MedalSmokeVFX;
    Ref<SceneObject> m_RewardGlow;
    /// Hidden widgets with the medal for each rank.
    std::vector<Ref<TextureWidget>> m_MedalTextures;
    Delegate<void()> onShownAnimCompleted;
    std::vector<Vec3> m_RankShakeOffsets = {{2, 2, 0}, {-2, -2, 0}};
    std::vector<Vec3> m_MedalShakeOffsets = {{10, 10, 0}, {-10, -10, 0}};

    void InitRatingData();
    void Reset();
    void OnVictoryAnimFinished();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    /// False if there is no picture for the rank.
    bool ShowMedal(TextureWidget& medal, int32_t rank) const;
    Task DoShownAnimation();
    Task DoRatingAnimation();
    void PopRating(SceneObject& rating, TextureWidget& medal);
    void PopCampaignMedal();
    Task DoUICameraShake(std::vector<Vec3> offsets, float delay);
    void EndShake();
    Task SpawnMedalVFX(Ref<SceneObject> effect, Ref<SceneObject> medal, float delay);

    /// The camera during a shake, and its original position.
    Ref<SceneObject> shaken;
    Vec3 restingPlace{0};
};

}  // namespace game
