#pragma once

#include "characters/effects/Effect.h"
#include "engine/base/maths/Bounds.h"
#include "shell/util/objects/ResourcesReference.h"

namespace game {

/// A relative offset is in half-extents of the character that it belongs to.
ENUM(eOffsetType, Absolute = 0, Relative)

/// Helpers for effects that search for characters or spawn objects.
namespace EffectObjects {

uint32_t CharacterLayers();
uint32_t LevelLayers();
bool IsOnLayers(const SceneObject& object, uint32_t layers);

/// The box of the object's collider; its position alone if it has none.
Bounds BoundsOf(const SceneObject& object);
/// The offset in world units. The object may be null.
Vec3 ScaleOffset(const Vec3& offset, eOffsetType type, const SceneObject* object);
/// Searches the character's rig, or the object itself if it has none. Null for no character or an empty name.
SceneObject* FindBone(SceneObject* character, std::string_view name, bool ignoreDisabled);
/// If there is no such child, logs an error that lists the children and returns null.
SceneObject* FindModifiedChild(SceneObject* root, std::string_view name, std::string_view modifier);

void Preload(const ResourcesReference& prefab);
/// If the template can't be pooled, logs an error that calls it a `noun` and returns null.
SceneObject* TakeFromPool(SceneObject& prefab, const Vec3& position, const Quat& rotation = Quat(),
                          std::string_view noun = "prefab");
/// Returns the object to its pool, if it still exists, and clears the reference.
void ReturnToPool(Ref<SceneObject>& instance);
/// Casts a modifier, which may be null, on an object that the effect has spawned, in a linked context.
void CastModifier(const Effect& effect, const EffectModel* modifier, SceneObject& instance,
                  std::string_view noun = "prefab");

}  // namespace EffectObjects

}  // namespace game
