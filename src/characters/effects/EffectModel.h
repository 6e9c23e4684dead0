#pragma once

#include "characters/effects/Effect.h"
#include "characters/effects/EffectReceiver.h"
#include "characters/effects/EffectTargetType.h"
#include "characters/effects/LinkedEffectValue.h"
#include "engine/assets/DataAsset.h"

namespace game {

/// The object whose receiver keeps an effect with a duration.
ENUM(eEffectOwner, Target = 0, Source, Global)

/// Connects a class of models with the class of its effects and the component that keeps them.
struct EffectModelAttribute {
    /// Kinds that are always instant need no receiver.
    template <std::derived_from<Effect> Kind, class Receiver = void>
    static EffectModelAttribute Of(std::string_view name, std::string_view description, std::string_view colour) {
        EffectModelAttribute attribute{PooledType<Effect>::Of<Kind>(), name, description, colour};
        attribute.takesAnyReceiver = std::same_as<Receiver, IEffectReceiverComponent>;
        if constexpr (!std::is_void_v<Receiver>)
            attribute.isReceiver = [](Component& component) { return dynamic_cast<Receiver*>(&component) != nullptr; };
        return attribute;
    }

    PooledType<Effect> EffectType;
    /// The next three are for authoring tools.
    std::string_view EffectName;
    std::string_view EffectDescription;
    std::string_view colour;
    /// Null for a kind without a receiver.
    bool (*isReceiver)(Component&) = nullptr;
    bool takesAnyReceiver = false;

    Colour EditorColor() const;
};

/// Something that an ability, an attack or a script does to the world, as data; see docs/effects.md. Casting it makes
/// an Effect. The described fields of a kind are its parameters, and those that refer to models are its sub-effects.
class EffectModel : public DataAsset {
    DESCRIBE(EffectModel, DataAsset)
public:
    using eOwner = eEffectOwner;
    using ParameterNames = std::vector<std::string_view>;

    EffectTargetType targetType;
    /// In seconds. 0 applies the effect once; a negative one lasts until the effect is removed.
    float duration = 0;
    /// The events of the casting ability or attack that end the effect early.
    eEffectEvent endEvents{};
    eOwner owner = eOwner::Target;
    bool isExpanded = true;

    /// Empty if the target filter rejects the target. The returned effect has already ended if it is instant, if the
    /// target is immune, or if there is no receiver.
    EffectHandle CreateAndCast(SceneObject* caster, SceneObject* target, EffectContext& context) const;
    EffectHandle CreateAndCast(SceneObject* caster, const Vec3& targetPosition, EffectContext& context) const;
    /// Casts the effect with a new context.
    EffectHandle CastOnSelf(SceneObject& character) const;
    EffectHandle CreateEffect(SceneObject* caster, EffectContext& context) const;

    virtual EffectModelAttribute GetAttribute() const = 0;
    /// The parameters of this base class that the kind doesn't use.
    virtual ParameterNames GetIgnoredParameters() const { return {}; }
    /// Forces the values that the kind needs, when the model is loaded and preloaded.
    virtual void SetRequiredParameterValues() {}
    /// Prepares this model and all below it for the first cast.
    virtual void Preload();
    bool HasBeenPreloaded() const { return hasBeenPreloaded; }

    /// In the order of the fields, with null for those that are empty.
    std::vector<EffectModel*> GetSubEffects() const;
    /// All descendants, depth first.
    std::vector<EffectModel*> GetAllChildEffects() const;
    /// A new asset with copies of the sub-effects.
    EffectModel& DeepCopy() const;

protected:
    void OnLoaded(AssetFile& file) override;

private:
    bool hasBeenPreloaded = false;
    bool isPreloading = false;
};

/// Base of the effects of one kind of model.
template <class ModelType>
class EffectOf : public Effect {
protected:
    const ModelType& Parameters() const { return static_cast<const ModelType&>(Model()); }
};

}  // namespace game
