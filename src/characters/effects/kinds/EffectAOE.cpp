/*
 * Casts an effect on the characters around a point. A single cast collects colliders in a sphere
 * or along a swept one, sorts them and hits those that pass the filters until the maximum number
 * of victims is reached. An effect that lasts either repeats this from UpdateEffect at every tick
 * or, without a tick, leaves the work to an AOESensor that Start sets up and Stop takes down. Each
 * victim is hit through a context of its own that is linked to the running one.
 */
#include "characters/effects/kinds/EffectAOE.h"

#include "characters/effects/AOESensor.h"
#include "characters/effects/EffectObjects.h"
#include "characters/stats/BaseStatsComponent.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/stage/contacts/Cast.h"
#include "shell/pools/ObjectManager.h"

namespace game {

DESCRIBE_MEMBERS(EffectAOEModel, radiusFormula, sphereCastLength, coneAngle, maxVictims, shouldCountDestructibles,
                 repeatTick, ignoreOwner, ignoreTarget, ignoreDestructibles, ignoreCenterEffectWithTargets,
                 ignoreRepeatedTargets, cycleTargets, centerOnCaster, effect, centerEffect)

class EffectAOE : public EffectOf<EffectAOEModel> {
    /// Where one cast lands. Without a direction there is neither a sweep nor a cone.
    struct Area {
        Vec3 centre;
        Vec3 direction;
        float coneAngle;

        bool IsInCone(const Vec3& point) const {
            // Keeps rounding from refusing a target that stands exactly on the edge.
            constexpr float kTolerance = 0.001f;
            // An angle outside the open range from 0 to 360, or a missing direction, means that
            // there is no cone and every point is accepted.
            if (coneAngle <= 0 || coneAngle >= 360 || direction == Vec3(0)) return true;
            // The angle is the full opening, so half of it lies on either side of the direction.
            // With 90, a target 45 degrees off is inside and one 46 degrees off is not.
            return Angle(direction, point - centre) <= coneAngle / 2 + kTolerance;
        }
    };

    void ApplyToTarget(SceneObject& target) override { CastEffectAtPosition(target.GetPosition(), &target); }
    void ApplyAtPosition(const Vec3& position) override { CastEffectAtPosition(position, nullptr); }

    void Start() override {
        if (!Repeats()) return CreateAOESensor(Parameters().centerOnCaster ? Context().OriginPosition() : AimPoint());
        // The first cast happens right away, the second one a full tick later.
        nextTick = GetClock().time + Parameters().repeatTick;
        CastEffectAtPosition(AimPoint(), nullptr);
    }

    void UpdateEffect() override {
        if (!Repeats() || GetClock().time < nextTick) return;
        // Counts from the planned time, not from the current one, so late frames don't shift the
        // rhythm. With a tick of 0.5 and a start at 10, a frame at 10.6 casts and plans the next
        // one for 11.0 instead of 11.1.
        nextTick += Parameters().repeatTick;
        CastEffectAtPosition(AimPoint(), nullptr);
    }

    void Stop() override {
        // The sensor's object is managed by ObjectManager and may serve another cast by now.
        // Comparing the context makes sure that only a sensor still working for this effect is
        // destroyed.
        if (sensor && sensor->IsActiveWith(*sensorContext))
            ObjectManager::DestroyManagedObject(&sensor->GetSceneObject());
    }

    // The cycle index lasts through all ticks of a run and returns to 0 only here. nextTick can
    // stay, because Start sets it again for an effect that repeats.
    void Reset() override {
        Effect::Reset();
        sensor = nullptr;
        sensorContext = nullptr;
        targetCycleIndex = 0;
    }

    bool Repeats() const { return Parameters().repeatTick > 0; }
    // Read again at each tick, so a repeating area follows a moving target. Without a target it
    // stays at the fixed position.
    Vec3 AimPoint() const { return Context().Target ? Context().Target->GetPosition() : Context().TargetPosition; }

    void CreateAOESensor(const Vec3& position) {
        SceneObject* object = ObjectManager::GetNext("AOESensor", position);
        if (!object) return;
        // For a receiver that is disabled meanwhile, and so never stops this effect.
        if (IsTemporary()) ObjectManager::DestroyManagedObject(object, Duration);
        // Made for this sensor alone, which lets Stop recognise whether the sensor is still in
        // this effect's use.
        sensorContext = EffectContext::Create();
        sensorContext->Initialize(Context());
        sensor = &object->GetOrAdd<AOESensor>();
        const auto& model = Parameters();
        sensor->Activate(Owner(), Evaluate(model.radiusFormula), model.maxVictims, model.targetType, model.effect.Get(),
                         *sensorContext);
    }

    void CastEffectAtPosition(const Vec3& position, SceneObject* sourceTransform) {
        const auto& model = Parameters();
        // The direction leads from the cast's origin to the aimed position, and keeps doing so if
        // the centre is moved to the origin below.
        Area area{position, Normalize(position - Context().OriginPosition()), Evaluate(model.coneAngle)};
        if (model.centerOnCaster) {
            area.centre = Context().OriginPosition();
            // If origin and position coincide, there is nothing to aim by, so the target's own
            // facing directs the cone or the sweep.
            if (area.direction == Vec3(0) && sourceTransform) area.direction = sourceTransform->GetForward();
        }

        const std::vector<Ref<SceneObject>> candidates = FindCandidates(area);
        // Fixed before the loop, because targetCycleIndex grows with every hit. With three
        // candidates and an index of 4, they are tried in the order 1, 2, 0.
        const size_t first = model.cycleTargets ? targetCycleIndex : 0;
        int victims = 0;
        bool hasHit = false;
        for (size_t i = 0; i < candidates.size() && victims < model.maxVictims; ++i) {
            SceneObject* candidate = candidates[(first + i) % candidates.size()].Get();
            // An earlier hit in this loop may have destroyed the candidate.
            if (!candidate || !Accepts(*candidate, area)) continue;
            const auto* stats = candidate->Get<BaseStatsComponent>();
            // Whoever isn't counted is still hit but takes up no place. With a maximum of 2, three
            // uncounted objects followed by two counted characters are all hit.
            if (model.shouldCountDestructibles || (stats && stats->IsCountedAsTarget())) ++victims;
            ++targetCycleIndex;
            hasHit = true;
            Hit(*candidate, area, sourceTransform);
        }

        // Asks hasHit and not victims, since a hit on an uncounted object suppresses the centre
        // effect, too.
        if (hasHit && model.ignoreCenterEffectWithTargets) return;
        if (model.centerEffect) model.centerEffect->CreateAndCast(Owner(), area.centre, Context());
    }

    std::vector<Ref<SceneObject>> FindCandidates(const Area& area) const {
        const float length = Evaluate(Parameters().sphereCastLength);
        const float radius = Evaluate(Parameters().radiusFormula);
        const uint32_t layers = EffectObjects::CharacterLayers();
        std::vector<Collider*> colliders;
        // A sweep needs both a length and a direction. If either is missing, a plain sphere around
        // the centre is searched.
        if (length == 0 || area.direction == Vec3(0)) {
            colliders = FindColliders(area.centre, radius, layers);
        } else {
            const engine::Cast sweep{
                .ray = {area.centre, area.direction}, .distance = length, .layers = layers, .radius = radius};
            for (const CastHit& hit : sweep.FindAll()) colliders.push_back(hit.collider.Get());
        }
        // The order decides who is hit when there are more candidates than places. Being stable,
        // the sort keeps equal colliders in the order in which they were found.
        std::ranges::stable_sort(colliders, SortTargetCollider);

        std::vector<Ref<SceneObject>> objects;
        for (const Collider* collider : colliders) objects.emplace_back(&collider->GetSceneObject());
        return objects;
    }

    bool Accepts(SceneObject& candidate, const Area& area) const {
        const auto& model = Parameters();
        const auto* stats = candidate.Get<BaseStatsComponent>();
        // Asked for each candidate, as a hit may have removed the owner meanwhile. Hit relies on
        // this check when it uses the effect.
        if (!Owner() || !model.effect) return false;
        if (model.ignoreOwner && &candidate == Owner()) return false;
        if (model.ignoreTarget && Context().Target == &candidate) return false;
        if (model.ignoreRepeatedTargets && Context().HasAlreadyAOEHitTarget(&candidate)) return false;
        if (model.ignoreDestructibles && stats && stats->Team() == eTeamId::Destructible) return false;
        // The cone is tested against the object's position, so a large collider that merely
        // reaches into it isn't enough.
        return area.IsInCone(candidate.GetPosition()) && model.effect->targetType.IsValidTarget(Owner(), &candidate);
    }

    void Hit(SceneObject& victim, const Area& area, SceneObject* sourceTransform) const {
        const ContextHandle chain = EffectContext::Create();
        chain->Initialize(Owner(), &victim, Context().Ability.Get());
        chain->LinkContextValues(Context());
        // Effects further down the chain start from this area's centre. A nested area effect, for
        // instance, takes its direction from here.
        chain->SetOriginPosition(area.centre);
        chain->OriginTransform = sourceTransform;
        chain->AddAOETarget(&victim);
        Parameters().effect->CreateAndCast(Owner(), &victim, *chain);
    }

    Ref<AOESensor> sensor;
    ContextHandle sensorContext;
    double nextTick = 0;
    size_t targetCycleIndex = 0;
};

EffectModelAttribute EffectAOEModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectAOE, IEffectReceiverComponent>("AOE Effect", "Casts an effect in a radius.",
                                                                         "FF9F05");
}

}  // namespace game
