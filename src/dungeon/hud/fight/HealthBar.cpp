/*
 * Moves a character's health bar into the HUD while it is visible and back under the character
 * when it is hidden. OnFrame copies the health to the slider, decides from it whether the bar
 * shows, and then places it.
 */
#include "dungeon/hud/fight/HealthBar.h"

#include "characters/stats/StatsComponent.h"
#include "dungeon/hud/fight/HUDContainer.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/ProgressBar.h"

namespace game {

DESCRIBE_MEMBERS(HealthBar, ui, height)

void HealthBar::OnCreated() {
    _originalParent = GetSceneObject().GetParent();
    _statsComponent = _originalParent ? _originalParent->Get<StatsComponent>() : nullptr;
    if (_statsComponent) _statsComponent->onDeath.Add(this, &HealthBar::OnDeath);
    _uiSlider = ui ? ui->Get<ProgressBar>() : nullptr;
    CheckHealthBarValidity();
}

void HealthBar::OnFrame() {
    if (!ui) return;
    if (!_statsComponent) return Show(false);
    if (!_uiSlider) return;
    // Must come before the check, which reads the slider and not the stats.
    _uiSlider->SetValue(_statsComponent->GetHealthResource()->Normalized());
    CheckHealthBarValidity();
    // Follows the check because attaching resets the position.
    if (ui->IsActive()) HUDContainer::PlaceOver(*ui, _originalParent->GetPosition() + Vec3(0, height, 0));
}

void HealthBar::CheckHealthBarValidity() {
    if (!_uiSlider || !_statsComponent) return;
    const float health = _uiSlider->GetValue();
    // At half health the bar shows; at full health only if ShowLocalHealthBar is set; at 0 it
    // doesn't.
    Show(health > 0 && (health < 1 || _statsComponent->ShowLocalHealthBar));
}

void HealthBar::Show(bool shown) {
    // The parent changes only together with the visibility, not each frame.
    if (ui->IsActive() == shown) return;
    ui->SetActive(shown);
    shown ? AttachToUI() : DeattachFromUI();
}

void HealthBar::AttachToUI() {
    constexpr float kScale = 10;
    ui->SetParent(HUDContainer::instance(), false);
    ui->SetLocalPosition(Vec3(0));
    ui->SetLocalRotation(Quat(1, 0, 0, 0));
    ui->SetLocalScale(Vec3(kScale));
}

void HealthBar::DeattachFromUI() {
    ui->SetParent(_originalParent.Get(), false);
}

void HealthBar::OnDeath(SceneObject* /*victim*/, SceneObject* /*killer*/, bool /*isForcedKill*/) {
    if (ui) Show(false);
}

void HealthBar::OnDisabled() {
    // The bar is in the HUD, so it isn't hidden with a character that returns to its pool.
    if (ui) ui->SetActive(false);
}

void HealthBar::OnDestroyed() {
    // In the HUD, the bar isn't destroyed with its character.
    if (ui) Destroy(ui.Get());
}

}  // namespace game
