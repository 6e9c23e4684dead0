/*
 * Draws hit points on an object in the scene through the cutoff of its material. The loaded object
 * stays unseen until SetHealthBarData; after that, each frame turns it to the camera, applies a
 * waiting colour and looks for changed hit points. A change starts an animation towards the new
 * empty share of the bar. HealthBarController writes its share straight to the material instead.
 */
#include "combat/hud/bars/HealthBar3D.h"

#include "combat/hud/Easing.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/looks/Renderer.h"

namespace game {

DESCRIBE_MEMBERS(HealthBar3D)
DESCRIBE_MEMBERS(HealthBarController, HealthPercentage)
DESCRIBE_MEMBERS(ButtonGroupController)

constexpr float kLowestCutoff = 0.01f;
/// What is left of the bar at one hit point.
constexpr float kSliver = 0.0175f;

static Material* FindMaterial(const SceneObject* object) {
    auto* renderer = object ? object->Get<Renderer>() : nullptr;
    return renderer ? renderer->GetMaterial() : nullptr;
}

void HealthBar3D::SetHealthBarSide(bool isLeft) {
    // Waits here until a material is ready; OnFrame then applies it once.
    dueColour = isLeft ? Colour::green : Colour::red;
}

void HealthBar3D::HealthBarDownload(const std::string&, SceneObject* go, bool bSuccessed) {
    if (!bSuccessed || !go) return;
    SceneObject* slot = GetSceneObject().GetParent();
    SceneObject* target = slot ? slot->FindPath("HealthBarTarget") : nullptr;
    healthBar = go;
    go->SetParent(target ? target : slot);
    go->SetLocalPosition(Vec3(0));
    go->SetAngles(Vec3(0));
    renderer = go->FindPath("HealthBarRenderer");
    // Needed before SetEmptyShare, which writes to it.
    material = FindMaterial(renderer.Get());
    SetEmptyShare(0);
    isSet = false;
    if (renderer) renderer->SetActive(false);
}

void HealthBar3D::SetHealthBarData() {
    // OnFrame relies on this when it uses the material unchecked. Loading clears it, so the call
    // has to follow the download.
    isSet = bool(material);
    if (renderer) renderer->SetActive(true);
}

void HealthBar3D::DestroyHealthBar() {
    if (healthBar) Destroy(healthBar.Get());
    healthBar = nullptr;
}

void HealthBar3D::OnFrame() {
    if (!healthBar) return;
    if (const Camera* camera = Camera::GetMain()) {
        // Without the height difference the bar stays upright and only turns sideways.
        const Vec3 away = healthBar->GetPosition() - camera->GetSceneObject().GetPosition();
        healthBar->LookAt(healthBar->GetPosition() + Vec3(away.x, 0, away.z));
    }
    if (!isSet) return;
    if (dueColour) material->SetColour(*std::exchange(dueColour, std::nullopt));
    if (maxHp != 0) SetHealthBar();
}

void HealthBar3D::SetHealthBar() {
    if (!healthBar) return;
    // Hides the bar at once, without an animation; later healing shows it again.
    if (currentHp < 1) return healthBar->SetActive(false);
    if (maxHp <= 0) return;
    healthBar->SetActive(true);
    // 50 of 100 hit points give 1 - 0.50875 = 0.49125, and full health gives 0.
    const float share = 1 - Lerp(kSliver, 1, float(currentHp) / float(maxHp));
    // Runs in each frame, so an unchanged target must not restart the animation.
    if (std::exchange(targetShare, share) == share) return;
    animation.Stop();
    // Starts from the share now shown, so a hit during an animation causes no jump.
    animation = StartTask(StartHealthBarAnimation(emptyShare));
}

Task HealthBar3D::StartHealthBarAnimation(float previousValue) {
    for (float t = 0; std::abs(targetShare - emptyShare) > kLowestCutoff; t += 2 * GetClock().delta) {
        SetEmptyShare(EaseIn(previousValue, targetShare, t));
        co_await NextFrame();
    }
}

void HealthBar3D::SetEmptyShare(float share) {
    emptyShare = share;
    // An empty share of 0.5 gives a cutoff of 0.505.
    if (material) material->Set("_Cutoff", Lerp(kLowestCutoff, 1, share));
    else QZ::Debug::LogError("HealthBar not found!");
}

void HealthBarController::OnFrame() {
    // Takes a share from 0 to 1: 0.25 gives a cutoff of 0.75.
    if (Material* material = FindMaterial(&GetSceneObject())) material->Set("_Cutoff", 1 - Clamp01(HealthPercentage));
}

}  // namespace game
