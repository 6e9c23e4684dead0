/*
 * Turns quest events into a type name with named values, so that objectives, which are plain data,
 * can be compared with them without knowing the event classes.
 */
#include "dungeon/quests/QuestProgress.h"

namespace game {

QuestEventValues QuestEventValues::From(const QuestVolumeEnteredEvent& event) {
    return {"QuestVolumeEnteredEvent", {{"volumeName", Kind::String, event.volumeName}}};
}

QuestEventValues QuestEventValues::From(const QuestPlayerAbilityCastEvent& event) {
    return {"QuestPlayerAbilityCastEvent",
            {{"abilityName", Kind::String, event.abilityName},
             {"slot", Kind::Enum, event.slot},
             {"line", Kind::String, event.line},
             {"gesture", Kind::Enum, event.gesture}}};
}

// Default events serve just to get the type names, so each name is written in From alone. A new
// event type has to be added here as well.
bool QuestEventValues::IsType(std::string_view name) {
    return name == From(QuestVolumeEnteredEvent()).type || name == From(QuestPlayerAbilityCastEvent()).type;
}

static Value ExpectedValue(const CompletionParam& param, QuestEventValues::Kind kind) {
    using Kind = QuestEventValues::Kind;
    switch (kind) {
        case Kind::String: return param.stringParamValue;
        case Kind::Enum: return param.enumParamValue;
    }
    return {};
}

bool QuestEventValues::Fulfils(const QuestObjectiveModel& objective) const {
    if (objective.completionType != type) return false;
    // The loop goes over the fields of the event. One that the objective doesn't list, or doesn't
    // care about, accepts any value, and a parameter that the event lacks is ignored.
    return std::ranges::all_of(fields, [&](const Field& field) {
        const CompletionParam* param = objective.GetCompletionParam(field.name);
        return !param || !param->careAbout || ExpectedValue(*param, field.kind) == field.value;
    });
}

}  // namespace game
