/*
 * Connects the local player's hit points to a label and two sliders. When a level starts, the
 * player's StatsComponent is looked up and its change event subscribed to. From then on the event
 * moves the main slider and rewrites the label, while OnFrame draws the second slider after the
 * first. The main slider's own value is the target of that movement, so no other state is kept for
 * it.
 */
#include "dungeon/hud/fight/HealthBarLogic.h"

#include "characters/control/PlayerManager.h"
#include "characters/stats/StatsComponent.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/Label.h"
#include "shell/events/EventManager.h"
#include "shell/events/LevelEvents.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(HealthBarLogic, _uiLabel, mainUISlider, previousUISlider)

void HealthBarLogic::OnCreated() {
    if (!mainUISlider || !previousUISlider) QZ::Debug::LogError("{0} lacks a slider and shows no health", GetLogName());
}

void HealthBarLogic::OnEnabled() {
    EventManager::AddListener(this, &HealthBarLogic::OnLevelStart);
}

void HealthBarLogic::OnDisabled() {
    EventManager::RemoveListener(this, &HealthBarLogic::OnLevelStart);
}

// The sliders are set to 1 after SetCharacter, because that call has already written the current
// health into the main one. With both at 1, OnFrame has nothing to catch up with.
void HealthBarLogic::OnLevelStart(const LevelStartEvent&) {
    SceneObject* player = PlayerManager::LocalPlayerGameObject();
    if (!player) return QZ::Debug::LogError("{0} finds no local player and keeps its old values", GetLogName());
    SetCharacter(player);
    for (const Ref<ProgressBar>& slider : {mainUISlider, previousUISlider}) {
        if (slider) slider->SetValue(1);
    }
    if (_uiLabel && _vitalsComponent) _uiLabel->SetText(_vitalsComponent->GetHealthResource()->ToString());
}

void HealthBarLogic::SetCharacter(SceneObject* character) {
    if (!character) return;
    // Unsubscribing must come before the component is replaced, or the former character would go
    // on changing this bar.
    if (_vitalsComponent) _vitalsComponent->onHitPointsChange.Remove(this, &HealthBarLogic::OnHitPointsChange);
    _vitalsComponent = character->Get<StatsComponent>();
    if (!_vitalsComponent) return;
    _vitalsComponent->onHitPointsChange.Add(this, &HealthBarLogic::OnHitPointsChange);
    // The event reports changes only, so the current value is passed in by hand once.
    OnHitPointsChange(_vitalsComponent->GetHealthResource()->Value(), false);
}

void HealthBarLogic::OnHitPointsChange(float hitPoints, bool /*crit*/) {
    const HealthResource& health = *_vitalsComponent->GetHealthResource();
    if (mainUISlider) mainUISlider->SetValue(health.Normalized());
    if (_uiLabel) _uiLabel->SetText(hitPoints > 0 ? health.ToString() : "R.I.P");
}

void HealthBarLogic::OnFrame() {
    constexpr float kSecondsBehind = 0.3f;
    if (!mainUISlider || !previousUISlider) return;
    const float now = mainUISlider->GetValue();
    const float before = previousUISlider->GetValue();
    if (now == before) return;
    // Each frame covers a share of the remaining gap, so the slider slows down as it gets closer.
    // With 0.5 as the target, 1 as the old value and a frame of 0.03 s, the share is 0.1 and the
    // slider goes to 0.95, then to 0.905. The cap of 1 keeps a long frame from overshooting.
    const float step = std::min(GetClock().delta / kSecondsBehind, 1.f);
    // A full bar is matched at once, without the delay.
    previousUISlider->SetValue(now == 1 ? 1 : before + (now - before) * step);
}

}  // namespace game
