/*
 * Turns session entries and figure templates into records of the characters that a scene should
 * have. Both ways to build a DungeonPlacement share Take for the template's part, while role,
 * position and fighting state from a session entry are left as they were read. A DungeonPlacement
 * keeps its position as text, whereas a PlayerPlacement parses it at once.
 */
#include "scenes/npcs/Placements.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "gamedata/templates/tables/ParseVector.h"
#include "gamedata/templates/world/SceneTemplateManager.h"

#include <cmath>

namespace game {

using namespace QZ;

std::optional<Vec3> ReadPosition(std::string_view text) {
    const std::optional<Vec3> position = text.empty() ? std::nullopt : ParseVector<3>(text);
    // The dot product is finite only if all three components are, so one test covers them. It also
    // rejects coordinates whose squares overflow.
    return position && std::isfinite(glm::dot(*position, *position)) ? position : std::nullopt;
}

DungeonPlacement::DungeonPlacement(const std::string& scene, std::string locator, const Value& data)
    : Locator(std::move(locator)),
      Role(Dot::String("role", data, "")),
      Pos(Dot::String("pos", data, "")),
      IsFighting(Dot::Bool("busy", data, false)) {
    // Uses the member Locator, since the parameter has been moved from. Without a template,
    // IsAppearing stays false and the model name empty.
    if (const auto figure = SceneTemplateManager::GetFigure(scene, Role, Locator)) Take(*figure);
}

DungeonPlacement::DungeonPlacement(const SceneFigureTemplate& data) : Locator(data.locator), Role(data.role) {
    Take(data);
}

void DungeonPlacement::Take(const SceneFigureTemplate& figure) {
    IsAppearing = figure.is_appearing != 0;
    AppearingWay = figure.encounter_appearing_way;
    Encounter = figure.encounter_prefab;
    Script = figure.script;
    Layout = figure.combat_layout_name;
}

PlayerPlacement::PlayerPlacement(int64_t uid, const Value& data)
    : Dir(Dot::Single("dir", data, 0)), ModelName(Dot::String("mode_name", data, "")), UserId(uid) {
    // "pos" counts only if the entry has no "dest".
    const std::string text = Dot::String("dest", data, Dot::String("pos", data, ""));
    if (text.empty()) Debug::LogWarning("Pos Struct is Error ");
    // A text that can't be parsed puts the player at the origin, as an empty one does.
    Location = ReadPosition(text).value_or(Vec3(0));
}

}  // namespace game
