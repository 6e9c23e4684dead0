/*
 * Finds described classes by name and reaches the fields and methods of objects through them. The
 * registry maps names to functions that return the descriptions, and each description points to
 * its base, so lookups climb from the derived class upwards. SetField(), GetField() and
 * CallMethod() start from the object's own class.
 */
#include "engine/base/Class.h"

#include "engine/base/Object.h"

#include <algorithm>
#include <map>
#include <stdexcept>

namespace engine {

namespace {

// Filled before main() by the sources of the described classes; it never changes after that.
using ClassesByName = std::multimap<std::string_view, const Class& (*)()>;
ClassesByName& Registry() {
    // Created on first use, since sources register in no fixed order before main(). It is never
    // deleted, so code that runs at exit can still use it.
    static auto* registry = new ClassesByName;
    return *registry;
}

template <class Member>
const Member* FindMember(const std::vector<Member>& members, std::string_view name) {
    auto member = std::ranges::find(members, name, &Member::name);
    return member == members.end() ? nullptr : &*member;
}

template <class Member>
std::vector<Member> WithBases(const Class& type, std::vector<Member> Class::* members) {
    // Members of the bases come first. A name that a derived class repeats appears twice here,
    // whereas FindField() and FindMethod() return the derived one.
    std::vector<Member> all = type.base ? WithBases(*type.base, members) : std::vector<Member>();
    all.insert(all.end(), (type.*members).begin(), (type.*members).end());
    return all;
}

}  // namespace

bool Class::Is(const Class& other) const {
    for (const Class* type = this; type; type = type->base) {
        // Compares addresses, so a class must have a single description.
        if (type == &other) return true;
    }
    return false;
}

const Field* Class::FindField(std::string_view name) const {
    const Field* field = FindMember(fields, name);
    return field || !base ? field : base->FindField(name);
}

const Method* Class::FindMethod(std::string_view name) const {
    const Method* method = FindMember(methods, name);
    return method || !base ? method : base->FindMethod(name);
}

std::vector<Field> Class::Fields() const {
    return WithBases(*this, &Class::fields);
}
std::vector<Method> Class::Methods() const {
    return WithBases(*this, &Class::methods);
}

const Class* Class::Find(std::string_view name) {
    const auto [found, end] = Registry().equal_range(name);
    if (found == end) return nullptr;
    // Register() accepts duplicates, so a clash shows only when the name is looked up.
    if (std::next(found) != end) throw std::logic_error("two classes are called " + std::string(name));
    return &found->second();
}

std::vector<const Class*> Class::DerivedFrom(const Class& base) {
    std::vector<const Class*> classes;
    for (auto& [name, description] : Registry()) {
        // Is() also holds for the class itself, so a registered base is part of its own result.
        if (description().Is(base)) classes.push_back(&description());
    }
    return classes;
}

bool Class::Register(std::string_view name, const Class& (*description)()) {
    // The map keeps only a view, so the name's characters must live as long as the registry.
    Registry().emplace(name, description);
    return true;
}

const Class& Object::StaticClass() {
    static const Class description{.name = "Object"};
    return description;
}

std::string Object::GetLogName() const {
    return GetName() + " (" + std::string(GetClass().name) + ")";
}

bool SetField(Object& object, std::string_view name, const Value& value) {
    const Field* field = object.GetClass().FindField(name);
    // False for an unknown field as well as for a value that its type refuses.
    return field && field->type->set(field->address(&object), value);
}

Value GetField(const Object& object, std::string_view name) {
    const Field* field = object.GetClass().FindField(name);
    return field ? field->type->get(field->address(const_cast<Object*>(&object))) : Value();
}

bool CallMethod(Object& object, std::string_view name, std::span<const Value> arguments, Value* result) {
    const Method* method = object.GetClass().FindMethod(name);
    if (!method) return false;
    Value answer = method->call(&object, arguments);
    // The method has run even if the caller passes null and ignores its answer.
    if (result) *result = std::move(answer);
    return true;
}

}  // namespace engine
