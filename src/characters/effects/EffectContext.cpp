/*
 * Takes pooled contexts and fills them for ability casts, auto-attacks and linked child casts. The
 * overloads of Initialize build on the one that takes a position, so each sets its own fields
 * after that call. Named values and area hits sit behind shared pointers, made on first use, so
 * contexts share only what existed when they were linked. Going back to the pool runs Reset, so a
 * new field needs a line there too.
 */
#include "characters/effects/EffectContext.h"

#include "shell/util/development/DebugSystem.h"

namespace game {

ContextHandle EffectContext::Create() {
    return ContextHandle(CodeObjectManager::GetNext<EffectContext>());
}

void EffectContext::Initialize(SceneObject* source, SceneObject* target, IEffectAbility* ability) {
    if (!source) DebugSystem::LogWarning("Trying to create effect context with null source!");
    Initialize(source, target ? target->GetPosition() : Vec3(0), ability);
    // Has to come last, because the overload for a position sets Target to null.
    Target = target;
}

void EffectContext::Initialize(SceneObject* source, const Vec3& targetPosition, IEffectAbility* ability) {
    Source = source;
    SourcePosition = source ? source->GetPosition() : Vec3(0);
    Target = nullptr;
    TargetPosition = targetPosition;
    ChainType = eEffectChainType::Ability;
    Ability = ability;
}

void EffectContext::Initialize(SceneObject* source, SceneObject* target, EffectEventSource& combat) {
    Initialize(source, target ? target->GetPosition() : Vec3(0), combat);
    Target = target;
}

void EffectContext::Initialize(SceneObject* source, const Vec3& targetPosition, EffectEventSource& combat) {
    // Picks the overload with a null ability, which also sets the chain type to Ability. The type
    // of an auto-attack must therefore be set afterwards.
    Initialize(source, targetPosition);
    ChainType = eEffectChainType::AutoAttack;
    Combat = &combat;
}

void EffectContext::Initialize(const EffectContext& parent) {
    Source = parent.Source;
    Target = parent.Target;
    Ability = parent.Ability;
    Combat = parent.Combat;
    SourcePosition = parent.SourcePosition;
    TargetPosition = parent.TargetPosition;
    OriginTransform = parent.OriginTransform;
    Muted = parent.Muted;
    // Freezes the origin as a point. A parent origin that still follows its source no longer moves
    // for the copy.
    origin = parent.OriginPosition();
    LinkContextValues(parent);
}

void EffectContext::Reset() {
    // Leaves Combat, OriginTransform and Muted alone, so they are cleared one by one below.
    Initialize(nullptr, Vec3(0));
    Combat = nullptr;
    OriginTransform = nullptr;
    Muted = false;
    // Released, not cleared: linked contexts may still use the values.
    contextValues.reset();
    aoeTargets.reset();
    contextObjects.clear();
    origin.reset();
}

void EffectContext::LinkContextValues(const EffectContext& other) {
    ChainType = other.ChainType;
    // Only the reference that fits the chain type is taken over; the other keeps its value.
    if (ChainType == eEffectChainType::AutoAttack) Combat = other.Combat;
    if (ChainType == eEffectChainType::Ability) Ability = other.Ability;
    contextValues = other.contextValues;
    aoeTargets = other.aoeTargets;
}

void EffectContext::DeepCopyContextValues(const EffectContext& other) {
    // Builds a new map, so contexts linked to the old one keep it. If the other context has no
    // values, the present ones stay.
    if (other.contextValues) contextValues = std::make_shared<Values>(*other.contextValues);
}

std::optional<float> EffectContext::GetValue(std::string_view key) const {
    if (!contextValues) return std::nullopt;
    const auto found = contextValues->find(key);
    return found == contextValues->end() ? std::nullopt : std::optional(found->second);
}

// Writes to the shared map, so a change or a removal shows in each context linked to it.
void EffectContext::SetValue(const std::string& key, std::optional<float> value) {
    if (!contextValues) contextValues = std::make_shared<Values>();
    if (value) (*contextValues)[key] = *value;
    else contextValues->erase(key);
}

SceneObject* EffectContext::GetObject(const std::string& key) const {
    const auto found = contextObjects.find(key);
    return found == contextObjects.end() ? nullptr : found->second.Get();
}

void EffectContext::AddObject(const std::string& key, SceneObject* object) {
    if (object) contextObjects[key] = object;
    else contextObjects.erase(key);
}

Vec3 EffectContext::OriginPosition() const {
    return origin.value_or(Source ? Source->GetPosition() : SourcePosition);
}

void EffectContext::AddAOETarget(SceneObject* target) {
    if (!aoeTargets) aoeTargets = std::make_shared<std::set<Ref<SceneObject>>>();
    aoeTargets->insert(target);
}

}  // namespace game
