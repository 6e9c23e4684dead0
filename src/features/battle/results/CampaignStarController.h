#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace engine {
class Sprite;
}  // namespace engine

namespace game {

/// One star, on the same object as its sprite.
class StarItem : public Component {
    DESCRIBE(StarItem, Component)
public:
    // Sprite names
    std::string m_light;
    std::string m_gray;

    Sprite& StarIcon() const;
    void Reset();
    void Light();
    /// Like Light, but also plays the star's tweens and particles.
    void DynamicLight();
    void PlayForward();
    void PlayParticle();
};

/// The three stars of a campaign battle. In layouts, its name is CampaignStars.
class CampaignStarController : public Component {
    DESCRIBE(CampaignStarController, Component)
public:
    Ref<StarItem> m_1;
    Ref<StarItem> m_2;
    Ref<StarItem> m_3;
    /// If true, m_TestCamera is shaken instead of the UI camera.
    bool isTest = false;
    Ref<SceneObject> m_TestCamera;

    /// Lights this many stars; none if the number isn't between 1 and 3.
    void Light(int32_t num);
    void LightStarsAnimation(int32_t num) { StartTask(DoLightAnimation(num)); }
    Task DoLightAnimation(int32_t num);
    void DoCameraShake();
};

}  // namespace game
