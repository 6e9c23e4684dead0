#pragma once

#include "dungeon/quests/QuestProgress.h"

#include <memory>
#include <optional>

namespace game {

class CharacterModel;

/// Tracks one objective until it was fulfilled the required number of times, and knows its location in the scene.
class QuestObjectiveMonitor {
public:
    enum class eState { waitingToTrigger, waitingForInput };

    explicit QuestObjectiveMonitor(QuestObjectiveModel& objective);

    QuestObjectiveModel* Objective() const { return objective.Get(); }
    bool IsComplete() const;
    /// Raises QuestObjectiveCompleteEvent.
    void ObjectiveHasBeenCompleted();

    void HandleEvents(const QuestProgress& progress);
    void HandleSimpleEvents(eCompletionType simpleEvent);
    /// The objective waits for a new conversation.
    void AbandonInteraction();

    /// Searching the scene for an object by name is slow, so this is optional.
    void CalculateLocation(bool doCheckForWorldObjects);
    /// Null if the objective has no location.
    SceneObject* GetLocation() const { return location.Get(); }
    bool HasLocation() const { return bool(location); }

    std::string GetDisplayText() const;
    DungeonModel* GetDungeon() const;
    bool IsDungeonLoadedAutomatically() const;
    bool SaveOnCompletion() const;
    bool CanObjectiveBeCompletedInCurrentDungeon() const;

    /// The object of the first character of this model: the local player, the player's pixie or another one.
    static SceneObject* FindCharacter(const CharacterModel* model);
    static bool IsPixieCharacterModel(const CharacterModel* model);

private:
    bool IsFulfilledBy(const QuestProgress& progress);
    /// Passes the event to the sub-objectives that aren't complete. Returns true when all are.
    template <class Handle>
    bool HandleSubObjectives(const Handle& handle);
    /// Starts the conversation if the objective waits for this character.
    void BeginConversation(const CharacterModel* with);
    /// Sets the location; true if the marker should be shown there.
    bool FindLocation(bool doCheckForWorldObjects);

    Ref<QuestObjectiveModel> objective;
    /// Empty if the objective waits for a quest event, or if its type is unknown.
    std::optional<eCompletionType> completionType;
    int32_t numTimesObjectiveHasBeenFulfilled = 0;
    eState state = eState::waitingToTrigger;
    /// For a sub-objective: its completion was reported.
    bool isReported = false;
    std::vector<std::unique_ptr<QuestObjectiveMonitor>> subObjectiveMonitors;
    Ref<SceneObject> location;
};

}  // namespace game
