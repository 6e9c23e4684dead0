#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "engine/base/Enum.h"
#include "engine/base/Value.h"
#include "engine/frame/Task.h"
#include "engine/scene/SceneObject.h"

#include <map>
#include <vector>

namespace engine {
class Animator;
class Camera;
}  // namespace engine

namespace game {

/// Bit flags.
ENUM(eCharacterRarity, common = 1, uncommon = 2, rare = 4, epic = 8, legendary = 16)
ENUM(eCharacterCostume, classic = 1, modern = 2)
ENUM(eCharacterTeam, none = 1, fire = 2, ice = 4, nature = 8, arcane = 16, shadow = 32, light = 64, wind = 128,
     earth = 256, thunder = 512)
ENUM(eCharacterRole, warrior = 1, mage = 2, archer = 4, assassin = 8, priest = 16, guardian = 32)

/// The playable characters as the text asset "bundles/data/characters_db" describes them, their models, and how a
/// camera frames them.
namespace CharacterDB {

struct MetaData {
    MetaData() = default;
    explicit MetaData(const Value& data);

    std::string ID;
    std::string FriendlyName;
    eCharacterTeam eTeam{};
    eCharacterRole eClass{};
    eCharacterRarity eRarity{};
    eCharacterCostume eCostume{};
    int32_t LevelMax = 0;
    int32_t LevelStart = 0;
    int32_t LevelCurrent = 0;

    bool CanEvolve() const { return LevelCurrent >= LevelMax; }
    std::string ToString() const;
};

/// Loads the descriptions once.
void Init();
bool Initialized();
/// Adds the descriptions of a JSON list; anything else adds none.
void Deserialize(std::string_view text);
/// In the order of the file. References are invalid after Deserialize or a new session.
const std::vector<MetaData>& Characters();
inline int32_t CharacterCount() {
    return static_cast<int32_t>(Characters().size());
}
/// Logs a warning and returns null if there is none.
const MetaData* GetCharacterDataByID(std::string_view id);

// Models

/// The known characters by name, each with its model if that is loaded. Filled by the code that loads models.
std::map<std::string, Ref<SceneObject>, std::less<>>& Registry();
/// True if the character is in the registry and has a model that can be loaded.
bool Available(std::string_view name);
/// The number of descriptions that are Available; counted on the first call.
int32_t AvailableCount();
std::string GetFirstAvailableCharacterName();
/// Names of the registry.
std::vector<std::string> AvailableActors();

using ReadyCallback = QZ::Action<SceneObject*, Value>;
/// Calls back with the model and the caller's own value: at once if the model is loaded, or else at OnCharacterReady.
/// If the character isn't in the registry, logs an error and never calls back.
void CharacterObject(const std::string& name, const ReadyCallback& onReady, const Value& clientReadyData = {});
/// Call this when a model was loaded.
void OnCharacterReady(std::string_view name, SceneObject* object);
/// Releases the loaded models, except those in the list, and frees their memory.
Task CleanRegistry(std::vector<std::string> saveList = {});

/// Starts loading the fallback model.
void WarmupCharacterShader();
/// The fallback model; null until it is loaded.
SceneObject* FallbackDude();

// Framing. Positions in a viewport reach from 0 to 1, with the distance from the camera as z.

/// The height of the head above the ground. For an actor without an animator, logs a warning and returns 2.
float CharacterHeight(const SceneObject* actor);
/// The height of the actor in the viewport; 0.8 if the actor or the camera is null.
float FillPercent(const SceneObject* actor, const Camera* camera);
struct ViewportExtents {
    Vec3 top{0};
    Vec3 bottom{0};
};
ViewportExtents VP_Extents(const Animator& animator, const Camera& camera);

/// The point to aim the camera at, so that the anchor is botBuffer above the lower edge.
Vec3 PointAt(const Camera& camera, const Vec3& anchor, float botBuffer);
/// Without an object, a point ahead of the camera.
Vec3 PointAt(const SceneObject* object, const Camera& camera, float botBuffer);
/// The same for the feet of an actor. topBuffer isn't used.
Vec3 PointAtActor(const SceneObject* actor, const Camera& camera, float topBuffer, float botBuffer);

}  // namespace CharacterDB

}  // namespace game
