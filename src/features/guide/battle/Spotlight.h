#pragma once

#include "combat/tree/GuidedBattle.h"

namespace game {

class CharacterColorScale;

/// Dims all fighters except those that a lesson is about.
class Spotlight {
public:
    /// Also darkens the scene.
    void Show(const GuidedBattle& battle, const std::vector<GuidedBattle::Place>& lit);
    /// Doesn't darken the scene, and skips fighters that are already dimmed.
    void ShowAmongBright(const GuidedBattle& battle, const std::vector<GuidedBattle::Place>& lit);
    void Clear();

private:
    void Dim(const GuidedBattle& battle, const std::vector<GuidedBattle::Place>& lit, float leastColorScale);

    std::vector<Ref<CharacterColorScale>> dimmed;
    bool fadesScene = false;
};

}  // namespace game
