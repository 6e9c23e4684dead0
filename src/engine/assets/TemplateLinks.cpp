/*
 * Turns the paths gathered while a file was read into objects, assets and event handlers. Add and
 * Forget only keep the lists; Resolve does the work, first cloning the copied templates, then
 * setting each link through Find or, for handlers, Bind. Paths within the tree start at the link's
 * owner, or at the root that Resolve has stored. What can't be found is logged through Refuse, and
 * the remaining links are still resolved.
 */
#include "engine/assets/TemplateLinks.h"

#include "engine/assets/ObjectTemplate.h"
#include "engine/assets/Resources.h"
#include "engine/base/system/Log.h"

namespace engine {

void TemplateLinks::Add(Link link) {
    linkedMembers.insert(link.member);
    links.push_back(std::move(link));
}

void TemplateLinks::Forget(const void* member) {
    // The set answers for members without links, so the list is searched only when there is
    // something to drop.
    if (linkedMembers.erase(member) == 0) return;
    std::erase_if(links, [&](const Link& link) { return link.member == member; });
}

void TemplateLinks::Resolve(SceneObject* tree) {
    root = tree;
    // Copies come before links, since a link's path may lead into an object that is only cloned
    // here.
    for (const Copy& copy : copies) Make(copy);
    for (const Link& link : links) {
        if (link.type->kind == FieldType::Kind::Handlers) Bind(link, link.data);
        else Find(link);
    }
}

void TemplateLinks::Make(const Copy& copy) const {
    auto* original = static_cast<SceneObject*>(FindAsset(copy.original, SceneObject::StaticClass()));
    if (!original) return Refuse(copy.place, "there is no template \"" + copy.original + "\"");
    SceneObject& object = Clone(*original, copy.parent);
    object.SetName(copy.name);
    object.SetSiblingIndex(copy.siblingIndex);
}

void TemplateLinks::Find(const Link& link) const {
    const std::string path = link.data.ToText();
    if (path == "@above" && link.owner) {
        // The search goes upwards from the parent and takes the first object that the field
        // accepts. The owner itself is tried last.
        for (SceneObject* object = link.owner->GetParent(); object; object = object->GetParent()) {
            if (link.type->set(link.field, object)) return;
        }
        if (!link.type->set(link.field, link.owner)) Refuse(link.place, "there is none above");
        return;
    }
    // An interface has no class of its own; objects that implement it come from templates.
    const Class& wanted = link.type->target ? *link.type->target() : ObjectTemplate::StaticClass();
    // A field for an asset never looks in the tree, even if an object there has that path. The
    // others try the tree first and then the assets.
    const bool isAsset = link.type->target && wanted.Is(Asset::StaticClass());
    Object* found = isAsset ? nullptr : FindObject(link.owner, path);
    if (!found) found = FindAsset(path, wanted);
    if (!found) Refuse(link.place, "nothing is at \"" + path + "\"");
    else if (!link.type->set(link.field, found))
        Refuse(link.place, found->GetLogName() + " is no " + std::string(wanted.name));
}

void TemplateLinks::Bind(const Link& link, const Value& handler) const {
    if (auto* several = handler.As<List>()) {
        for (const Value& one : *several) Bind(link, one);
        return;
    }
    const Table details = handler.As<Table>() ? *handler.As<Table>() : Table{{"method", handler}};
    const std::string name = details["method"].ToText();
    const std::string path = details["target"].ToText();
    SceneObject* target = FindObject(link.owner, path);
    if (!target) return Refuse(link.place, "there is no object \"" + path + "\"");
    std::vector<Value> arguments;
    if (auto* written = details["arguments"].As<List>()) arguments = written->Items();
    for (Value& argument : arguments) {
        auto* reference = argument.As<Table>();
        if (!reference || (*reference)["@object"].IsNone()) continue;
        const std::string objectPath = (*reference)["@object"].ToText();
        SceneObject* object = FindObject(link.owner, objectPath);
        if (!object) return Refuse(link.place, "there is no object \"" + objectPath + "\"");
        argument = Ref<Object>(object);
    }
    // Without a path it is the nearest object above that has the method.
    for (SceneObject* object = target; object; object = path.empty() ? object->GetParent() : nullptr) {
        // The first part that has the method gets the handler, so a nearer object hides those
        // above it. With a path, the loop ends after the target.
        for (Object* part : object->Together()) {
            const Method* method = part->GetClass().FindMethod(name);
            if (!method) continue;
            return link.type->bind(link.field, part, *method, std::move(arguments));
        }
    }
    Refuse(link.place, "there is no method \"" + name + "\" " + (path.empty() ? "here or above" : "on it"));
}

SceneObject* TemplateLinks::FindObject(SceneObject* from, std::string_view path) const {
    if (path.starts_with('/')) {
        from = root;
        path.remove_prefix(1);
    }
    // For example, "../../icon" climbs to the parent, then to the parent's parent, and leaves
    // "icon" for FindPath. Climbing past the top gives null.
    while (from && path.starts_with("..")) {
        from = from->GetParent();
        path.remove_prefix(path.starts_with("../") ? 3 : 2);
    }
    return !from || path.empty() || path == "." ? from : from->FindPath(path);
}

Object* TemplateLinks::FindAsset(const std::string& path, const Class& type) const {
    // The qualifier is needed, because the member of the same name hides the free function.
    Object* found = engine::FindAsset(path, type, source);
    return found ? found : LoadAsset(path, type);
}

void TemplateLinks::Refuse(const std::string& place, const std::string& reason) const {
    LogError(file + ": " + (place.empty() ? "" : place + ": ") + reason);
}

}  // namespace engine
