/*
 * Implements the effects that move or turn a character, or strike others along its way, and links
 * each model to its runtime class. Dash and leap work over time: Start records positions, and
 * UpdateEffect uses them every frame. Teleport acts at once, and facing repeats the same turn for
 * as long as it runs. Leap and teleport also reset the network interpolation after placing the
 * character. Effects on other characters are cast with a new context for each victim.
 */
#include "characters/effects/kinds/CasterMovement.h"

#include "characters/control/CharacterComponent.h"
#include "characters/control/CharacterTargetingComponent.h"
#include "characters/effects/EffectObjects.h"
#include "characters/locomotion/LocomotionComponentAPP.h"
#include "characters/navigation/RVOController.h"
#include "characters/network/NetworkLocomotionComponent.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/navigation/GroundPlane.h"
#include "engine/stage/contacts/Cast.h"

namespace game {

DESCRIBE_MEMBERS(EffectDashModel, dashSpeed, collisionRadius, maxVictims, effect, sourceEffect)
DESCRIBE_MEMBERS(EffectLeapModel, waitTime)
DESCRIBE_MEMBERS(EffectTeleportModel, effect)
DESCRIBE_MEMBERS(EffectFaceTargetModel)

/// A leap ends this far before its target.
constexpr float kLeapEndDistance = 0.5f;
constexpr float kTeleportRadius = 0.7f;

/// Keeps another peer's character from sliding back to the position of its last update.
static void ResetNetworkInterpolation(const SceneObject& character) {
    auto* network = character.Get<NetworkLocomotionComponent>();
    // The local character is left alone; only one driven by another peer is reset.
    if (network && !network->AmILocal()) network->Reset();
}

// Compares the caster's position with that of the previous update and sweeps the stretch between
// them, so that a fast caster doesn't skip characters between two frames.
class EffectDash : public EffectOf<EffectDashModel> {
    void Start() override {
        previouslyDamaged.clear();
        SceneObject* source = Context().Source.Get();
        if (!source) return;
        // Cast before the position is recorded, so a move that it makes at once isn't swept for
        // victims.
        if (Parameters().sourceEffect) Parameters().sourceEffect->CreateAndCast(source, source, Context());
        previousPosition = source->GetPosition();
    }

    void UpdateEffect() override {
        SceneObject* source = Context().Source.Get();
        if (!source) return;
        // Takes the old position and stores the new one in a single step, so that consecutive
        // sweeps join without a gap.
        const Vec3 from = std::exchange(previousPosition, source->GetPosition());
        DamageCharacters(*source, from, previousPosition);
    }

    void DamageCharacters(SceneObject& source, const Vec3& from, const Vec3& to) {
        const auto& model = Parameters();
        const Vec3 direction = Normalize(to - from);
        // A caster that hasn't moved has no direction to sweep in, so standing still hits nobody.
        if (!model.effect || direction == Vec3(0)) return;
        const engine::Cast sweep{.ray = {from, direction},
                                 .distance = glm::distance(from, to) + model.collisionRadius,
                                 .layers = EffectObjects::CharacterLayers(),
                                 .radius = model.collisionRadius};
        for (const CastHit& hit : sweep.FindAll()) {
            // Counts the victims of the whole dash, not of one frame, because the set is emptied
            // only in Start.
            if (std::ssize(previouslyDamaged) >= model.maxVictims) return;
            SceneObject* victim = hit.collider ? &hit.collider->GetSceneObject() : nullptr;
            // Invalid targets are dropped before the insertion below, so they don't use up
            // maxVictims.
            if (victim == &source || !model.effect->targetType.IsValidTarget(&source, victim)) continue;
            // Insertion fails for a character that was already hit, whether in an earlier frame or
            // through another of its colliders.
            if (!previouslyDamaged.insert(victim).second) continue;
            const ContextHandle chain = EffectContext::Create();
            chain->Initialize(&source, victim);
            model.effect->CreateAndCast(&source, victim, *chain);
        }
    }

    std::set<Ref<SceneObject>> previouslyDamaged;
    Vec3 previousPosition{0};
};

// Fixes the start and landing points once, interpolates between them after the wait, and puts the
// character exactly on the landing point in Stop. A target that moves during the leap isn't
// followed. An instant leap is refused, as it has no time to interpolate over.
class EffectLeap : public EffectOf<EffectLeapModel> {
    void ApplyToTarget(SceneObject&) override { ReportNoDuration(); }
    void ApplyAtPosition(const Vec3&) override { ReportNoDuration(); }
    static void ReportNoDuration() { QZ::Debug::LogError("EffectLeap cannot have a duration of 0 seconds."); }

    void Start() override {
        character = Context().Source;
        if (!character) return;
        start = character->GetPosition();
        landing = Context().Target ? Context().Target->GetPosition() : Context().TargetPosition;

        const Vec3 flat = GroundPlane::Flatten(landing - start);
        if (glm::length(flat) > 0.001f) character->SetRotation(LookRotation(flat));
        // Too close to shorten, so the character stays where it is. Otherwise the landing point is
        // pulled back towards the start: a target 10 units away is approached to 9.5.
        if (glm::length(flat) < kLeapEndDistance) landing = start;
        else landing += Normalize(start - landing) * kLeapEndDistance;
        if (auto* agent = character->Get<RVOController>()) landing = agent->PlaceGameObjectOnTheGround(landing);
        SetAirborne(true);
    }

    void UpdateEffect() override {
        const float wait = Parameters().waitTime;
        if (!character || RunningTime() <= wait) return;
        // The wait is taken off both times. With a duration of 1 and a wait of 0.2, a running time
        // of 0.6 gives 0.4 / 0.8, which is halfway.
        character->SetPosition(Lerp(start, landing, (RunningTime() - wait) / (Duration - wait)));
    }

    void Stop() override {
        if (!character) return QZ::Debug::LogWarning("Trying to end an effect leap without a context source.");
        // The last update needn't fall exactly on the end of the duration, so the landing is set
        // here. A leap that is stopped early also ends at this point.
        character->SetPosition(landing);
        SetAirborne(false);
        ResetNetworkInterpolation(*character);
    }

    // Takes control from the locomotion and turns ground snapping off for the leap, and reverses
    // both afterwards. Start and Stop must call it in pairs, with a character present.
    void SetAirborne(bool isAirborne) {
        if (auto* locomotion = character->Get<LocomotionComponentAPP>()) locomotion->OverrideHostControl(isAirborne);
        if (auto* agent = character->Get<RVOController>()) agent->ShouldSnapToGround = !isAirborne;
    }

    Ref<SceneObject> character;
    Vec3 start{0};
    Vec3 landing{0};
};

class EffectTeleport : public EffectOf<EffectTeleportModel> {
    // Ignores the target object, because the destination is the position in the context.
    void ApplyToTarget(SceneObject&) override { ApplyAtPosition(Context().TargetPosition); }

    void ApplyAtPosition(const Vec3& position) override {
        SceneObject* character = Owner();
        if (!character) return;
        // Without this component the owner isn't moved.
        if (auto* agent = character->Get<RVOController>()) {
            character->SetPosition(agent->PlaceGameObjectOnTheGround(position));
            // Must follow the move, as the direction to the attack target depends on the new
            // position.
            FaceAttackTarget(*character);
            ShoveCharactersAtPosition(position);
        }
        ResetNetworkInterpolation(*character);
    }

    static void FaceAttackTarget(const SceneObject& character) {
        const auto* targeting = character.Get<CharacterTargetingComponent>();
        auto* hub = character.Get<CharacterComponent>();
        if (hub && targeting && targeting->AttackTarget())
            hub->FaceToward(targeting->AttackTarget()->GetPosition(), true);
    }

    void ShoveCharactersAtPosition(const Vec3& position) const {
        if (!Parameters().effect) return;
        for (const Collider* collider : FindColliders(position, kTeleportRadius, EffectObjects::CharacterLayers())) {
            SceneObject* victim = &collider->GetSceneObject();
            // The owner has just arrived here and would otherwise be found among its own victims.
            if (victim == Owner()) continue;
            const ContextHandle chain = EffectContext::Create();
            chain->Initialize(Context().Source.Get(), victim, Context().Ability.Get());
            Parameters().effect->CreateAndCast(Owner(), victim, *chain);
        }
    }
};

class EffectFaceTarget : public Effect {
    // Turns the owner immediately instead of waiting for the first update.
    void Start() override { UpdateEffect(); }

    void UpdateEffect() override {
        // A zero vector stands for no target position, so the owner keeps its rotation then.
        if (Owner() && Context().Ability && Context().TargetPosition != Vec3(0))
            Owner()->LookAt(Context().TargetPosition);
    }
};

EffectModelAttribute EffectDashModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectDash, CharacterComponent>(
        "Dash Effect", "Dashes the character to the target location, applying effects to enemies along the way.",
        "1E90FF");
}

void EffectDashModel::SetRequiredParameterValues() {
    // The negative value leaves the end to an event or the parent. The owner is the source because
    // EffectDash sweeps the path of the context's source.
    duration = -1;
    owner = eOwner::Source;
}

EffectModelAttribute EffectLeapModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectLeap, CharacterComponent>(
        "Leap", "Leaps the character to the target location", "1E90FF");
}

EffectModelAttribute EffectTeleportModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectTeleport>(
        "Teleport", "Teleport the effect's owner to the target position instantly.", "B0E0E6");
}

EffectModelAttribute EffectFaceTargetModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectFaceTarget, CharacterComponent>(
        "Face Target", "Modifies the owner to look towards the casting target position.", "9FC8A8");
}

}  // namespace game
