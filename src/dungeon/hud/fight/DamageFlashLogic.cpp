/*
 * Sets one alpha on all textures below the object: a lasting part that grows as health falls, plus
 * a flash after a hit. OnHitPointsChange only sets the targets, while GetAlpha moves the flash on
 * by a frame's time, so it must run once per frame, as in OnFrame.
 */
#include "dungeon/hud/fight/DamageFlashLogic.h"

#include "characters/control/PlayerManager.h"
#include "characters/stats/StatsComponent.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/widgets/TextureWidget.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(DamageFlashLogic, flashDuration, baseIntensity)

void DamageFlashLogic::OnEnabled() {
    Reset();
    // Skipped on the first enabling, when no stats are known yet; Init subscribes then.
    if (_statsComponent) _statsComponent->onHitPointsChange.Add(this, &DamageFlashLogic::OnHitPointsChange);
}

void DamageFlashLogic::OnDisabled() {
    if (_statsComponent) _statsComponent->onHitPointsChange.Remove(this, &DamageFlashLogic::OnHitPointsChange);
}

void DamageFlashLogic::Reset() {
    _flashing = 0;
    _progress = _intensity = _minIntensity = 0;
    _uiTextures.clear();
    for (TextureWidget* texture : GetSceneObject().GetAllBelow<TextureWidget>(Search::All)) {
        texture->SetAlpha(0);
        _uiTextures.emplace_back(texture);
    }
}

void DamageFlashLogic::Init() {
    const SceneObject* player = PlayerManager::LocalPlayerGameObject();
    _statsComponent = player ? player->Get<StatsComponent>() : nullptr;
    if (!_statsComponent) return;
    // The tint belongs to the previous hero.
    Reset();
    _statsComponent->onHitPointsChange.Add(this, &DamageFlashLogic::OnHitPointsChange);
    _lastHitPoints = _statsComponent->GetHealthResource()->Value();
}

void DamageFlashLogic::OnHitPointsChange(float hitPoints, bool crit) {
    constexpr float kDeepestTint = 0.5f, kGainPerLoss = 6;
    const float maximum = _statsComponent->GetHealthResource()->MaxValue().Value();
    if (maximum <= 0) return;
    // 150 of 200 points give (1 - 0.75) * 0.5 = 0.125. Healing lowers the tint here, before the
    // return below.
    _minIntensity = (1 - hitPoints / maximum) * kDeepestTint;
    const float loss = std::exchange(_lastHitPoints, hitPoints) - hitPoints;
    if (!crit && loss <= 0) return;
    // A fall from 160 to 150 of 200 gives 0.4 + 10 / 200 * 6 = 0.7 with the default baseIntensity.
    const float strength = crit ? 1 : std::min(baseIntensity + loss / maximum * kGainPerLoss, 1.f);
    _flashing = 1;
    // A weaker hit doesn't dim a flash that still runs.
    _intensity = std::max(_intensity, strength);
}

float DamageFlashLogic::GetAlpha() {
    if (_flashing == 0) return _minIntensity;
    // The sign of _flashing is the direction, so a hit during the fade makes the flash rise again
    // from where it stands.
    _progress += GetClock().delta * static_cast<float>(_flashing);
    if (_progress >= flashDuration) {
        _progress = flashDuration;
        _flashing = -1;
    } else if (_progress < 0) {
        _flashing = 0;
        _progress = _intensity = 0;
    }
    const float part = flashDuration > 0 ? _progress / flashDuration : 0;
    return std::min(_minIntensity + part * _intensity, 1.f);
}

void DamageFlashLogic::OnFrame() {
    if (!_statsComponent) Init();
    const float alpha = GetAlpha();
    for (const Ref<TextureWidget>& texture : _uiTextures) {
        if (texture) texture->SetAlpha(alpha);
    }
}

}  // namespace game
