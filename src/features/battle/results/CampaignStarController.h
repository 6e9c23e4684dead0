#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace engine {
class Sprite;
}  // namespace engine

namespace game {

/// One star. Its sprite is on the same object.
class StarItem : public Component {
    DESCRIBE(StarItem, Component)
public:
    // Sprite names
    std::string m_light;
    std::string m_gray;

    Sprite& StarIcon() const;
    void Reset();
    void Light();
    /// Also plays the star's tweens and particles.
    void DynamicLight();
    void PlayForward();
    void PlayParticle();
};

/// The three stars of a campaign battle. Layouts use it as CampaignStars.
class CampaignStarController : public Component {
    DESCRIBE(CampaignStarController, Component)
public:
    Ref<StarItem> m_1;
    Ref<StarItem> m_2;
    Ref<StarItem> m_3;
    /// Shakes m_TestCamera in place of the UI's.
    bool isTest = false;
    Ref<SceneObject> m_TestCamera;

    /// Any number but 1 to 3 lights none.
    void Light(int32_t num);
    void LightStarsAnimation(int32_t num) { StartTask(DoLightAnimation(num)); }
    Task DoLightAnimation(int32_t num);
    void DoCameraShake();
};

}  // namespace game
