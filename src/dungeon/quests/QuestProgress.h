#pragma once

#include "dungeon/quests/QuestObjectiveModel.h"
#include "shell/events/LevelEvents.h"

namespace game {

/// A quest event with its fields by name, so that objectives can be compared with it.
struct QuestEventValues {
    enum class Kind { String, Enum };
    struct Field {
        std::string_view name;
        Kind kind;
        Value value;
    };

    std::string_view type;
    std::vector<Field> fields;

    static QuestEventValues From(const QuestVolumeEnteredEvent& event);
    static QuestEventValues From(const QuestPlayerAbilityCastEvent& event);
    /// True for the name of a quest event.
    static bool IsType(std::string_view name);

    /// True if each field that the objective checks has the required value.
    bool Fulfils(const QuestObjectiveModel& objective) const;
};

/// An event that may complete an objective.
struct QuestProgress {
    SceneObject* interactedWith = nullptr;
    SceneObject* killed = nullptr;
    /// The conversation of the objective has ended.
    bool isObjectiveComplete = false;
    const QuestEventValues* event = nullptr;
};

}  // namespace game
