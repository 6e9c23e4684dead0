/*
 * Gives effects their layer masks, collider sizes, bone searches and pooled objects, and casts
 * modifiers on what they spawn. It keeps no state of its own. An object taken with TakeFromPool
 * goes back through ReturnToPool, and in between CastModifier can start further effects on it.
 */
#include "characters/effects/EffectObjects.h"

#include "characters/control/Controller.h"
#include "characters/effects/EffectModel.h"
#include "core/runtime/Debug.h"
#include "engine/scene/Layers.h"
#include "engine/stage/contacts/Collider.h"
#include "shell/pools/ObjectManager.h"
#include "shell/util/objects/GameUtils.h"

namespace game {

/// The names of all descendants, depth first, each followed by a comma.
static std::string GetPossibleTargets(const SceneObject& root) {
    // A root with children A and C, where A has a child B, gives "A, B, C, " with a separator left
    // at the end.
    std::string names;
    for (const SceneObject* child : root.GetChildren()) names += child->GetName() + ", " + GetPossibleTargets(*child);
    return names;
}

uint32_t EffectObjects::CharacterLayers() {
    return GetLayerMask({"Player", "Enemy"});
}

uint32_t EffectObjects::LevelLayers() {
    return GetLayerMask({"Ground", "Obstacle"});
}

bool EffectObjects::IsOnLayers(const SceneObject& object, uint32_t layers) {
    return layers & (1u << object.GetLayer());
}

Bounds EffectObjects::BoundsOf(const SceneObject& object) {
    const auto* collider = object.Get<Collider>();
    // The extents are zero without a collider, so ScaleOffset turns a relative offset for such an
    // object into zero.
    return collider ? collider->GetBounds() : Bounds{object.GetPosition(), Vec3(0)};
}

Vec3 EffectObjects::ScaleOffset(const Vec3& offset, eOffsetType type, const SceneObject* object) {
    // With a half-height of 0.9, a relative offset of 2 upwards becomes 1.8. Without an object the
    // offset stays as it is.
    return type == eOffsetType::Relative && object ? offset * BoundsOf(*object).extents : offset;
}

SceneObject* EffectObjects::FindBone(SceneObject* character, std::string_view name, bool ignoreDisabled) {
    if (!character || name.empty()) return nullptr;
    const auto* controller = character->Get<Controller>();
    SceneObject* rig = controller ? controller->SkinnedRigPrefab() : nullptr;
    return GameUtils::SearchHierarchyForBone(rig ? rig : character, name, ignoreDisabled);
}

SceneObject* EffectObjects::FindModifiedChild(SceneObject* root, std::string_view name, std::string_view modifier) {
    if (!root) return nullptr;
    if (SceneObject* child = GameUtils::SearchHierarchyForBone(root, name)) return child;
    const std::string names = GetPossibleTargets(*root);
    // The names are gathered only after the search has failed. Cutting at the last separator
    // removes the trailing one; an empty list stays empty.
    QZ::Debug::LogError("{0} modifier could not find {1}! Did you mean: {2}?", modifier, name,
                        names.substr(0, names.rfind(", ")));
    return nullptr;
}

void EffectObjects::Preload(const ResourcesReference& prefab) {
    if (auto* loaded = prefab.Value<SceneObject>()) ObjectManager::Pool(*loaded, 0);
}

SceneObject* EffectObjects::TakeFromPool(SceneObject& prefab, const Vec3& position, const Quat& rotation,
                                         std::string_view noun) {
    if (ObjectManager::IsPoolable(&prefab)) return ObjectManager::GetNext(prefab, position, rotation);
    QZ::Debug::LogError("Oops! You probably forgot to put a Generic Pool Logic or FXPoolable on this {0}: {1}", noun,
                        prefab.GetName());
    return nullptr;
}

void EffectObjects::ReturnToPool(Ref<SceneObject>& instance) {
    // The reference is cleared before the object is given back, so a second call finds null and
    // does nothing.
    SceneObject* object = std::exchange(instance, nullptr).Get();
    if (object && !object->IsDoomed()) ObjectManager::DestroyManagedObject(object);
}

void EffectObjects::CastModifier(const Effect& effect, const EffectModel* modifier, SceneObject& instance,
                                 std::string_view noun) {
    if (!modifier) return;
    const EffectContext& parent = effect.Context();
    // Checked before a context is taken from the pool, so nothing needs undoing.
    if (!parent.Source) {
        return QZ::Debug::LogWarning(
            "Context source is null on this {0} after creating a new context! {1} gets no modifier", noun,
            instance.GetName());
    }
    const ContextHandle context = EffectContext::Create();
    context->Initialize(parent.Source.Get(), &instance, parent.Ability.Get());
    // Must follow Initialize, which marks the chain as one of an ability. Linking restores the
    // type of the parent, and for an auto-attack its Combat. The origin and Muted are not passed
    // on.
    context->LinkContextValues(parent);
    modifier->CreateAndCast(effect.Owner(), &instance, *context);
}

}  // namespace game
