#pragma once

#include "dungeon/quests/QuestProgress.h"

#include <memory>
#include <optional>

namespace game {

class CharacterModel;

/// Follows one objective until it is fulfilled as often as it must be, and knows where in the scene it is.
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

    /// Searching the scene for an object's name is slow, so it is done only when asked for.
    void CalculateLocation(bool doCheckForWorldObjects);
    /// Null if the objective is nowhere.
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
    /// Hands the event to those that aren't complete yet. True once all are.
    template <class Handle>
    bool HandleSubObjectives(const Handle& handle);
    /// If it is the one whom the objective waits for.
    void BeginConversation(const CharacterModel* with);
    /// True if the marker belongs there.
    bool FindLocation(bool doCheckForWorldObjects);

    Ref<QuestObjectiveModel> objective;
    /// None if the objective waits for a quest event, or for nothing that is known.
    std::optional<eCompletionType> completionType;
    int32_t numTimesObjectiveHasBeenFulfilled = 0;
    eState state = eState::waitingToTrigger;
    std::vector<std::unique_ptr<QuestObjectiveMonitor>> subObjectiveMonitors;
    Ref<SceneObject> location;
};

}  // namespace game
