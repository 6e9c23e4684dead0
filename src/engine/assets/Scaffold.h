#pragma once

#include "engine/base/Class.h"

#include <span>
#include <string>
#include <string_view>

namespace engine {

class Component;
class SceneObject;

/// Completes the description of an object (the format of templates, see docs/screens.md): each member of its component
/// that the description leaves out gets a part. A reference gets a child object with the right component, or the one
/// that stands above it; a sequence of them gets three, a method gets a button.
void Scaffold(const Table& description, std::string label);

/// What scaffolds are made of. The UI toolkit registers it once, before main().
struct ScaffoldParts {
    /// The component that stands for a method, and the event of it that calls the method.
    const Class& (*button)() = nullptr;
    std::string_view clicked;
    /// Writes a label on an object whose component doesn't show one by itself.
    void (*addLabel)(SceneObject& object, std::string_view label) = nullptr;
    /// Places the parts that an object has got, so that all can be read and pressed. What is in them is placed already.
    void (*layOut)(SceneObject& object, std::span<SceneObject* const> parts) = nullptr;
};
const ScaffoldParts& GetScaffoldParts();
/// Returns true, so that a constant can call it before main(): static const bool isReady = SetScaffoldParts({…});
bool SetScaffoldParts(const ScaffoldParts& parts);

/// Lets a class make its own parts, as widgets do. The rule holds for the members of the class and its bases; what
/// derived classes add is scaffolded as usual.
///
///     static const ScaffoldRule labels([](Label& widget, std::string_view label) { widget.SetText(label); });
class ScaffoldRule {
public:
    template <class Function>
    explicit ScaffoldRule(Function function) : ScaffoldRule(function, &Function::operator()) {}

    void Apply(Component& component, std::string_view label) const { apply(component, label); }

    /// The rule of exactly this class, or null.
    static const ScaffoldRule* Of(const Class& type);
    /// The rule of the class or of its nearest base that has one, or null.
    static const ScaffoldRule* Find(const Class& type);

private:
    template <class Function, class T>
    ScaffoldRule(Function, void (Function::*)(T&, std::string_view) const)
        : getClass(&T::StaticClass),
          apply([](Component& component, std::string_view label) { Function()(static_cast<T&>(component), label); }) {
        Register();
    }
    void Register() const;

    const Class& (*getClass)();
    void (*apply)(Component& component, std::string_view label);
};

}  // namespace engine
