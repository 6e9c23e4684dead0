/*
 * Builds templates, either from ".template.json" files or, for views without one, from the
 * component class of that name. Both ways end in Build, which makes the tree that root refers to.
 * File templates are created empty by the reader and built in OnLoaded.
 */
#include "engine/assets/ObjectTemplate.h"

#include "engine/assets/AssetReader.h"
#include "engine/assets/DataFile.h"
#include "engine/assets/Resources.h"
#include "engine/assets/Scaffold.h"
#include "engine/assets/TemplateBuilder.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"

#include <map>

namespace engine {

DESCRIBE_MEMBERS(ObjectTemplate)

static const AssetReader templates({".template.json"}, [](AssetFile& file) -> std::unique_ptr<ObjectTemplate> {
    const auto description = ParseDataFile(file.path, file.bytes);
    if (!description) return nullptr;
    file.data = *description;
    return std::make_unique<ObjectTemplate>();
});

void ObjectTemplate::OnLoaded(AssetFile& file) {
    Build(file.path, file.data, &file.source);
}

void ObjectTemplate::Build(const std::string& file, const Table& description, AssetSource* source) {
    // Has to come before BuildTree, which works from the same description.
    Scaffold(description, GetName());
    TemplateBuilder builder(file, source);
    root = &builder.BuildTree(description, GetName());
    builder.Finish();
}

// Names the tree's parts along with the template, so that a reference to one of them counts as use
// of the template.
std::vector<Object*> ObjectTemplate::Together() {
    std::vector<Object*> all{this};
    if (root) {
        for (Object* part : root->Together()) all.push_back(part);
    }
    return all;
}

ObjectTemplate* ObjectTemplate::OfView(std::string_view name) {
    static Global<std::map<std::string, Ref<ObjectTemplate>, std::less<>>> templates;
    const std::string view(name);
    // A first request enters null, which stays if no class fits; the next request then tries
    // again.
    Ref<ObjectTemplate>& known = (*templates)[view];
    if (known) {
        known->Keep();
        return known.Get();
    }
    const Class* type = Class::Find(view);
    if (!type || !type->create || !type->Is(Component::StaticClass())) return nullptr;
    // Entered before Build, so that a view that asks for itself while being built finds this
    // template instead of starting over. The reference known stays valid if Build adds other
    // views, since map entries don't move.
    known = &NewAsset<ObjectTemplate>(view);
    known->Build("scaffold of " + view, {{"@class", type->name}}, nullptr);
    return known.Get();
}

}  // namespace engine
