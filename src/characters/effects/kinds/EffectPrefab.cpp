/*
 * Spawns an object for visual effects at the source or the target and takes it away when the
 * effect stops. Start picks the place and rotation, creates the object, attaches it, shifts it by
 * the offset and casts the modifier on it. After that the object either moves as a child of its
 * carrier or, with updateEveryFrame, is placed anew by UpdateEffect. An empty instance means that
 * nothing was spawned here, and UpdateEffect then does nothing.
 */
#include "characters/effects/kinds/EffectPrefab.h"

#include "characters/control/PlayerManager.h"
#include "characters/network/NetworkOwnershipComponent.h"
#include "characters/stats/BaseStatsComponent.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "realtime/Replication.h"

namespace game {

DESCRIBE_MEMBERS(EffectPrefabModel, _prefabRef, replicated, casterOnly, location, boneName, attachment, offsetType,
                 offset, orientation, invertOrientation, forceFixedOrientation, updateEveryFrame, effectModifier)

class EffectPrefab : public EffectOf<EffectPrefabModel> {
    void Start() override {
        const auto& model = Parameters();
        auto* prefab = model._prefabRef.Value<SceneObject>();
        if (!prefab || !IsShownHere()) return;

        // Found first, because GetSourcePosition and the base rotation both read it. If the bone
        // is missing, it stays null and the object's own position is used.
        sourceBone = IsAtBone() ? EffectObjects::FindBone(LocationObject(), model.boneName, true) : nullptr;
        const Vec3 position = GetSourcePosition();
        const Quat baseRotation = sourceBone && !model.forceFixedOrientation ? sourceBone->GetRotation() : Quat();
        Quat rotation = FindOrientation(position).value_or(baseRotation);
        if (model.invertOrientation) rotation = glm::inverse(rotation);

        instance = model.replicated ? Replication::Instantiate(prefab, position, rotation)
                                    : EffectObjects::TakeFromPool(*prefab, position, rotation);
        if (!instance) return;
        Attach();
        // Kept in a member because UpdateEffect overwrites the position and has to add the same
        // offset again.
        offset = EffectObjects::ScaleOffset(model.offset, model.offsetType, LocationObject());
        instance->Move(offset);
        EffectObjects::CastModifier(*this, model.effectModifier.Get(), *instance);
    }

    void UpdateEffect() override {
        if (!instance || !Parameters().updateEveryFrame) return;
        // An empty result leaves the rotation alone, so a Default orientation doesn't undo the one
        // from Start.
        if (const auto rotation = FindOrientation(GetSourcePosition())) instance->SetRotation(*rotation);
        // Without an attachment, followed is null and the object stays where it was spawned.
        if (followed) instance->SetPosition(followed->GetPosition() + offset);
    }

    void Stop() override { EffectObjects::ReturnToPool(instance); }

    void Reset() override {
        Effect::Reset();
        // The next run may spawn nothing, and must not find the object, bone or carrier of the
        // last one.
        instance = sourceBone = followed = nullptr;
    }

    bool IsShownHere() const {
        const auto& model = Parameters();
        // A replicated object is spawned just by the client that owns the effect's owner;
        // otherwise each client would add its own copy for everyone.
        if (model.replicated && !(Owner() && NetworkOwnershipComponent::IsGameObjectLocallyOwned(*Owner())))
            return false;
        if (model.casterOnly && Context().Source != PlayerManager::LocalPlayerGameObject()) return false;
        // The character that would carry the object can refuse it. Without an attachment, or if
        // the carrier has no stats, nothing refuses.
        const auto* carrier = AttachmentObject() ? AttachmentObject()->Get<BaseStatsComponent>() : nullptr;
        return !carrier || carrier->CanReceivePrefabEffects();
    }

    bool IsAtSource() const {
        using enum ePrefabLocation;
        const ePrefabLocation location = Parameters().location;
        return location == SourceFeet || location == SourceCenter || location == SourceBone || location == SourceHead;
    }

    bool IsAtBone() const {
        return Parameters().location == ePrefabLocation::SourceBone ||
               Parameters().location == ePrefabLocation::TargetBone;
    }

    SceneObject* LocationObject() const { return IsAtSource() ? Context().Source.Get() : Context().Target.Get(); }

    SceneObject* AttachmentObject() const {
        switch (Parameters().attachment) {
            case ePrefabAttachment::Source: return Context().Source.Get();
            case ePrefabAttachment::Target: return Context().Target.Get();
            default: return nullptr;
        }
    }

    Vec3 GetSourcePosition() const {
        if (sourceBone) return sourceBone->GetPosition();
        const SceneObject* object = LocationObject();
        // The object may be absent, as in a cast at a mere position; the position stored in the
        // context stands in for it.
        if (!object) return IsAtSource() ? Context().SourcePosition : Context().TargetPosition;
        const Bounds bounds = EffectObjects::BoundsOf(*object);
        switch (Parameters().location) {
            case ePrefabLocation::SourceCenter:
            case ePrefabLocation::TargetCenter: return bounds.centre;
            case ePrefabLocation::SourceHead:
            // The top of the bounds: a centre at height 0.9 with extents.y 0.9 gives 1.8.
            case ePrefabLocation::TargetHead: return bounds.centre + worldUp * bounds.extents.y;
            default: return object->GetPosition();
        }
    }

    /// Empty if the object keeps its own rotation.
    std::optional<Quat> FindOrientation(const Vec3& position) const {
        const EffectContext& context = Context();
        const Vec3 castDirection = context.TargetPosition - context.SourcePosition;
        const auto rotationOf = [](const Ref<SceneObject>& object) {
            return object ? std::optional(object->GetRotation()) : std::nullopt;
        };
        switch (Parameters().orientation) {
            case ePrefabOrientation::Casting: return LookRotation(castDirection);
            case ePrefabOrientation::Source: return rotationOf(context.Source);
            case ePrefabOrientation::Target: return rotationOf(context.Target);
            case ePrefabOrientation::AimDirection:
                return LookRotation(context.Ability ? context.Ability->AimDirection() : castDirection);
            case ePrefabOrientation::BeamCasting: {
                const Vec3 look = ToEuler(LookRotation(context.TargetPosition - position));
                // With a look of (10, 90, 0) and a source facing (0, 80, 0) the result is (10, 80,
                // 0). Without a source, all three angles come from the look.
                const Vec3 facing = context.Source ? context.Source->GetAngles() : look;
                return FromEuler(look.x, facing.y, facing.z);
            }
            default: return std::nullopt;
        }
    }

    void Attach() {
        const auto& model = Parameters();
        if (model.attachment == ePrefabAttachment::None) return;
        SceneObject* carrier = AttachmentObject();
        if (!carrier) {
            return QZ::Debug::LogError(model.attachment == ePrefabAttachment::Source
                                           ? std::string_view("Cannot attach prefab to null source")
                                           : std::string_view("Cannot attach prefab to null target"));
        }
        // The bone is searched on the carrier, which need not be the object that sourceBone
        // belongs to.
        followed = IsAtBone() ? EffectObjects::FindBone(carrier, model.boneName, true) : carrier;
        if (followed && !model.updateEveryFrame) instance->SetParent(followed.Get());
    }

    Ref<SceneObject> instance;
    Ref<SceneObject> sourceBone;
    Ref<SceneObject> followed;
    Vec3 offset{0};
};

EffectModelAttribute EffectPrefabModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectPrefab, IEffectReceiverComponent>(
        "Effect Prefab", "Instantiate a prefab for VFX or other effects.", "F5DC4E");
}

void EffectPrefabModel::Preload() {
    // Matches the choice in Start: replicated objects aren't taken from the local pool.
    if (replicated) Replication::RegisterPrefab(_prefabRef.Value<SceneObject>());
    else EffectObjects::Preload(_prefabRef);
    EffectModel::Preload();
}

}  // namespace game
