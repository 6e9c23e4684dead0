#pragma once

#include "engine/scene/SceneObject.h"

#include <string>
#include <string_view>
#include <unordered_set>
#include <vector>

namespace engine {

class AssetSource;

/// Collects the paths in a template or data file, and resolves them after the whole file was read.
class TemplateLinks {
public:
    /// A field whose data is a path, or the handlers of an event.
    struct Link {
        void* field;
        const FieldType* type;
        Value data;
        /// Paths start here; null in data files, which only name assets.
        SceneObject* owner;
        /// The place in the file.
        std::string place;
        /// The member of the described object that the field is or lies in.
        const void* member;
    };

    /// A child that is the copy of another template.
    struct Copy {
        SceneObject* parent;
        int siblingIndex;
        std::string name;
        std::string original;
        std::string place;
    };

    /// Assets are looked up in the source first.
    TemplateLinks(std::string file, AssetSource* source) : file(std::move(file)), source(source) {}

    void Add(Link link);
    void Add(Copy copy) { copies.push_back(std::move(copy)); }
    /// Drops the links into a member that is described once more, since its items may be gone.
    void Forget(const void* member);
    /// The root is null for data files.
    void Resolve(SceneObject* root);

    /// Logs what doesn't fit, and where in the file.
    void Refuse(const std::string& place, const std::string& reason) const;

private:
    void Make(const Copy& copy) const;
    void Find(const Link& link) const;
    void Bind(const Link& link, const Value& handler) const;
    SceneObject* FindObject(SceneObject* from, std::string_view path) const;
    Object* FindAsset(const std::string& path, const Class& type) const;

    std::string file;
    AssetSource* source;
    SceneObject* root = nullptr;
    std::vector<Copy> copies;
    std::vector<Link> links;
    std::unordered_set<const void*> linkedMembers;
};

}  // namespace engine
