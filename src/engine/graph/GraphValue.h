#pragma once

#include "engine/base/Class.h"
#include "engine/base/Convert.h"

#include <memory>
#include <string_view>

namespace engine {

/// A variable of the machine that is making its actions, or a global one; null when there is none of this name.
std::shared_ptr<Value> FindGraphVariable(std::string_view name);

/// An input or output of an action. The graph gives it a constant (3) or binds it to one of the machine's variables
/// ("$damage"), which the action can also write. Objects are GraphValue<SceneObject*>, GraphValue<Value> takes
/// anything.
template <class T>
class GraphValue {
public:
    GraphValue() = default;
    GraphValue(const T& constant) : variable(std::make_shared<Value>(Convert<T>::ToValue(constant))) {}
    explicit GraphValue(std::shared_ptr<Value> variable) : variable(std::move(variable)) {}

    /// The graph has left it out.
    bool IsNone() const { return !variable; }

    /// The present value; 0, "" or null when there is none that fits.
    T Get() const {
        T value{};
        if (variable) Convert<T>::FromValue(*variable, value);
        return value;
    }
    /// Nothing happens when the graph has left it out.
    void Set(const T& value) {
        if (variable) *variable = Convert<T>::ToValue(value);
    }

private:
    std::shared_ptr<Value> variable;
};

template <class T>
struct Convert<GraphValue<T>> {
    static Value ToValue(const GraphValue<T>& input) { return Convert<T>::ToValue(input.Get()); }
    static bool FromValue(const Value& data, GraphValue<T>& input) {
        if (data.IsNone()) {
            input = {};
            return true;
        }
        auto* text = data.As<std::string>();
        if (text && text->starts_with('$')) {
            input = GraphValue<T>(FindGraphVariable(text->substr(1)));
            return !input.IsNone();
        }
        T constant{};
        if (!Convert<T>::FromValue(data, constant)) return false;
        input = constant;
        return true;
    }
};

template <class T>
struct FieldTraits;

/// Constant objects are named by their path.
template <class T>
struct FieldTraits<GraphValue<T*>> {
    using Input = GraphValue<T*>;
    static constexpr FieldType Describe() {
        return {.kind = FieldType::Kind::Reference,
                .get = [](const void* field) { return Convert<Input>::ToValue(*static_cast<const Input*>(field)); },
                .set = [](void* field,
                          const Value& value) { return Convert<Input>::FromValue(value, *static_cast<Input*>(field)); },
                .copy = [](void* to, const void* from,
                           const CopyMap&) { *static_cast<Input*>(to) = *static_cast<const Input*>(from); },
                .target = [] { return &T::StaticClass(); }};
    }
};

}  // namespace engine
