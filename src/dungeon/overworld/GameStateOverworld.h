#pragma once

#include "dungeon/overworld/PartyHandler.h"
#include "dungeon/social/OverworldManager.h"
#include "shell/boot/GameState.h"

#include <optional>

namespace game {

class DungeonModel;
class OverworldEnterLevel;

/// The shared hub level, in which players see each other and from which they enter dungeons.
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

private:
    struct Place {
        Vec3 position{0};
        Quat rotation = Quat();
        static Place Of(const SceneObject& object) { return {object.GetPosition(), object.GetRotation()}; }
    };
    using Entrances = std::vector<Ref<OverworldEnterLevel>>;

    /// Finds the player's start position. Empty if the level has none.
    Task FindSpawnPlace(Entrances entrances);
    std::optional<Place> FindReturnPlace(const Entrances& entrances) const;
    Task AskForStoredPlace();
    void OnStoredCharacterAttributes(const QZ::Lumox::StoredCharacterAttributesData& record);

    void InitializeScene();
    static void CreatePlayer(const Place& place);
    /// After a dungeon that isn't the last one of its group, opens the selector again, so that the player can enter the
    /// next one.
    void ReopenDungeonSelector() const;
    static void OfferMessageOfTheDay();
    static void ReopenCharacter();
    /// Called when the player enters a dungeon from the ready screen.
    void EnterDungeon(DungeonModel* dungeon);
    void OnPartyInfoUpdated(QZ::Lumox::Id leader, const PartyHandler::Members& members,
                            const PartyHandler::Invitees& invitees);

    std::optional<Place> spawnPlace;
    bool serverResponded = false;
    /// As the server sent them last.
    PartyHandler::Members partyMembers;
};

}  // namespace game
