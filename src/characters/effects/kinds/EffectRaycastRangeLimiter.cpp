/*
 * Measures how far the caster can reach before level geometry gets in the way, and stores that as
 * "Range" in the context. The child effect is cast with this same context, so the value is written
 * before the cast. While the effect runs, UpdateEffect measures again and overwrites the value.
 */
#include "characters/effects/kinds/EffectRaycastRangeLimiter.h"

#include "characters/control/CharacterComponent.h"
#include "characters/effects/EffectObjects.h"
#include "engine/base/Describe.h"
#include "engine/stage/contacts/Cast.h"
#include "shell/util/objects/GameUtils.h"

namespace game {

DESCRIBE_MEMBERS(EffectRaycastRangeLimiterModel, effect, range, endOffset, isDirectional, sourceBone)

class EffectRaycastRangeLimiter : public EffectOf<EffectRaycastRangeLimiterModel> {
    void Start() override { ApplyNow(); }
    void UpdateEffect() override { Context().SetValue("Range", GetRaycastRange()); }

    void ApplyToTarget(SceneObject& target) override {
        UpdateEffect();
        if (Parameters().effect) Parameters().effect->CreateAndCast(Owner(), &target, Context());
    }

    void ApplyAtPosition(const Vec3& position) override {
        UpdateEffect();
        if (Parameters().effect) Parameters().effect->CreateAndCast(Owner(), position, Context());
    }

    void Reset() override {
        Effect::Reset();
        // The bone and the range belong to one cast; if they were kept, a reused effect would
        // measure from the old bone.
        bone = nullptr;
        maxRange.reset();
    }

    float GetRaycastRange() {
        const auto& model = Parameters();
        SceneObject* source = Context().Source.Get();
        if (!maxRange) maxRange = Evaluate(model.range);
        if (!bone && source && !model.sourceBone.empty())
            bone = GameUtils::SearchHierarchyForBone(source, model.sourceBone);

        const Vec3 start = bone ? bone->GetPosition() : Context().SourcePosition;
        Vec3 direction = Normalize(Context().TargetPosition - start);
        // The heading comes from the caster and the slope from the target: forward (0, 0, 1) and a
        // slope of 0.6 give (0, 0.6, 1), normalised to about (0, 0.51, 0.86).
        if (model.isDirectional && source)
            direction = Normalize(Vec3(source->GetForward().x, direction.y, source->GetForward().z));

        const auto hit =
            engine::Cast::Between(start, start + direction * *maxRange, EffectObjects::LevelLayers()).FindFirst();
        // With an obstacle 6 away and an endOffset of 0.5 the result is 5.5.
        return hit ? glm::distance(start, hit->point) - model.endOffset : Evaluate(model.range);
    }

    Ref<SceneObject> bone;
    std::optional<float> maxRange;
};

EffectModelAttribute EffectRaycastRangeLimiterModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectRaycastRangeLimiter, CharacterComponent>(
        "Effect LOS Range Limiter", "Limits the range of later effects by a raycast.", "96C8A2");
}

}  // namespace game
