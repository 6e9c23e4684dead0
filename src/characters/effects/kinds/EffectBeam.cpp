/*
 * Shows a beam by placing an object from the pool at the start point, turning it towards the end
 * point and stretching its particles over the distance. Start finds both ends, spawns the objects
 * and aims once. From then on UpdateEffect moves the ends that are attached and aims again. Every
 * aim also checks the length, and a beam that is too short removes the effect. Stop returns the
 * objects to the pool, and Reset forgets them.
 */
#include "characters/effects/kinds/EffectBeam.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/ParticleSystem.h"

namespace game {

DESCRIBE_MEMBERS(EffectBeamModel, _beamPrefabRef, _startPrefabRef, particleName, startLocation, startBoneName,
                 startAttachment, startOffsetType, startOffset, endLocation, endBoneName, endAttachment, endOffsetType,
                 endOffset, minLength, effectModifier)

class EffectBeam : public EffectOf<EffectBeamModel> {
    /// One end of the beam, without its offset.
    struct Anchor {
        Vec3 position;
        SceneObject* bone = nullptr;
    };

    static Anchor FindAnchor(SceneObject* character, eBeamLocation location, const std::string& boneName,
                             const Vec3& feet) {
        // The centre needs a character. Without one, or if the bone isn't found, the position
        // passed as feet is used. The bone is filled in only when it was found, so callers can
        // tell whether there is one to follow.
        if (location == eBeamLocation::Center && character) return {EffectObjects::BoundsOf(*character).centre};
        SceneObject* bone =
            location == eBeamLocation::Bone ? EffectObjects::FindBone(character, boneName, false) : nullptr;
        return {bone ? bone->GetPosition() : feet, bone};
    }

    void Start() override {
        const auto& model = Parameters();
        SceneObject* source = Context().Source.Get();
        SceneObject* target = Context().Target.Get();
        // With Center this is merely the fallback for a source that is gone, hence the source's
        // position and not the chain's origin.
        const Vec3 feet =
            model.startLocation == eBeamLocation::Center ? Context().SourcePosition : Context().OriginPosition();
        const Anchor start = FindAnchor(source, model.startLocation, model.startBoneName, feet);
        // Must succeed before anything else, because Aim uses the beam's object without checking
        // it.
        if (!Spawn(start.position + EffectObjects::ScaleOffset(model.startOffset, model.startOffsetType, source)))
            return;

        const Anchor end = FindAnchor(target, model.endLocation, model.endBoneName, Context().TargetPosition);
        // Follows the bone if there is one, otherwise the target itself. An end that isn't
        // attached stays at the point worked out below.
        if (model.endAttachment == eBeamAttachment::Attached) followedByEnd = end.bone ? end.bone : target;
        targetPosition = ApplyEndOffset(end.position);
        Aim();
        // Aim removes the effect if the beam is too short. Its objects must then be neither
        // attached nor modified.
        if (HasBeenStopped()) return;

        if (model.startAttachment == eBeamAttachment::Attached) {
            SceneObject* origin = Context().OriginTransform ? Context().OriginTransform.Get() : source;
            followedByStart = start.bone ? start.bone : origin;
            // The object at the start moves along as a child of what it follows, while
            // UpdateEffect moves the beam itself.
            if (startInstance && followedByStart) startInstance->SetParent(followedByStart.Get());
        }
        EffectObjects::CastModifier(*this, model.effectModifier.Get(), *beamInstance);
    }

    bool Spawn(const Vec3& position) {
        const auto& model = Parameters();
        if (auto* prefab = model._beamPrefabRef.Value<SceneObject>())
            beamInstance = EffectObjects::TakeFromPool(*prefab, position);
        if (!beamInstance) return false;
        FindParticleSystem();
        auto* startPrefab = model._startPrefabRef.Value<SceneObject>();
        if (!startPrefab) return true;
        startInstance = EffectObjects::TakeFromPool(*startPrefab, position);
        // It is both or none: if the start object can't be had, the beam goes back to the pool and
        // the spawn counts as failed.
        if (!startInstance) EffectObjects::ReturnToPool(beamInstance);
        return bool(startInstance);
    }

    void FindParticleSystem() {
        if (Parameters().particleName.empty()) return;
        const SceneObject* child =
            EffectObjects::FindModifiedChild(beamInstance.Get(), Parameters().particleName, "Shuriken");
        // Without particles the beam is still placed and turned, but not stretched.
        if (child) particles = child->Get<ParticleSystem>();
    }

    Vec3 ApplyEndOffset(const Vec3& position) const {
        return position +
               EffectObjects::ScaleOffset(Parameters().endOffset, Parameters().endOffsetType, Context().Target.Get());
    }

    void UpdateEffect() override {
        if (!beamInstance) return;
        if (followedByStart) beamInstance->SetPosition(followedByStart->GetPosition());
        // The offset is worked out again, as it can depend on the target's current state. If the
        // followed object is gone, the beam keeps pointing at its last position.
        if (followedByEnd) targetPosition = ApplyEndOffset(followedByEnd->GetPosition());
        Aim();
    }

    // Expects the positions of both ends to be up to date, since the length is measured here as
    // well.
    void Aim() {
        beamInstance->LookAt(targetPosition);
        if (startInstance) startInstance->LookAt(targetPosition);
        ScaleBeamToReachTarget();
    }

    void ScaleBeamToReachTarget() {
        const float length = glm::distance(beamInstance->GetPosition(), targetPosition);
        // With the default minimum of 0 this never happens, as a distance can't be negative.
        if (length < Parameters().minLength) return Remove();
        // The scale is a multiple of the particle size: a beam of length 6 with a start size of
        // 0.5 needs 12. A size of 0 would divide by zero and is left alone.
        if (particles && particles->startSize > 0)
            particles->GetSceneObject().GetOrAdd<ParticleRenderer>().lengthScale = length / particles->startSize;
    }

    void Stop() override {
        EffectObjects::ReturnToPool(beamInstance);
        EffectObjects::ReturnToPool(startInstance);
    }

    void Reset() override {
        Effect::Reset();
        // Only drops the references. Returning the objects is left to Stop.
        beamInstance = startInstance = followedByStart = followedByEnd = nullptr;
        particles = nullptr;
    }

    Ref<SceneObject> beamInstance;
    Ref<SceneObject> startInstance;
    Ref<SceneObject> followedByStart;
    Ref<SceneObject> followedByEnd;
    Ref<ParticleSystem> particles;
    Vec3 targetPosition{0};
};

EffectModelAttribute EffectBeamModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectBeam, IEffectReceiverComponent>(
        "VFX Beam", "Instantiate a prefab and scale it to form a beam between start and end points.", "F5DC4E");
}

// Requests both prefabs ahead of the cast that spawns them.
void EffectBeamModel::Preload() {
    EffectObjects::Preload(_beamPrefabRef);
    EffectObjects::Preload(_startPrefabRef);
    EffectModel::Preload();
}

}  // namespace game
