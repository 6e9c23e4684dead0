/*
 * Destroys the given-up assets that nothing in use refers to. Reach first marks what is in use: it
 * starts from the trees of the world and from the assets that aren't given up, and follows
 * described fields through records, lists, tables and further assets. UnloadUnusedAssets then
 * destroys what was not marked. A pointer that no described field holds doesn't keep a given-up
 * asset.
 */
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Colour.h"
#include "engine/base/maths/Maths.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <unordered_map>
#include <unordered_set>

namespace engine {

namespace {

/// Most fields are texts and numbers. Copying them all takes longer than the rest of the search.
bool MayRefer(const FieldType& type) {
    static const std::unordered_set<const FieldType*> plain{&TypeOf<std::string>(), &TypeOf<bool>(),  &TypeOf<int>(),
                                                            &TypeOf<int64_t>(),     &TypeOf<float>(), &TypeOf<double>(),
                                                            &TypeOf<Vec2>(),        &TypeOf<Vec3>(),  &TypeOf<Vec4>(),
                                                            &TypeOf<Quat>(),        &TypeOf<Colour>()};
    return !type.names && !plain.contains(&type);
}

/// Follows the described references from everything that is in use.
class Reach {
public:
    explicit Reach(const std::vector<Asset*>& assets) {
        // This map must be complete before anything is followed, since a reference to a part of a
        // template finds its asset through the topmost object.
        for (Asset* asset : assets) {
            if (SceneObject* root = TreeOf(*asset)) templates.emplace(root, asset);
        }
        for (SceneObject* root : World::Get().GetRoots()) AddTree(*root);
        for (Asset* asset : assets) {
            // A given-up asset is no starting point, but it stays if something in use leads to it.
            if (!asset->IsGivenUp()) Add(*asset);
        }
    }

    bool Holds(Asset* asset) const { return reached.contains(asset); }

private:
    void Add(Asset& asset) {
        // Marking comes before following, so two assets that refer to each other don't recurse
        // forever.
        if (!reached.insert(&asset).second) return;
        AddFields(asset);
        if (SceneObject* root = TreeOf(asset)) AddTree(*root);
    }

    static SceneObject* TreeOf(Asset& asset) { return asset.Find<SceneObject>(); }

    void AddTree(SceneObject& root) {
        for (Component* component : root.GetAllBelow<Component>(Search::All)) AddFields(*component);
    }

    void AddFields(Object& object) { AddFields(&object, object.GetClass()); }

    void AddFields(void* self, const Class& type) {
        for (const Field& field : GetReferringFields(type)) {
            void* const at = field.address(self);
            // A record lies inside its owner, so it is walked in place with the fields of its own
            // class.
            if (field.type->kind == FieldType::Kind::Record) AddFields(at, *field.type->target());
            else Add(field.type->get(at));
        }
    }

    const std::vector<Field>& GetReferringFields(const Class& type) {
        // The list is filtered once for each class. Callers may keep the reference while nested
        // records add more classes, because an unordered_map doesn't move its elements when it
        // grows.
        const auto [known, isNew] = fields.try_emplace(&type);
        if (isNew) {
            known->second = type.Fields();
            std::erase_if(known->second, [](const Field& field) { return !MayRefer(*field.type); });
        }
        return known->second;
    }

    void Add(const Value& value) {
        if (auto object = value.AsRef<Object>()) {
            if (auto* asset = dynamic_cast<Asset*>(object.Get())) return Add(*asset);
            // A part of a template keeps the whole.
            const SceneObject* root = object->Find<SceneObject>();
            while (root && root->GetParent()) root = root->GetParent();
            // Objects whose root belongs to no template asset, such as those in the scene, end the
            // search here.
            auto tree = templates.find(root);
            if (tree != templates.end()) Add(*tree->second);
        } else if (auto* list = value.As<List>()) {
            // A list met before is skipped, which also ends the search in one that contains
            // itself.
            if (!trees.try_emplace(list->GetIdentity(), value).second) return;
            for (const Value& item : *list) Add(item);
        } else if (auto* table = value.As<Table>()) {
            if (!trees.try_emplace(table->GetIdentity(), value).second) return;
            for (const auto& [name, item] : *table) Add(item);
        }
    }

    std::unordered_map<const SceneObject*, Asset*> templates;
    std::unordered_map<const Class*, std::vector<Field>> fields;
    std::unordered_set<const Asset*> reached;
    /// Kept alive, so that no other list can get the address of a visited one.
    std::unordered_map<const void*, Value> trees;
};

}  // namespace

void UnloadUnusedAssets() {
    const std::vector<Asset*> assets = GetAllAssets();
    // Following the references of a large scene takes a noticeable part of the frame.
    if (std::ranges::none_of(assets, &Asset::IsGivenUp)) return;
    // Marking is finished before the first asset is destroyed, so it never follows a reference
    // into a destroyed one.
    const Reach inUse(assets);
    for (Asset* asset : assets) {
        if (!inUse.Holds(asset)) DestroyNow(asset);
    }
}

}  // namespace engine
