#pragma once

#include "characters/moves/events/EffectEvents.h"
#include "engine/stage/animation/Animator.h"
#include "engine/stage/looks/ParticleSystem.h"

/// Takes the effects of move events from their pools, and places and mirrors them. The result is null if the effect has
/// no pool or, when the pools are bypassed, no template.
namespace MoveEditor::MoveUtils {

/// Null if the character doesn't have the part.
SceneObject* GetBodyPartTransform(const Animator& animator, BodyPart bodyPart, const std::string& customPath);
/// The same for any object. Returns the object itself if it doesn't have the part or an animator.
SceneObject& GetBodyPartOrRoot(SceneObject& character, BodyPart bodyPart, const std::string& customPath);

ParticleSystem* GetParticleInstance(const ParticleEventProperties& properties, bool flipped, bool bypassPools);
ParticleSystem* LoadParticleWithPool(const ParticleEventProperties& properties, bool flipped);
ParticleSystem* LoadParticleWithoutPool(const ParticleEventProperties& properties, bool flipped);
SceneObject* LoadTrailWithPool(const TrailRendererEventProperties& properties, bool isCrit);
SceneObject* LoadTrailWithoutPool(const TrailRendererEventProperties& properties, bool isCrit);
SceneObject* LoadLightWithPool(const DynamicLightEventProperties& properties);
SceneObject* LoadLightWithoutPool(const DynamicLightEventProperties& properties);

ParticleSystem* InstantiateParticle(const ParticleEventProperties& properties, const Vec3& worldPosition, bool flipped,
                                    bool bypassPools = false);
// These place the effect at a body part of the character.
ParticleSystem* InstantiateParticle(const ParticleEventProperties& properties, SceneObject& character, bool flipped,
                                    bool bypassPools = false);
SceneObject* InstantiateTrailInstance(const TrailRendererEventProperties& properties, SceneObject& character,
                                      bool flipped, bool isCrit, bool bypassPools = false);
SceneObject* InstantiateDynamicLight(const DynamicLightEventProperties& properties, SceneObject& character,
                                     bool flipped, bool bypassPools = false);

/// Plays an effect with all its children, from some seconds into it.
void StartParticle(ParticleSystem& system, float time = 0);

/// The mirror image of an orientation in the world's XY plane, as a proper rotation.
Quat FlipRotation(const Quat& rotation);
void FlipWorldRotationByXYPlane(SceneObject& transform);
/// Sets world or local angles. Mirrored world angles are turned half around the up axis.
void SetEffectAngles(SceneObject& effect, const Vec3& angles, bool isWorldSpace, bool flipped);

/// Wraps an angle to [0, 360).
float NormalizeAngle(float angle);
Vec3 NormalizeAngles(const Vec3& angles);
float FlipWorldAngle(float angle);
float FlipLocalAngle(float angle);

}  // namespace MoveEditor::MoveUtils
