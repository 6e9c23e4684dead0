/*
 * Switches stars between their lit and gray sprites. Light sets all three at once, while
 * DoLightAnimation grays them and then lights them in turn, each with tweens, particles and a
 * camera shake from RatingDialog.
 */
#include "features/battle/results/CampaignStarController.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/ui/motion/Tween.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/battle/results/RatingDialog.h"

#include <array>

namespace game {

DESCRIBE_MEMBERS(StarItem, m_light, m_gray)
DESCRIBE_MEMBERS(CampaignStarController, m_1, m_2, m_3, isTest, m_TestCamera)

Sprite& StarItem::StarIcon() const {
    return *GetSceneObject().Get<Sprite>();
}

void StarItem::Reset() {
    StarIcon().SetSpriteName(m_gray);
}

void StarItem::Light() {
    StarIcon().SetSpriteName(m_light);
}

void StarItem::DynamicLight() {
    Light();
    PlayForward();
    PlayParticle();
}

void StarItem::PlayForward() {
    RestartTweens(GetSceneObject());
}

void StarItem::PlayParticle() {
    for (ParticleSystem* particles : GetSceneObject().GetAllBelow<ParticleSystem>()) particles->Play();
}

void CampaignStarController::Light(int32_t num) {
    const std::array stars{m_1, m_2, m_3};
    // Too large a number lights nothing: 4 becomes 0. Negative numbers need no check, because no
    // index is below them.
    if (num > std::ssize(stars)) num = 0;
    for (int32_t i = 0; i < std::ssize(stars); ++i) i < num ? stars[i]->Light() : stars[i]->Reset();
}

Task CampaignStarController::DoLightAnimation(int32_t num) {
    Light(0);
    co_await EndOfFrame();
    const std::array stars{m_1, m_2, m_3};
    for (int32_t i = 0; i < std::ssize(stars); ++i) {
        // The pauses also run for stars that stay gray, so the task lasts about a second for any
        // number.
        if (i > 0) co_await Seconds(0.5f);
        if (i >= num) continue;
        stars[i]->DynamicLight();
        DoCameraShake();
    }
}

void CampaignStarController::DoCameraShake() {
    StartTask(RatingDialog::DoUICameraShake(isTest ? m_TestCamera : nullptr));
}

}  // namespace game
