#pragma once

#include "service/Id.h"
#include "shell/boot/GameState.h"

namespace QZ::Lumox {
struct PartyInviteeData;
struct PartyMemberData;
struct StoredCharacterAttributesData;
}  // namespace QZ::Lumox

namespace game {

class DungeonModel;
class OverworldEnterLevel;

/// The shared hub level from which the player enters dungeons and in which others are seen.
class GameStateOverworld : public GameState {
public:
    static constexpr eGameState kState = eGameState::Overworld;

    // For the transition into this state

    /// The dungeon from which the player comes back, or null.
    Ref<DungeonModel> PreviousDungeon;
    bool WasPreviousDungeonCompleted = false;
    /// The name of a scene object, or empty.
    std::string SpawnAtObject;

    Task Start() override;
    void End() override;

    /// Builds the local player at the place that was found, and opens the dungeon selector again after a dungeon.
    void InitializeScene();
};

}  // namespace game
