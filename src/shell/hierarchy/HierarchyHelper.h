#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/placement/SideAnchor.h"
#include "shell/hierarchy/LoadingCondition.h"

namespace game {

/// Where the UI loader places an object: in a container, in a panel of its own, or directly below the UI's root.
ENUM(eUIType, HUD_Static = 0, Dynamic, NewPanel, None, HUD_Dynamic)

/// Templates that are placed in the scene together while their conditions hold.
struct DynamicPrefabData {
    DESCRIBE_RECORD(DynamicPrefabData)
    /// A description for developers; code doesn't use it.
    std::string nickname;
    std::vector<std::string> prefabs;

    // Where the copies are placed: UI by type and side, sounds below an object.
    eUIType uiType = eUIType::None;
    ScreenSide side = ScreenSide::Center;
    Ref<SceneObject> parentPosition;

    /// The templates are wanted while all conditions of at least one list hold. Without any list they always are.
    std::vector<std::vector<LoadingCondition>> conditionSets;

    /// One instance for each template; empty while they aren't wanted.
    std::vector<Ref<SceneObject>> instances;

    bool IsWanted() const;
    /// True if at least one instance still exists. A level's end may have destroyed them all.
    bool IsPlaced() const;
};

/// Base of the loaders that keep sets of templates in the scene. Sets are only placed and removed by Reload().
class HierarchyHelper : public Component {
    DESCRIBE(HierarchyHelper, Component)
public:
    Delegate<void()> onHelperReloaded;

    void Reload();
    /// The UI first, then the sounds.
    static void ReloadAllHierarchyHelpers();

    /// Places a copy of the template below the parent. Logs a warning and returns null if there is no such template.
    SceneObject* LoadAndPlace(const std::string& path, SceneObject* parent);
    virtual SceneObject* LoadAndPlace(const SceneObject& prefab, SceneObject* parent);
    /// Moves an object below the parent without changing its local position.
    void Place(SceneObject& instance, SceneObject* parent);

protected:
    virtual std::vector<DynamicPrefabData*> GetAllPrefabData() = 0;
    virtual SceneObject* ResolvePosition(const DynamicPrefabData& set) = 0;
    virtual void LoadAndPlace(DynamicPrefabData& set);
    virtual void Remove(SceneObject& instance) { Destroy(&instance); }
    virtual void OnAboutToReload() {}
    virtual void OnReload() {}
    virtual void OnLoadAndPlace(SceneObject&) {}

    /// The template at a path, from a bundle or packaged with the program. Null if there is none.
    static const SceneObject* FindTemplate(const std::string& path);
};

/// The names from the top of the scene down to the object: "Root/Child/Leaf".
std::string GetTransformPath(const SceneObject& object, char separator = '/');

}  // namespace game
