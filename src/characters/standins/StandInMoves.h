#pragma once

#include "characters/moves/Move.h"

namespace game {

/// The moves of a stand-in character: one for each state, all reactions and lobby poses, and a skill for every name
/// that begins with "SKILL" or "Attack". What a skill does follows from the words in its name:
///
///     shot, bolt, arrow, throw, ball      stays in place and fires a projectile
///     heal, cast, buff, revive, shield    stays in place, and the targets glow
///     all, storm, quake                   strikes from the middle of the field
///     anything else                       walks up to the target and strikes
///
/// "double" and "combo" land two hits, "triple" and "flurry" three.
class StandInMoves : public Component {
    DESCRIBE(StandInMoves, Component)
public:
    /// Adds a MoveController with the fixed moves to a body, and this component for the skills.
    static void AddTo(SceneObject& body);

    void OnCreated() override;
    /// Fills the pools with the effects that the moves play.
    void OnEnabled() override;

private:
    MoveEditor::Move* MakeSkill(std::string_view name);
};

}  // namespace game
