#pragma once

#include "engine/assets/Asset.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class AssetSource;

/// A tree of objects to make copies of, from a ".template.json" file (docs/screens.md has the format) or made by code.
/// References to a scene object or component can point into it; Clone makes the copies.
class ObjectTemplate : public Asset {
    DESCRIBE(ObjectTemplate, Asset)
public:
    ObjectTemplate() = default;
    /// Takes over a tree made with SceneObject::CreateTemplate.
    explicit ObjectTemplate(SceneObject& root) : root(&root) {}
    ~ObjectTemplate() override { delete root.Get(); }

    SceneObject& GetRoot() const { return *root; }
    std::vector<Object*> Together() override;
    /// True if a template can give an object of the class: itself, its root or one of the root's components.
    static bool MayHold(const Class& type) { return StaticClass().Is(type) || !type.Is(Asset::StaticClass()); }
    /// The kind of asset that gives objects of the class: a template for scene objects and components, else itself.
    static const Class& KindFor(const Class& type) { return type.Is(Asset::StaticClass()) ? type : StaticClass(); }

    /// The template of a view that has no file, scaffolded from the component of its name. Null when there is none.
    static ObjectTemplate* OfView(std::string_view name);

protected:
    void OnLoaded(AssetFile& file) override;
    void SetRoot(SceneObject& tree) { root = &tree; }

private:
    void Build(const std::string& file, const Table& description, AssetSource* source);

    Ref<SceneObject> root;
};

}  // namespace engine
