/*
 * Sends the three requests of a dungeon run: for its contents, its completion and its failure.
 * Get() checks the reply with ReadLevel() and logs the server's remarks before it calls back with
 * a typed level. Complete() hands the reply on as it came, and Fail() passes no handler, so its
 * caller learns nothing of the outcome.
 */
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "dungeon/services/BusyRequest.h"
#include "dungeon/services/LevelManager.h"
#include "service/login/LoginManager.h"
#include "shell/util/development/DebugSystem.h"

#include <cmath>

namespace QZ::Lumox {

/// Logs the server's remarks about the level for developers.
static void LogRemarks(const Table& manifest) {
    // The loot log is keyed by user id; only the local player's lines are logged.
    const std::string player = LoginManager::Instance().LocalUserId().ToString();
    for (const Value& line : Dot::Array("", Dot::Object("lootLog", manifest)[player]))
        game::DebugSystem::Log(line.ToText());
    for (const Value& warning : Dot::Array("warnings", manifest)) Debug::LogWarning("{0}", warning);
}

/// Empty if the reply lacks data that a run needs.
static std::optional<LevelAPI::Level> ReadLevel(const Value& result) {
    const Table* manifest = Dot::Find("levelManifest", result).As<Table>();
    if (!manifest) return {};
    // The level is read as a double so that bad values can be caught before the cast: 12.7 becomes
    // 12, and a missing level becomes NaN.
    const double dungeonLevel = std::trunc(Dot::Double("dungeonLevel", *manifest, NAN));
    // The negated comparison also catches NaN, for which every ordered comparison is false.
    // Casting NaN or a number outside the range of int32_t would be undefined behaviour.
    if (!(std::abs(dungeonLevel) <= INT32_MAX)) return {};
    // Only the manifest and its level are required. Without a scene name or sockets, the level
    // carries "" or an empty list.
    return LevelAPI::Level{.levelToLoad = Dot::String("levelToLoad", *manifest, ""),
                           .dungeonLevel = static_cast<int32_t>(dungeonLevel),
                           .character = Dot::Find("character", result),
                           .sockets = Dot::Array("sockets", *manifest),
                           .manifest = *manifest};
}

void LevelAPI::Get(int32_t characterId, int32_t dungeonGroupId, int32_t dungeonId, const List& characters,
                   const Action<eResponseCode, const Level&>& callback) {
    PostForCode("/level/get",
                {{"characterId", characterId},
                 {"dungeonGroupId", dungeonGroupId},
                 {"dungeonId", dungeonId},
                 {"characters", characters}},
                [callback](eResponseCode code, const Value& result) {
                    if (code != eResponseCode::Success) return callback(code, {});
                    const auto level = ReadLevel(result);
                    // A successful reply without a usable level is turned into Unknown, so that
                    // Success comes only with a level that was read.
                    if (!level) {
                        Debug::LogError("The server's answer to /level/get has no level; the dungeon can't start");
                        return callback(eResponseCode::Unknown, {});
                    }
                    LogRemarks(level->manifest);
                    callback(code, *level);
                });
}

// `newSpirits` and `newItems` have the same type, as do `xp` and `gold`, so the compiler doesn't
// notice if a caller swaps them.
void LevelAPI::Complete(int32_t characterId, int32_t dungeonGroupId, int32_t dungeonId, const Table& equipment,
                        const Table& spirits, const List& newSpirits, const List& newItems, int32_t xp, int32_t gold,
                        const CodeHandler& callback) {
    PostForCode("/level/complete",
                {{"characterId", characterId},
                 {"gold", gold},
                 {"xp", xp},
                 {"equipment", equipment},
                 {"spirits", spirits},
                 {"dungeonGroupId", dungeonGroupId},
                 {"dungeonId", dungeonId},
                 {"acquiredItems", newItems},
                 {"acquiredSpirits", newSpirits}},
                WhileBusy(callback));
}

// The gold goes out as "acquiredGold" here, but as "gold" in Complete(). No experience is sent.
void LevelAPI::Fail(int32_t characterId, const List& newSpirits, const List& newItems, int32_t gold) {
    PostForCode("/level/fail",
                {{"characterId", characterId},
                 {"acquiredGold", gold},
                 {"acquiredItems", newItems},
                 {"acquiredSpirits", newSpirits}},
                {});
}

}  // namespace QZ::Lumox
