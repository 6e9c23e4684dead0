/*
 * Creates particles, trails and lights for move events and sets them up on a character. The
 * Instantiate functions first get an object, from a pool or as a clone of its template, then find
 * the body part, and finally apply offset, angles and scale. A part that can't be found is
 * replaced by the character itself, so a missing bone doesn't suppress the effect, whereas a
 * missing effect gives null. The functions at the end hold the mirroring and angle arithmetic.
 */
#include "characters/moves/effects/MoveUtils.h"

#include "characters/moves/effects/FXHelper.h"
#include "core/util/ObjectTrees.h"
#include "engine/assets/Resources.h"
#include "render/particles/PSPoolManager.h"
#include "render/trails/TrailRendererInstance.h"

#include <array>

namespace MoveEditor::MoveUtils {

using game::AttachTransform;

namespace {

// The name is looked up as a path from the hand bone, so a prop elsewhere in the skeleton isn't
// found.
SceneObject* FindProp(const Animator& animator, HumanBone hand, std::string_view name) {
    const SceneObject* bone = animator.GetBone(hand);
    return bone ? bone->FindPath(name) : nullptr;
}

SceneObject* FindCustom(SceneObject& root, const std::string& path) {
    if (path.empty()) return &root;
    if (SceneObject* found = root.FindPath(path)) return found;
    // If the full path fails, the last segment alone is searched for: "Hips/Spine/Gem" becomes
    // "Gem". Without a slash, npos + 1 wraps to 0 and the whole path is used.
    return QZ::Util::GetObject(&root, path.substr(path.rfind('/') + 1));
}

SceneObject* CloneWithName(const SceneObject* prefab) {
    if (!prefab) return nullptr;
    SceneObject& copy = Clone(*prefab);
    copy.SetName(prefab->GetName());
    return &copy;
}

SceneObject* LoadTemplate(const ParticleSystemReference& reference) {
    if (!reference.Valiad()) return nullptr;
    const std::string& file = reference.fileName;
    // Cuts the file name at its first dot, since the asset is loaded without an extension. The
    // search starts after the last slash, so "FX/v1.2/Hit.prefab" gives "FX/v1.2/Hit". Without a
    // dot, find returns npos and the whole name is kept.
    return LoadAsset<SceneObject>(file.substr(0, file.find('.', file.rfind('/') + 1)));
}

}  // namespace

SceneObject* GetBodyPartTransform(const Animator& animator, BodyPart bodyPart, const std::string& customPath) {
    SceneObject& root = animator.GetSceneObject();
    // The nubs, the FX root and the health bar come from this component, so they're null on a
    // character without it.
    const auto* player = root.Get<FXHelper>();
    switch (bodyPart) {
        case BodyPart::LastBone: return nullptr;
        case BodyPart::Root: return &root;
        case BodyPart::LeftProp: return FindProp(animator, HumanBone::LeftHand, "LeftProp");
        case BodyPart::RightProp: return FindProp(animator, HumanBone::RightHand, "RightProp");
        case BodyPart::Custom: return FindCustom(root, customPath);
        case BodyPart::FXRoot: return player ? &player->FXRootTransform() : nullptr;
        case BodyPart::HeadNub: return player ? &player->HeadNubTransform() : nullptr;
        case BodyPart::ChestNub: return player ? &player->ChestNubTransform() : nullptr;
        case BodyPart::FootNub: return player ? &player->FootNubTransform() : nullptr;
        case BodyPart::HealthBar: return player ? &player->HealthBarTransform() : nullptr;
        // The remaining values are cast directly, so the numbers of BodyPart's bones must stay
        // equal to those of HumanBone.
        default: return animator.GetBone(static_cast<HumanBone>(bodyPart));
    }
}

SceneObject& GetBodyPartOrRoot(SceneObject& character, BodyPart bodyPart, const std::string& customPath) {
    const auto* animator = character.Get<Animator>();
    SceneObject* part = animator ? GetBodyPartTransform(*animator, bodyPart, customPath) : nullptr;
    return part ? *part : character;
}

ParticleSystem* GetParticleInstance(const ParticleEventProperties& properties, bool flipped, bool bypassPools) {
    return bypassPools ? LoadParticleWithoutPool(properties, flipped) : LoadParticleWithPool(properties, flipped);
}

ParticleSystem* LoadParticleWithPool(const ParticleEventProperties& properties, bool flipped) {
    std::string name = flipped ? properties.GetFlippedEffectName() : "";
    // A flipped effect without a name of its own falls back on the normal one.
    if (name.empty()) name = properties.GetEffectName();
    auto* pools = game::PSPoolManager::Instance();
    return pools && !name.empty() ? pools->Use(name) : nullptr;
}

ParticleSystem* LoadParticleWithoutPool(const ParticleEventProperties& properties, bool flipped) {
    const SceneObject* prefab = flipped ? LoadTemplate(properties._flippedParticleReference) : nullptr;
    if (!prefab) prefab = LoadTemplate(properties._particleReference);
    // The prefab is checked before it is cloned, so that one without a particle system leaves no
    // stray copy in the scene.
    return prefab && prefab->Get<ParticleSystem>() ? CloneWithName(prefab)->Get<ParticleSystem>() : nullptr;
}

SceneObject* LoadTrailWithPool(const TrailRendererEventProperties& properties, bool isCrit) {
    auto* pools = game::GenericPoolSingleton::Instance();
    return pools ? pools->GetTrailPool().Use(properties.GetTrailName(isCrit)) : nullptr;
}

SceneObject* LoadTrailWithoutPool(const TrailRendererEventProperties& properties, bool isCrit) {
    return CloneWithName((isCrit ? properties._trailRendererCrit : properties._trailRenderer).Get());
}

SceneObject* LoadLightWithPool(const DynamicLightEventProperties& properties) {
    auto* pools = game::GenericPoolSingleton::Instance();
    return pools ? pools->GetLightPool().Use(properties.GetLightName()) : nullptr;
}

SceneObject* LoadLightWithoutPool(const DynamicLightEventProperties& properties) {
    return CloneWithName(properties._dynamicLight.Get());
}

ParticleSystem* InstantiateParticle(const ParticleEventProperties& properties, const Vec3& worldPosition, bool flipped,
                                    bool bypassPools) {
    ParticleSystem* system = GetParticleInstance(properties, flipped, bypassPools);
    if (!system) return nullptr;
    SceneObject& effect = system->GetSceneObject();
    // Mirroring negates only the x offset: with a position of (5, 0, 0) and an offset of (2, 1,
    // 0), the effect lands at (7, 1, 0), or at (3, 1, 0) when flipped.
    effect.SetPosition(worldPosition + properties._offset * Vec3(flipped ? -1 : 1, 1, 1));
    effect.SetAngles(properties._angles);
    if (flipped) FlipWorldRotationByXYPlane(effect);
    return system;
}

ParticleSystem* InstantiateParticle(const ParticleEventProperties& properties, SceneObject& character, bool flipped,
                                    bool bypassPools) {
    ParticleSystem* system = GetParticleInstance(properties, flipped, bypassPools);
    if (!system) return nullptr;
    SceneObject& effect = system->GetSceneObject();
    SceneObject& part = GetBodyPartOrRoot(character, properties._bodyPart, properties._attachmentPath);
    effect.SetParent(properties._parent ? &part : nullptr);
    // The offset is measured in the part's space whether or not the effect becomes its child, so
    // an effect without a parent still starts at the part but doesn't follow it.
    effect.SetPosition(part.ToWorld(properties._offset));
    if (properties._lockXOffset || properties._lockYOffset != HeightLock::Unlocked || properties._lockZOffset)
        AttachTransform::LockPosition(effect, properties._lockXOffset, properties._lockYOffset,
                                      properties._lockZOffset);
    SetEffectAngles(effect, properties._angles, properties._worldSpace, flipped);
    // A parented effect isn't mirrored here and keeps the angles that SetEffectAngles gave it.
    if (flipped && !properties._parent) FlipWorldRotationByXYPlane(effect);
    effect.SetLocalScale(properties._scale);
    return system;
}

SceneObject* InstantiateTrailInstance(const TrailRendererEventProperties& properties, SceneObject& character,
                                      bool flipped, bool isCrit, bool bypassPools) {
    SceneObject* object =
        bypassPools ? LoadTrailWithoutPool(properties, isCrit) : LoadTrailWithPool(properties, isCrit);
    if (!object) return nullptr;
    auto* trail = object->Get<game::TrailRendererInstance>();
    if (trail) {
        trail->OffsetPoints(properties._offset1, properties._offset2, properties._useLocalOffsets);
        // The conversion needs a positive frame rate, and a trail already timed in seconds must
        // not be converted.
        if (trail->_TimeUnits == game::eTIME_UNITS::Frames && properties._fps > 0)
            trail->ConvertFramesToSeconds(properties._fps);
    }
    // The trail hangs below the part even if it is to be free later, because the rig offset and
    // local angles are relative to the part. Detaching it any earlier would make them relative to
    // the world.
    object->SetParent(&GetBodyPartOrRoot(character, properties._attachment, properties._attachmentPath));
    object->SetLocalPosition(properties._rigOffset);
    SetEffectAngles(*object, properties._angles, properties._worldSpace, flipped);
    object->SetLocalScale(Vec3(1));
    if (!properties._parent) {
        object->SetParent(nullptr);
    } else if (trail) {
        trail->SetAttachTransform(&AttachTransform::LockPosition(*object, properties._lockXOffset,
                                                                 properties._lockYOffset, properties._lockZOffset));
    }
    return object;
}

SceneObject* InstantiateDynamicLight(const DynamicLightEventProperties& properties, SceneObject& character,
                                     bool flipped, bool bypassPools) {
    SceneObject* light = bypassPools ? LoadLightWithoutPool(properties) : LoadLightWithPool(properties);
    if (!light) return nullptr;
    SceneObject& part = GetBodyPartOrRoot(character, properties._attachment, properties._attachmentPath);
    light->SetParent(&part);
    light->SetLocalPosition(properties._offset);
    if (properties._parent) AttachTransform::Attach(*light, part, flipped);
    return light;
}

void StartParticle(ParticleSystem& system, float time) {
    game::PSExtensionMethods::EnableEmission(system, true);
    // Times below 0.01 become 0.0001, so the system is simulated by a small positive step even
    // when it starts from the beginning: 0.005 gives 0.0001, while 0.5 stays.
    system.Simulate(time < 0.01f ? 0.0001f : time);
    system.Play();
}

// A plain reflection would turn a right-handed set of axes into a left-handed one, which no
// quaternion can express. So just two axes are reflected, by negating z, and the third is rebuilt
// from them.
Quat FlipRotation(const Quat& rotation) {
    enum { kRight, kUp, kForward };
    std::array<Vec3, 3> axes{rotation * worldRight, rotation * worldUp, rotation * worldForward};
    const auto alongX = [&](int axis) { return std::abs(axes[axis].x); };
    const auto alongY = [&](int axis) { return std::abs(axes[axis].y); };

    // The axes that lie nearest to the plane are reflected, and the third follows from them.
    int first = kForward;
    // The comparisons are strict, so forward stays the first axis when no other has the largest x
    // share alone.
    if (alongX(kRight) > std::max(alongX(kUp), alongX(kForward))) first = kRight;
    if (alongX(kUp) > std::max(alongX(kRight), alongX(kForward))) first = kUp;
    const int earlier = first == kRight ? kUp : kRight;
    const int later = first == kForward ? kUp : kForward;
    const int second = alongY(earlier) > alongY(later) ? earlier : later;
    // The indices 0, 1 and 2 add up to 3, so this leaves the one not chosen.
    const int third = 3 - first - second;
    axes[first].z *= -1;
    axes[second].z *= -1;
    // The cyclic order keeps the handedness, as in right x up = forward. For right (0.8, 0, -0.6),
    // up (0, 1, 0) and forward (0.6, 0, 0.8), right becomes (0.8, 0, 0.6) and forward (-0.6, 0,
    // 0.8).
    axes[third] = Normalize(glm::cross(axes[(third + 1) % 3], axes[(third + 2) % 3]));
    return LookRotation(axes[kForward], axes[kUp]);
}

void FlipWorldRotationByXYPlane(SceneObject& transform) {
    transform.SetRotation(FlipRotation(transform.GetRotation()));
}

void SetEffectAngles(SceneObject& effect, const Vec3& angles, bool isWorldSpace, bool flipped) {
    // The half turn is multiplied from the left, so it acts about the world's up axis after the
    // angles have been applied. Local angles ignore the flip.
    if (isWorldSpace) effect.SetRotation(AngleAxis(flipped ? 180 : 0, worldUp) * FromEuler(angles));
    else effect.SetLocalAngles(angles);
}

float NormalizeAngle(float angle) {
    return Repeat(angle, 360);
}

Vec3 NormalizeAngles(const Vec3& angles) {
    return {NormalizeAngle(angles.x), NormalizeAngle(angles.y), NormalizeAngle(angles.z)};
}

float FlipWorldAngle(float angle) {
    // The result lies in (0, 360]: -30 wraps to 330 and gives 30, while 0 gives 360 rather than 0.
    return 360 - NormalizeAngle(angle);
}

float FlipLocalAngle(float angle) {
    const float normalized = NormalizeAngle(angle);
    // Mirrors about the vertical, 180 - angle, and adds a full turn from 180 on to stay positive:
    // 30 gives 150, 200 gives 340 and 180 gives 360.
    return (normalized < 180 ? 180 : 540) - normalized;
}

}  // namespace MoveEditor::MoveUtils
