#pragma once

#include "combat/tree/GuidedBattle.h"

namespace game {

class CharacterColorScale;

/// Dims all fighters but those that a lesson is about.
class Spotlight {
public:
    /// Also fades the scene.
    void Show(const GuidedBattle& battle, const std::vector<GuidedBattle::Place>& lit);
    /// Leaves the scene alone, and also the fighters that something else has dimmed.
    void ShowAmongBright(const GuidedBattle& battle, const std::vector<GuidedBattle::Place>& lit);
    void Clear();

private:
    void Dim(const GuidedBattle& battle, const std::vector<GuidedBattle::Place>& lit, float leastColorScale);

    std::vector<Ref<CharacterColorScale>> dimmed;
    bool fadesScene = false;
};

}  // namespace game
