/*
 * Changes the looks of a spawned visual while an effect runs and puts the old values back when it
 * stops. A shared template fixes the order: find the part, remember its values, apply the new
 * ones, apply them again each frame if asked, and revert. The kinds for projectors, scale and
 * particles fill in these hooks and hold the remembered values themselves. The one that follows
 * the aim stands apart: it moves the whole object and restores nothing.
 */
#include "characters/effects/kinds/ModifierEffects.h"

#include "characters/effects/EffectObjects.h"
#include "characters/effects/ReceiverComponents.h"
#include "engine/base/Describe.h"
#include "engine/stage/cameras/Projector.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/ParticleSystem.h"

namespace game {

DESCRIBE_MEMBERS(PartModifierModel, targetTransform, updateEveryFrame)
DESCRIBE_MEMBERS(EffectProjectorModifierModel, orthographicSize, fill)
DESCRIBE_MEMBERS(EffectScaleModifierModel, scale)
DESCRIBE_MEMBERS(EffectShurikenModifierModel, startSize, length)
DESCRIBE_MEMBERS(EffectTrackTargetPosModifierModel)

constexpr std::string_view kModifierColour = "96C8A2";

/// Changes a Part, and restores it at the end, since its object will be used again.
template <class ModelType, class Part>
class PartModifier : public EffectOf<ModelType> {
protected:
    /// Null if there is none.
    virtual Part* FindPart() const = 0;
    // Called once, before the first Apply(), while the part still has its own values.
    virtual void Remember(Part& part) = 0;
    // Can run every frame, so it must set values outright. One that multiplied the current value
    // would grow with each frame.
    virtual void Apply(Part& part) = 0;
    // Called only if a part was found and still exists.
    virtual void Revert(Part& part) = 0;

    // The modifier's name goes into the error for a missing child, as in "Shuriken modifier could
    // not find Smoke!".
    SceneObject* FindChild(std::string_view modifier) const {
        return EffectObjects::FindModifiedChild(this->Target(), this->Parameters().targetTransform, modifier);
    }

private:
    void Start() override {
        part = FindPart();
        // Without a part the effect still runs for its duration, but changes nothing.
        if (!part) return;
        Remember(*part);
        Apply(*part);
    }

    void UpdateEffect() override {
        if (part && this->Parameters().updateEveryFrame) Apply(*part);
    }

    void Stop() override {
        if (part) Revert(*part);
    }

    // Turns null if the part is destroyed first, which the update and the stop check for.
    Ref<Part> part;
};

class EffectProjectorModifier : public PartModifier<EffectProjectorModifierModel, Projector> {
    Projector* FindPart() const override {
        const SceneObject* child = FindChild("Projector");
        return child ? child->Get<Projector>() : nullptr;
    }

    void Remember(Projector& projector) override {
        originalSize = projector.orthographicSize;
        // The copy stays with the projector; FXPoolable destroys it by this name.
        const Material* material = projector.material.Get();
        // A reused projector already has its copy, and the suffix keeps it from being copied again
        // at each cast. The first use turns "Ring" into "Ring-Instance", and later uses keep that.
        if (material && !material->GetName().ends_with("-Instance"))
            projector.material = &material->Copy(material->GetName() + "-Instance");
    }

    void Apply(Projector& projector) override {
        const auto& model = Parameters();
        if (model.orthographicSize.IsSet()) projector.orthographicSize = Evaluate(model.orthographicSize);
        // A material without this colour leaves the fill without effect, but the size above is set
        // all the same.
        if (!model.fill.IsSet() || !projector.material || !projector.material->Has("_RedA")) return;
        // Read first so that only the opacity changes: red with a fill of 0.25 becomes (1, 0, 0,
        // 0.25).
        Colour colour = projector.material->Get<Colour>("_RedA");
        colour.a = Evaluate(model.fill);
        projector.material->Set("_RedA", colour);
    }

    // Only the size is put back. The opacity was written to the projector's own copy, so the
    // shared material still has its first value.
    void Revert(Projector& projector) override { projector.orthographicSize = originalSize; }

    float originalSize = 0;
};

class EffectScaleModifier : public PartModifier<EffectScaleModifierModel, SceneObject> {
    SceneObject* FindPart() const override {
        return Parameters().targetTransform.empty() ? Context().Target.Get() : FindChild("Scale");
    }

    // Apply() gives all three axes the same value, so the whole vector is kept to restore an
    // uneven scale.
    void Remember(SceneObject& object) override { originalScale = object.GetLocalScale(); }

    void Apply(SceneObject& object) override {
        if (const float scale = Evaluate(Parameters().scale); scale > 0) object.SetLocalScale(Vec3(scale));
    }

    void Revert(SceneObject& object) override { object.SetLocalScale(originalScale); }

    Vec3 originalScale{1};
};

class EffectShurikenModifier : public PartModifier<EffectShurikenModifierModel, ParticleSystem> {
    // Adds a renderer if the object has none, so that there is always a field to read and write.
    static float& LengthScale(ParticleSystem& system) {
        return system.GetSceneObject().GetOrAdd<ParticleRenderer>().lengthScale;
    }

    ParticleSystem* FindPart() const override {
        const SceneObject* child = FindChild("Shuriken");
        return child ? child->Get<ParticleSystem>() : nullptr;
    }

    void Remember(ParticleSystem& system) override {
        originalStartSize = system.startSize;
        originalLengthScale = LengthScale(system);
    }

    void Apply(ParticleSystem& system) override {
        // The size must come first, because the length is divided by it. A size of 4 and a length
        // of 8 give a scale of 2. If no size is given, the system's own is used: with 2, the same
        // length gives 4. A system of size 0 skips the length, which avoids dividing by zero.
        if (const float size = Evaluate(Parameters().startSize); size > 0) system.startSize = size;
        const float length = Evaluate(Parameters().length);
        if (length > 0 && system.startSize > 0) LengthScale(system) = length / system.startSize;
    }

    void Revert(ParticleSystem& system) override {
        system.startSize = originalStartSize;
        LengthScale(system) = originalLengthScale;
    }

    float originalStartSize = 0;
    float originalLengthScale = 0;
};

class EffectTrackTargetPosModifier : public Effect {
    // Places the object at once, so that it isn't seen at its spawn point until the first update.
    void Start() override { UpdateEffect(); }

    void UpdateEffect() override {
        constexpr Vec3 kOutOfSight{0, 1000000, 0};
        if (!Context().Ability || !Context().Target) return;
        const Vec3 aim = Context().Ability->GetPreparingTarget();
        // An aim of exactly zero counts as no aim yet, and the object waits far above the scene.
        // It shows up in the first update that finds another aim.
        Context().Target->SetPosition(aim == Vec3(0) ? kOutOfSight : aim);
    }
};

EffectModelAttribute EffectProjectorModifierModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectProjectorModifier, VFXComponent>(
        "Projector Modifier", "Modifies values on a projector.", kModifierColour);
}

EffectModelAttribute EffectScaleModifierModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectScaleModifier, VFXComponent>("Scale Modifier", "Modifies scale values.",
                                                                       kModifierColour);
}

EffectModelAttribute EffectShurikenModifierModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectShurikenModifier, VFXComponent>(
        "Shuriken Modifier", "Modifies values on a particle system.", kModifierColour);
}

EffectModelAttribute EffectTrackTargetPosModifierModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectTrackTargetPosModifier, VFXComponent>(
        "Track Target Modifier", "Modifies a prefab to track the casting target position.", kModifierColour);
}

}  // namespace game
