#pragma once

#include "engine/assets/TemplateLinks.h"

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

/// Makes what a template or a data file describes; the format is in docs/screens.md. What doesn't fit is logged with
/// its place in the file and left out.
class TemplateBuilder {
public:
    /// References to assets are looked up in the source first.
    TemplateBuilder(std::string file, AssetSource* source) : links(std::move(file), source) {}

    /// Makes an object and all below it, outside the scene.
    SceneObject& BuildTree(const Table& description, std::string name);
    /// Sets the fields of an object that is no part of a tree, such as a data asset. With an owner, paths start there.
    void Fill(Object& object, const Table& description, SceneObject* owner = nullptr);
    /// Looks up everything that is named by a path, and lays the objects out. This is a step of its own so that
    /// templates and data can refer to each other.
    void Finish();

private:
    /// Where parts go: the object of a component, or one for a record or list inside it, made with its first part.
    struct Group {
        SceneObject* object;
        bool isScaffolded;
        Group* outer = nullptr;
        std::string name = "";
        /// How many children it has besides the parts.
        size_t firstPart = 0;
    };

    /// Where the builder stands: in the file ("tabs/0/icon") and in the tree.
    struct Spot {
        std::string path = "";
        std::string name = "";
        /// Null for data assets, which have no parts.
        Group* group = nullptr;
        /// The member of the described object that is being set.
        const void* member = nullptr;

        Spot Inside(std::string_view part) const;
    };

    /// A new object with the component that the description names, or else the wanted one. Gives the component, or the
    /// object when it has none.
    Object& Make(const Table& description, const Class* wanted, const Spot& spot);
    Object& SetUp(SceneObject& object, const Table& description, const Class* wanted, const std::string& path);
    const Class* FindComponentClass(const Value& name, const Class* wanted, const std::string& path) const;
    Component& AddComponent(SceneObject& object, const Class& type, const Value& label);
    void LayOutLater(const Group& group);
    void Describe(SceneObject& object, Component* component, const Table& description, const std::string& path);
    void SetLayer(SceneObject& object, const Value& data, const std::string& path);
    void AddComponents(SceneObject& object, const Value& descriptions, const Spot& spot);
    void AddChildren(const Value& descriptions, const Spot& spot);
    SceneObject& ObjectOf(Group& group);

    void SetMembers(Object& object, const Table& description, const Spot& spot);
    void SetMember(Object& object, std::string_view name, const Value& data, const Spot& spot);
    void SetField(void* field, const FieldType& type, const Value& data, const Spot& spot);
    void SetPlain(void* field, const FieldType& type, const Value& data, const Spot& spot);
    void SetReference(void* field, const FieldType& type, const Value& data, const Spot& spot);
    /// A part of another class than a component's rule has chosen.
    Object& MakeInPlaceOf(SceneObject& part, const Table& description, const Class& wanted, const Spot& spot);
    void SetRecord(void* field, const FieldType& type, const Value& data, const Spot& spot);
    void SetSequence(void* field, const FieldType& type, const Value& data, const Spot& spot);
    void AddButton(Object& component, const Method& method, const Value& data, const Spot& spot);

    /// Postpones setting a field until Finish().
    void Link(void* field, const FieldType& type, const Value& data, const Spot& spot);

    /// The table, or an empty one after an error line.
    Table TableOf(const Value& data, const std::string& path) const;
    void Expect(const std::string& what, const Value& given, const std::string& path) const;

    TemplateLinks links;
    SceneObject* root = nullptr;
    /// Objects with scaffolded parts, and how many children they had before those. What lies deeper comes first.
    std::vector<std::pair<SceneObject*, size_t>> pages;
    std::vector<std::pair<SceneObject*, Vec3>> placed;
};

}  // namespace engine
