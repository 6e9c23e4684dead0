#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/SideAnchor.h"
#include "shell/hierarchy/LoadingCondition.h"

namespace game {

/// Where the UI's loader puts something: into a container, into a panel of its own, or just below the UI's root.
ENUM(eUIType, HUD_Static = 0, Dynamic, NewPanel, None, HUD_Dynamic)

/// Templates that are in the scene together, for as long as the player can use them.
struct DynamicPrefabData {
    DESCRIBE_RECORD(DynamicPrefabData)
    /// For people.
    std::string nickname;
    std::vector<std::string> prefabs;

    // Where they go: what belongs to the UI by type and side, sounds below an object.
    eUIType uiType = eUIType::None;
    ScreenSide side = ScreenSide::Center;
    Ref<SceneObject> parentPosition;

    /// They are wanted while all conditions of any of these lists hold, or always.
    std::vector<std::vector<LoadingCondition>> conditionSets;

    /// One for each template, or none at all while they aren't wanted.
    std::vector<Ref<SceneObject>> instances;

    bool IsWanted() const;
    /// Whether anything of it is there; all may have gone with a level or a player.
    bool IsPlaced() const;
};

/// Base of the loaders that keep sets of templates in the scene. Only a reload adds sets and takes them away.
class HierarchyHelper : public Component {
    DESCRIBE(HierarchyHelper, Component)
public:
    Delegate<void()> onHelperReloaded;

    void Reload();
    /// The UI first, then the sounds.
    static void ReloadAllHierarchyHelpers();

    /// Copies the template at a path below the parent. Null, and a warning, when there is none.
    SceneObject* LoadAndPlace(const std::string& path, SceneObject* parent);
    virtual SceneObject* LoadAndPlace(const SceneObject& prefab, SceneObject* parent);
    /// Moves an object below the parent, where it keeps its local place.
    void Place(SceneObject& instance, SceneObject* parent);

protected:
    virtual std::vector<DynamicPrefabData*> GetAllPrefabData() = 0;
    virtual SceneObject* ResolvePosition(const DynamicPrefabData& set) = 0;
    virtual void LoadAndPlace(DynamicPrefabData& set);
    virtual void Remove(SceneObject& instance) { Destroy(&instance); }
    virtual void OnAboutToReload() {}
    virtual void OnReload() {}
    virtual void OnLoadAndPlace(SceneObject&) {}

    /// The template at a path, from a bundle or the program; or null.
    static const SceneObject* FindTemplate(const std::string& path);
};

/// The names from the top of the scene down to the object: "Root/Child/Leaf".
std::string GetTransformPath(const SceneObject& object, char separator = '/');

}  // namespace game
