#pragma once

#include "dungeon/overworld/PartyHandler.h"
#include "dungeon/social/OverworldManager.h"
#include "shell/boot/GameState.h"

#include <optional>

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

    /// For a question whether to leave the party: a member who accepts leaves, its leader stays.
    void OnConfirmResult(bool accepts, bool isLeader);

    Task Start() override;
    void End() override;

private:
    struct Place {
        Vec3 position{0};
        Quat rotation = Quat();
        static Place Of(const SceneObject& object) { return {object.GetPosition(), object.GetRotation()}; }
    };
    using Entrances = std::vector<Ref<OverworldEnterLevel>>;

    /// Where the player comes in. None if the level has no place.
    Task FindSpawnPlace(Entrances entrances);
    std::optional<Place> FindReturnPlace(const Entrances& entrances) const;
    Task AskForStoredPlace();
    void OnStoredCharacterAttributes(const QZ::Lumox::StoredCharacterAttributesData& record);

    void InitializeScene();
    static void CreatePlayer(const Place& place);
    /// After a dungeon that isn't the last one of its group, the player may want to go on to the next.
    void ReopenDungeonSelector() const;
    static void OfferMessageOfTheDay();
    static void ReopenCharacter();
    /// The player has chosen it on the ready screen.
    void EnterDungeon(DungeonModel* dungeon);
    void OnPartyInfoUpdated(QZ::Lumox::Id leader, const PartyHandler::Members& members,
                            const PartyHandler::Invitees& invitees);

    std::optional<Place> spawnPlace;
    bool serverResponded = false;
    /// The player is in a party with others.
    bool isPartyShared = false;
};

}  // namespace game
