#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Maths.h"
#include "engine/frame/Task.h"
#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class Label;
class TextureWidget;
}  // namespace engine

namespace game {

/// Plays the medals of a finished campaign when it is shown. The ranks stand at "campaignRating.rating": 0 is gold,
/// 1 silver and 2 bronze.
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
    /// Templates of effects; optional.
    Ref<SceneObject> m_MedalSparkVFX;
    Ref<SceneObject> m_MedalSparkVFX_Small;
    Ref<SceneObject> m_MedalSmokeVFX;
    Ref<SceneObject> m_RewardGlow;
    /// Hidden widgets with the picture of each rank.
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
    /// False if the rank at the key has no picture.
    bool ShowMedal(TextureWidget& medal, int32_t rank) const;
    Task DoShownAnimation();
    Task DoRatingAnimation();
    void PopRating(SceneObject& rating, TextureWidget& medal);
    void PopCampaignMedal();
    Task DoUICameraShake(std::vector<Vec3> offsets, float delay);
    void EndShake();
    Task SpawnMedalVFX(Ref<SceneObject> effect, Ref<SceneObject> medal, float delay);

    /// The camera while it is off its place, and that place.
    Ref<SceneObject> shaken;
    Vec3 restingPlace{0};
};

}  // namespace game
