#pragma once

#include "characters/data/CharacterModel.h"
#include "engine/base/maths/Maths.h"
#include "engine/scene/SceneObject.h"

namespace game {

class DungeonGroupModel;
class DungeonModel;

/// An entrance of the overworld that leads to a group of dungeons.
class IDungeonEntrance {
public:
    virtual DungeonGroupModel* GetDungeonGroup() const = 0;
    virtual SceneObject& GetEntranceObject() = 0;

protected:
    ~IDungeonEntrance() = default;
};

/// Manages the marker above the current objective.
class QuestDisplayMarkerMonitor {
public:
    /// Called by the overworld with its entrances.
    void LoadAndDisplayMarkers(std::vector<Ref<IDungeonEntrance>> overworldEnterLevelMarkers);
    /// Creates the marker if it doesn't exist.
    void LoadQuestInteractionMarker();
    /// In the overworld, puts the marker on the entrance of the objective's dungeon.
    void DisplayObjectiveMarkers();
    /// The entrance of a dungeon, or null.
    SceneObject* GetOverworldEnterLevelMarker(const DungeonModel* dungeon) const;
    void TurnOnQuestInteractionMarker(bool on);
    void SetQuestInteractionMarkerParentAndTransform(SceneObject* parent, const Quat& localRotation,
                                                     const Vec3& localPosition);
    /// Turns the marker on above an object.
    void ShowAbove(SceneObject& object);
    void OnLevelStart();

private:
    Ref<SceneObject> _questInteractionMarker;
    std::vector<Ref<IDungeonEntrance>> _overworldEnterLevelMarkers;
};

}  // namespace game
