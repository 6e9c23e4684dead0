/*
 * Dims fighters by marking their colour components as irrelevant, and remembers which ones it
 * marked. Clear unmarks exactly those and restores the scene's settings if Show had changed them.
 * Each owner has its own list, so Show must be followed by Clear.
 */
#include "features/guide/battle/Spotlight.h"

#include "characters/looks/CharacterColorScale.h"
#include "engine/scene/SceneObject.h"
#include "render/settings/RenderSettingsManager.h"

#include <algorithm>

namespace game {

void Spotlight::Show(const GuidedBattle& battle, const std::vector<GuidedBattle::Place>& lit) {
    Dim(battle, lit, 0);
    fadesScene = true;
    if (auto* settings = RenderSettingsManager::Instance()) settings->SetActiveRenderSettings("FadeRenderSettings");
}

void Spotlight::ShowAmongBright(const GuidedBattle& battle, const std::vector<GuidedBattle::Place>& lit) {
    Dim(battle, lit, 1);
}

void Spotlight::Dim(const GuidedBattle& battle, const std::vector<GuidedBattle::Place>& lit, float leastColorScale) {
    for (const GuidedBattle::Fighter& fighter : battle.GetFighters()) {
        auto* colour = fighter.body->GetBelow<CharacterColorScale>();
        // With a least scale of 1, a fighter at 0.5 is skipped, so Clear won't brighten one that
        // something else had dimmed. With 0, the same fighter is dimmed.
        if (!colour || colour->ColorScale < leastColorScale || std::ranges::count(lit, fighter.place) > 0) continue;
        colour->SetIrrelevance(true);
        dimmed.push_back(colour);
    }
}

void Spotlight::Clear() {
    for (const auto& colour : std::exchange(dimmed, {})) {
        // The fighter may have been destroyed since.
        if (colour) colour->SetIrrelevance(false);
    }
    if (!std::exchange(fadesScene, false)) return;
    if (auto* settings = RenderSettingsManager::Instance())
        settings->SetActiveRenderSettings(settings->defaultSettings);
}

}  // namespace game
