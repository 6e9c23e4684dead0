#include "engine/assets/Assets.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <unordered_map>
#include <unordered_set>

namespace engine {

namespace {

/// Follows the described references from everything that is in use.
class Reach {
public:
    explicit Reach(const std::vector<Asset*>& assets) {
        for (Asset* asset : assets) {
            if (SceneObject* root = TreeOf(*asset)) templates.emplace(root, asset);
        }
        for (SceneObject* root : World::Get().GetRoots()) AddTree(*root);
        for (Asset* asset : assets) {
            if (!asset->IsGivenUp()) Add(*asset);
        }
    }

    bool Holds(Asset* asset) const { return reached.contains(asset); }

private:
    void Add(Asset& asset) {
        if (!reached.insert(&asset).second) return;
        AddFields(asset);
        if (SceneObject* root = TreeOf(asset)) AddTree(*root);
    }

    static SceneObject* TreeOf(Asset& asset) { return asset.Find<SceneObject>(); }

    void AddTree(SceneObject& root) {
        for (Component* component : root.GetAllBelow<Component>(Search::All)) AddFields(*component);
    }

    void AddFields(Object& object) {
        for (const Field& field : object.GetClass().Fields()) Add(field.type->get(field.address(&object)));
    }

    void Add(const Value& value) {
        if (auto object = value.AsRef<Object>()) {
            if (auto* asset = dynamic_cast<Asset*>(object.Get())) return Add(*asset);
            // A part of a template keeps the whole.
            const SceneObject* root = object->Find<SceneObject>();
            while (root && root->GetParent()) root = root->GetParent();
            auto tree = templates.find(root);
            if (tree != templates.end()) Add(*tree->second);
        } else if (auto* list = value.As<List>()) {
            for (const Value& item : *list) Add(item);
        } else if (auto* table = value.As<Table>()) {
            for (const auto& [name, item] : *table) Add(item);
        }
    }

    std::unordered_map<const SceneObject*, Asset*> templates;
    std::unordered_set<const Asset*> reached;
};

}  // namespace

void UnloadUnusedAssets() {
    const std::vector<Asset*> assets = GetAllAssets();
    // Following all references of a large scene takes as long as a frame.
    if (std::ranges::none_of(assets, &Asset::IsGivenUp)) return;
    const Reach inUse(assets);
    for (Asset* asset : assets) {
        if (!inUse.Holds(asset)) DestroyNow(asset);
    }
}

}  // namespace engine
