#pragma once

#include "characters/effects/Effect.h"
#include "engine/base/Bounds.h"
#include "shell/util/ResourcesReference.h"

namespace game {

/// A relative offset counts in the half-extents of the character that it belongs to.
ENUM(eOffsetType, Absolute = 0, Relative)

/// What effects share that look for characters or put objects into the world.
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
/// Null if there is no such child, after an error line that lists the children.
SceneObject* FindModifiedChild(SceneObject* root, std::string_view name, std::string_view modifier);

void Preload(const ResourcesReference& prefab);
/// Null, after an error line that calls the template a `noun`, if it can't be pooled.
SceneObject* TakeFromPool(SceneObject& prefab, const Vec3& position, const Quat& rotation = Quat(),
                          std::string_view noun = "prefab");
/// Gives the object back, if it still exists, and forgets it.
void ReturnToPool(Ref<SceneObject>& instance);
/// Casts a modifier, which may be null, on an object that the effect has spawned, in a linked context.
void CastModifier(const Effect& effect, const EffectModel* modifier, SceneObject& instance);

}  // namespace EffectObjects

}  // namespace game
