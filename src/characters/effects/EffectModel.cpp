/*
 * Turns effect data into running effects and walks the tree of sub-effects. A cast checks the
 * target filter, takes an effect from the pool, initializes it with the context and then casts it.
 * Preloading, listing and copying find the children through the described fields, so a new kind
 * needs no code of its own for them.
 */
#include "characters/effects/EffectModel.h"

#include "engine/base/Describe.h"

namespace game {

// The two preload flags are not listed, so DeepCopy doesn't carry them over.
DESCRIBE_MEMBERS(EffectModel, targetType, duration, endEvents, owner, isExpanded)

using SubEffect = Ref<EffectModel>;
using SubEffects = std::vector<SubEffect>;

/// The field of the model if it is a T, else null.
template <class T>
static T* FieldAs(const Field& field, const EffectModel& model) {
    Object* object = const_cast<EffectModel*>(&model);
    // The type must match exactly. A field that refers to a class derived from EffectModel is not
    // found as a sub-effect.
    return field.type == &TypeOf<T>() ? static_cast<T*>(field.address(object)) : nullptr;
}

Colour EffectModelAttribute::EditorColor() const {
    return Colour::FromHex(colour).value_or(Colour::white) * Colour{0.45f, 0.45f, 0.45f, 1};
}

EffectHandle EffectModel::CreateAndCast(SceneObject* caster, SceneObject* target, EffectContext& context) const {
    // Also rejects a null target, which makes the dereference below valid. The overload for a
    // position applies no filter.
    if (!targetType.IsValidTarget(caster, target)) return nullptr;
    EffectHandle effect = CreateEffect(caster, context);
    effect->Cast(*target);
    return effect;
}

EffectHandle EffectModel::CreateAndCast(SceneObject* caster, const Vec3& targetPosition, EffectContext& context) const {
    EffectHandle effect = CreateEffect(caster, context);
    effect->Cast(targetPosition);
    return effect;
}

EffectHandle EffectModel::CastOnSelf(SceneObject& character) const {
    const ContextHandle context = EffectContext::Create();
    context->Initialize(&character, &character);
    return CreateAndCast(&character, &character, *context);
}

EffectHandle EffectModel::CreateEffect(SceneObject* caster, EffectContext& context) const {
    EffectHandle effect(GetAttribute().EffectType.GetNext());
    effect->Initialize(caster, *this, context);
    return effect;
}

void EffectModel::OnLoaded(AssetFile& file) {
    DataAsset::OnLoaded(file);
    // Runs after the base class has loaded, so that the forced values win over those in the data.
    SetRequiredParameterValues();
}

void EffectModel::Preload() {
    // A chain such as lightning that jumps on refers back to itself.
    if (isPreloading) return;
    // Set only during the walk. It breaks cycles, but a model reached by two separate paths is
    // preloaded twice.
    isPreloading = true;
    SetRequiredParameterValues();
    for (EffectModel* child : GetSubEffects()) {
        if (child) child->Preload();
    }
    isPreloading = false;
    hasBeenPreloaded = true;
}

std::vector<EffectModel*> EffectModel::GetSubEffects() const {
    std::vector<EffectModel*> children;
    for (const Field& field : GetClass().Fields()) {
        if (const auto* single = FieldAs<SubEffect>(field, *this)) children.push_back(single->Get());
        if (const auto* several = FieldAs<SubEffects>(field, *this)) {
            for (const SubEffect& child : *several) children.push_back(child.Get());
        }
    }
    return children;
}

std::vector<EffectModel*> EffectModel::GetAllChildEffects() const {
    std::vector<EffectModel*> descendants;
    for (EffectModel* child : GetSubEffects()) {
        if (!child) continue;
        // The parent goes in before its own descendants: children A and B, where A has a child C,
        // give A, C, B.
        descendants.push_back(child);
        std::ranges::copy(child->GetAllChildEffects(), std::back_inserter(descendants));
    }
    return descendants;
}

EffectModel& EffectModel::DeepCopy() const {
    // The asset store takes ownership, so callers get a reference and must not delete the copy.
    auto& copy = static_cast<EffectModel&>(KeepAsset(std::unique_ptr<Asset>(static_cast<Asset*>(GetClass().create()))));
    copy.SetName(GetName());
    for (const Field& field : GetClass().Fields()) {
        // At first the copy refers to the children of the original. The next lines replace them
        // with copies of their own.
        SetField(copy, field.name, GetField(*this, field.name));
        if (auto* single = FieldAs<SubEffect>(field, copy); single && *single) *single = &(*single)->DeepCopy();
        if (auto* several = FieldAs<SubEffects>(field, copy)) {
            // Empty entries are dropped before the dereference below, so later ones move up: A,
            // null, B becomes A, B.
            std::erase(*several, nullptr);
            for (SubEffect& child : *several) child = &child->DeepCopy();
        }
    }
    return copy;
}

}  // namespace game
