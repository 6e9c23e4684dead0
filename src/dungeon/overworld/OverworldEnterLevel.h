#pragma once

#include "characters/interaction/InteractableComponent.h"
#include "dungeon/quests/QuestDisplayMarkerMonitor.h"

namespace game {

class DungeonGroupModel;
class QuestModel;
class QuestObjectiveModel;

/// The entrance to the dungeons of a group, with a label over it.
class OverworldEnterLevel : public InteractableComponent, public IDungeonEntrance {
    DESCRIBE(OverworldEnterLevel, InteractableComponent)
public:
    Ref<DungeonGroupModel> dungeonGroup;
    /// Optional: the position of a player who returns from a dungeon of the group.
    Ref<SceneObject> successResetPoint;
    Ref<SceneObject> failureResetPoint;
    bool hideDisplayName = false;
    /// The entrance is visible after this quest or, if an objective is set, after that objective.
    Ref<QuestModel> questCompletionRequired;
    Ref<QuestObjectiveModel> questObjectiveCompletionRequired;

    DungeonGroupModel* GetDungeonGroup() const override { return dungeonGroup.Get(); }
    SceneObject& GetEntranceObject() override { return GetSceneObject(); }
    const std::string& DisplayName() const { return _displayName; }
    bool HaveQuestPreRequisitesBeenMet() const;
    /// Hides the entrance if its quest isn't complete.
    void DeactivatePOI();

    /// Opens the selection of the group's dungeons.
    void Interact(SceneObject* player) override;
    /// Handles the answer to the question whether to leave the party: a member who accepts leaves, but the leader
    /// stays.
    static void OnConfirmResult(bool accepts, bool isLeader);

    void OnEnabled() override;

private:
    void ShowDisplayName();

    std::string _displayName;
    Ref<SceneObject> _text;
};

}  // namespace game
