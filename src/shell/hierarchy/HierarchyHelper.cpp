/*
 * Keeps the scene in step with the conditions of a loader's template sets. Reload() asks the
 * subclass for its sets, places the wanted ones that have no living instance and removes the
 * instances of the others, between OnAboutToReload() and OnReload(). The overloads that take a
 * path look the template up first, and a copied or moved object is then announced through
 * OnLoadAndPlace(), where a subclass can react to it.
 */
#include "shell/hierarchy/HierarchyHelper.h"

#include "content/assets/Assets.h"
#include "content/assets/Bundles.h"
#include "engine/base/Describe.h"
#include "engine/base/system/Log.h"
#include "shell/hierarchy/AudioHierarchyHelper.h"
#include "shell/hierarchy/UIHierarchyHelper.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(DynamicPrefabData, nickname, prefabs, uiType, side, parentPosition, conditionSets)
DESCRIBE_MEMBERS(HierarchyHelper)

bool DynamicPrefabData::IsWanted() const {
    // With the lists {A, B} and {C}, the set is wanted if A and B both hold, or if C does. An
    // empty list among them counts as holding.
    return conditionSets.empty() || std::ranges::any_of(conditionSets, [](auto& conditions) {
               return std::ranges::all_of(conditions, &LoadingCondition::Holds);
           });
}

bool DynamicPrefabData::IsPlaced() const {
    return std::ranges::any_of(instances, [](const Ref<SceneObject>& instance) { return bool(instance); });
}

void HierarchyHelper::Reload() {
    OnAboutToReload();
    for (DynamicPrefabData* set : GetAllPrefabData()) {
        const bool isWanted = set->IsWanted();
        if (isWanted && !set->IsPlaced()) LoadAndPlace(*set);
        if (isWanted) continue;
        // The set's list is emptied before the first Remove(), and instances that are already gone
        // are skipped.
        for (auto& instance : std::exchange(set->instances, {})) {
            if (instance) Remove(*instance);
        }
    }
    OnReload();
    onHelperReloaded();
}

void HierarchyHelper::ReloadAllHierarchyHelpers() {
    for (HierarchyHelper* helper :
         std::initializer_list<HierarchyHelper*>{UIHierarchyHelper::Instance(), AudioHierarchyHelper::Instance()}) {
        if (helper && helper->IsEnabled()) helper->Reload();
    }
}

const SceneObject* HierarchyHelper::FindTemplate(const std::string& path) {
    if (path.empty() || !QZ::Assets::Exists(path)) return nullptr;
    QZ::Assets::LoadBundleFromResourcePath(path);
    return QZ::Assets::Load<SceneObject>(path);
}

SceneObject* HierarchyHelper::LoadAndPlace(const std::string& path, SceneObject* parent) {
    const SceneObject* prefab = FindTemplate(path);
    if (prefab) return LoadAndPlace(*prefab, parent);
    LogWarning("No such prefab in Resources. " + path);
    return nullptr;
}

SceneObject* HierarchyHelper::LoadAndPlace(const SceneObject& prefab, SceneObject* parent) {
    SceneObject& instance = Clone(prefab, parent);
    OnLoadAndPlace(instance);
    return &instance;
}

void HierarchyHelper::LoadAndPlace(DynamicPrefabData& set) {
    // Index i of the instances belongs to template i, and a template that isn't found leaves its
    // slot null. The position is resolved anew for each template found, so a type that creates its
    // parent creates one per instance.
    set.instances.resize(set.prefabs.size());
    for (size_t i = 0; i < set.prefabs.size(); ++i) {
        if (const SceneObject* prefab = FindTemplate(set.prefabs[i]))
            set.instances[i] = LoadAndPlace(*prefab, ResolvePosition(set));
    }
}

void HierarchyHelper::Place(SceneObject& instance, SceneObject* parent) {
    if (parent) instance.SetParent(parent, false);
    OnLoadAndPlace(instance);
}

std::string GetTransformPath(const SceneObject& object, char separator) {
    const SceneObject* parent = object.GetParent();
    // Recurses to the top first: "Root/Child" is finished before "/Leaf" is added, and the top
    // object gets no separator in front.
    return parent ? GetTransformPath(*parent, separator) + separator + object.GetName() : object.GetName();
}

}  // namespace game
