#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"
#include "engine/base/maths/Maths.h"

#include <optional>
#include <string>

namespace game {

struct SceneFigureTemplate;

/// Parses a text such as "(3,0,-1.5)". Empty if it isn't a finite position.
std::optional<Vec3> ReadPosition(std::string_view text);

/// An NPC, monster or box that a scene should have.
struct DungeonPlacement {
    DungeonPlacement() = default;
    /// Created from an entry of a session's "npc_list" and the template of its role.
    DungeonPlacement(const std::string& scene, std::string locator, const Value& data);
    /// Created from the template of a task's monster.
    explicit DungeonPlacement(const SceneFigureTemplate& data);

    std::string Locator;
    /// False if the character starts hidden.
    bool IsAppearing = false;
    int32_t AppearingWay = 0;
    std::string Role;
    /// The model's name.
    std::string Encounter;
    std::string Script;
    std::string Layout;
    /// Empty if it stands at its locator.
    std::string Pos;
    bool IsFighting = false;

private:
    void Take(const SceneFigureTemplate& figure);
};

/// Another player, from a session's table "pl".
struct PlayerPlacement {
    PlayerPlacement() = default;
    PlayerPlacement(int64_t uid, const Value& data);

    /// The player's destination or, while standing, the position.
    Vec3 Location{0};
    float Dir = 0;
    std::string ModelName;
    int64_t UserId = 0;
};

}  // namespace game
