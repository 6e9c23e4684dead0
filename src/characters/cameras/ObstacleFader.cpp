/*
 * Casts a thick ray from the camera through the target a few times per second, and fades the
 * obstacles that it hits. The hits are kept between casts, and both fading passes run on them
 * every frame. The pass that fades out must run first, as the other one recognises blocked
 * obstacles by their fade-out frame.
 */
#include "characters/cameras/ObstacleFader.h"

#include "characters/looks/DynamicVisibilityComponent.h"
#include "engine/frame/Clock.h"

#include <algorithm>

namespace game {

constexpr float kSecondsBetweenCasts = 0.25f;

void ObstacleFader::Update(const Camera& camera, const Vec3& targetPosition) {
    if (GetClock().time >= lastObstacleUpdate + kSecondsBetweenCasts) {
        lastObstacleUpdate = GetClock().time;
        const Cast sight{.ray = camera.GetScreenRay(Vec2(camera.WorldToScreen(targetPosition))),
                         .distance = 200,
                         .layers = GetLayerMask({"Obstacle", "Default", "Player"}),
                         .radius = 1.1f};
        sight.FindAll(rayHits);
    }
    FadeOutObstacles();
    FadeInTheRest();
}

void ObstacleFader::FadeOutObstacles() {
    for (const CastHit& hit : rayHits) {
        if (!hit.collider) continue;
        const SceneObject& object = hit.collider->GetSceneObject();
        // Hits are sorted by distance, so whatever comes after the player is behind it and stays
        // visible.
        if (object.GetLayer() == FindLayer("Player")) return;
        const Ref obstacle = object.GetBelow<DynamicVisibilityComponent>();
        if (!obstacle) continue;
        if (std::ranges::count(fadingComponents, obstacle) == 0) fadingComponents.push_back(obstacle);
        obstacle->FadeOut();
    }
}

void ObstacleFader::FadeInTheRest() {
    std::erase_if(fadingComponents, [](const auto& obstacle) {
        if (!obstacle) return true;
        // Faded out in this very frame, so it still blocks the view. The others fade in by a step
        // per frame and leave the list once FadeIn returns true.
        if (obstacle->FadeOutFrameCount() == GetClock().frame) return false;
        return obstacle->FadeIn();
    });
}

}  // namespace game
