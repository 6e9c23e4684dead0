#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

class Cinematic;
class DungeonModel;
struct LevelStartEvent;

/// Plays a dungeon's own cinematics: one when the level starts, and one at its end on demand.
///
/// The code that loads a dungeon must set it here; otherwise nothing is played.
class DungeonCinematicPlayer : public Component {
    DESCRIBE(DungeonCinematicPlayer, Component)
public:
    Ref<DungeonModel> dungeon;

    /// The enabled component, or null.
    static DungeonCinematicPlayer* instance();

    /// A copy of the dungeon's opening or closing cinematic; null if it has none.
    Cinematic* InstantiateCinematic(bool opening);
    /// The camera stays where the cinematic ends. False if there is none.
    bool PlayEndLevelCinematic();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnLevelStart(const LevelStartEvent& event);
};

}  // namespace game
