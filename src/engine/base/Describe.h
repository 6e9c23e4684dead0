#pragma once

// For source files only: what DESCRIBE_MEMBERS needs.

#include "engine/base/Class.h"
#include "engine/base/Convert.h"
#include "engine/base/Delegate.h"
#include "engine/base/Macros.h"
#include "engine/base/Object.h"

#include <map>
#include <utility>

namespace engine {

template <class T>
const FieldType& TypeOf();

/// A handler that a template bound: it calls a method by name, and a clone gets its own.
template <class R, class... A>
class BoundMethod : public DelegateTarget<R, A...> {
public:
    BoundMethod(Object* object, const Method& method, std::vector<Value> arguments)
        : object(object), method(method), arguments(std::move(arguments)) {}

    R Call(A... event) const override {
        if (!object) return R();
        std::vector<Value> passed = arguments;
        if (passed.empty()) passed = {Convert<std::decay_t<A>>::ToValue(event)...};
        Value result = method.call(object.Get(), passed);
        if constexpr (!std::is_void_v<R>) {
            R converted{};
            Convert<R>::FromValue(result, converted);
            return converted;
        }
    }
    bool Lives() const override { return bool(object); }
    bool Equals(const AnyTarget& other) const override {
        auto* same = dynamic_cast<const BoundMethod*>(&other);
        return same && same->object == object && same->method.call == method.call && same->arguments == arguments;
    }
    std::shared_ptr<const AnyTarget> ForCopy(const CopyMap& copies) const override {
        return object ? std::make_shared<const BoundMethod>(copies.Find(object.Get()), method, arguments) : nullptr;
    }

private:
    Ref<Object> object;
    Method method;
    std::vector<Value> arguments;
};

/// How a field of type T is read, set, copied and looked into. The general form is a plain value.
template <class T>
struct FieldTraits {
    static constexpr FieldType Describe() {
        FieldType type{.kind = FieldType::Kind::Plain, .get = Get, .set = Set, .copy = Copy};
        if constexpr (NamedEnum<T>) type.names = [] { return &NamesOf(T()); };
        return type;
    }
    static Value Get(const void* field) { return Convert<T>::ToValue(*static_cast<const T*>(field)); }
    static bool Set(void* field, const Value& value) { return Convert<T>::FromValue(value, *static_cast<T*>(field)); }
    static void Copy(void* to, const void* from, const CopyMap&) {
        *static_cast<T*>(to) = *static_cast<const T*>(from);
    }
};

/// A copy of the value whose references into a cloned tree turn to the copy; lists and tables are copied as well.
Value CopyValue(const Value& value, const CopyMap& copies);

template <>
struct FieldTraits<Value> {
    static constexpr FieldType Describe() {
        return {.kind = FieldType::Kind::Plain,
                .get = [](const void* field) { return *static_cast<const Value*>(field); },
                .set = [](void* field, const Value& value) { return *static_cast<Value*>(field) = value, true; },
                .copy =
                    [](void* to, const void* from, const CopyMap& copies) {
                        *static_cast<Value*>(to) = CopyValue(*static_cast<const Value*>(from), copies);
                    }};
    }
};

template <class T>
struct FieldTraits<Ref<T>> {
    static constexpr FieldType Describe() {
        FieldType type{.kind = FieldType::Kind::Reference, .get = Get, .set = Set, .copy = Copy};
        if constexpr (requires { T::StaticClass(); }) type.target = [] { return &T::StaticClass(); };
        return type;
    }
    static Value Get(const void* field) { return Convert<Ref<T>>::ToValue(*static_cast<const Ref<T>*>(field)); }
    static bool Set(void* field, const Value& value) {
        return Convert<Ref<T>>::FromValue(value, *static_cast<Ref<T>*>(field));
    }
    static void Copy(void* to, const void* from, const CopyMap& copies) {
        auto& original = *static_cast<const Ref<T>*>(from);
        *static_cast<Ref<T>*>(to) =
            original ? Ref<T>(dynamic_cast<T*>(copies.Find(dynamic_cast<Object*>(original.Get())))) : nullptr;
    }
};

template <class T>
struct FieldTraits<std::vector<T>> {
    static constexpr FieldType Describe() {
        return {.kind = FieldType::Kind::Sequence,
                .get = Get,
                .set = Set,
                .copy = Copy,
                .item = [] { return &TypeOf<T>(); },
                .itemAt = ItemAt};
    }
    static Value Get(const void* field) {
        List list;
        for (auto& item : *static_cast<const std::vector<T>*>(field)) list.Add(TypeOf<T>().get(&item));
        return list;
    }
    static bool Set(void* field, const Value& value) {
        auto* list = value.As<List>();
        if (!list) return false;
        std::vector<T> items(list->Size());
        for (size_t i = 0; i < items.size(); ++i) {
            if (!TypeOf<T>().set(&items[i], (*list)[i])) return false;
        }
        *static_cast<std::vector<T>*>(field) = std::move(items);
        return true;
    }
    static void Copy(void* to, const void* from, const CopyMap& copies) {
        auto& items = *static_cast<const std::vector<T>*>(from);
        auto& result = *static_cast<std::vector<T>*>(to);
        result = std::vector<T>(items.size());
        for (size_t i = 0; i < items.size(); ++i) TypeOf<T>().copy(&result[i], &items[i], copies);
    }
    static void* ItemAt(void* field, size_t index) {
        auto& items = *static_cast<std::vector<T>*>(field);
        if (index >= items.size()) items.resize(index + 1);
        return &items[index];
    }
};

/// A struct with DESCRIBE_RECORD: a table of its fields.
template <class T>
    requires(!std::derived_from<T, Object> && requires { T::StaticClass(); })
struct FieldTraits<T> {
    static constexpr FieldType Describe() {
        return {.kind = FieldType::Kind::Record, .get = Get, .set = Set, .copy = Copy, .target = [] {
                    return &T::StaticClass();
                }};
    }
    static Value Get(const void* record) {
        Table table;
        for (const Field& field : T::StaticClass().fields)
            table.Set(field.name, field.type->get(field.address(Self(record))));
        return table;
    }
    static bool Set(void* record, const Value& value) {
        auto* table = value.As<Table>();
        if (!table) return false;
        for (const auto& [name, item] : *table) {
            const Field* field = T::StaticClass().FindField(name);
            if (!field || !field->type->set(field->address(record), item)) return false;
        }
        return true;
    }
    static void Copy(void* to, const void* from, const CopyMap& copies) {
        *static_cast<T*>(to) = *static_cast<const T*>(from);
        for (const Field& field : T::StaticClass().fields)
            field.type->copy(field.address(to), field.address(Self(from)), copies);
    }
    static void* Self(const void* record) { return const_cast<void*>(record); }
};

/// A callback field: a Delegate or the Handlers of a control.
template <class Callback, class R, class... A>
struct CallbackTraits {
    static constexpr FieldType Describe() {
        return {.kind = FieldType::Kind::Handlers,
                .get = [](const void*) { return Value(); },
                .set = [](void*, const Value&) { return false; },
                .copy =
                    [](void* to, const void* from, const CopyMap& copies) {
                        *static_cast<Callback*>(to) = static_cast<const Callback*>(from)->ForCopy(copies);
                    },
                .bind = Bind};
    }
    static void Bind(void* field, Object* target, const Method& method, std::vector<Value> arguments) {
        static_cast<Callback*>(field)->Add(
            Delegate<R(A...)>(std::make_shared<const BoundMethod<R, A...>>(target, method, std::move(arguments))));
    }
};
template <class R, class... A>
struct FieldTraits<Delegate<R(A...)>> : CallbackTraits<Delegate<R(A...)>, R, A...> {};
template <>
struct FieldTraits<Handlers> : CallbackTraits<Handlers, void> {};

template <class T>
const FieldType& TypeOf() {
    static const FieldType type = FieldTraits<T>::Describe();
    return type;
}

/// Members are described with the pointer to an object as Object*, to a record as itself.
template <class T>
T* SelfOf(void* self) {
    if constexpr (std::derived_from<T, Object>) {
        return static_cast<T*>(static_cast<Object*>(self));
    } else {
        return static_cast<T*>(self);
    }
}

template <auto member, class T, class F>
    requires(!std::is_function_v<F>)
void DescribeMember(Class& description, std::string_view name, F T::*) {
    description.fields.push_back({name, &TypeOf<F>(), [](void* self) -> void* { return &(SelfOf<T>(self)->*member); }});
}

template <auto method, class R, class... A, class T, size_t... i>
Value CallWithValues(T* self, std::span<const Value> arguments, std::index_sequence<i...>) {
    std::tuple<std::decay_t<A>...> converted;
    ((i < arguments.size() ? void(Convert<std::decay_t<A>>::FromValue(arguments[i], std::get<i>(converted))) : void()),
     ...);
    if constexpr (std::is_void_v<R>) {
        (self->*method)(std::get<i>(converted)...);
        return {};
    } else if constexpr (requires { self->StartTask((self->*method)(std::get<i>(converted)...)); }) {
        self->StartTask((self->*method)(std::get<i>(converted)...));
        return {};
    } else {
        return Convert<std::decay_t<R>>::ToValue((self->*method)(std::get<i>(converted)...));
    }
}

template <auto method, class T, class R, class... A>
void DescribeMember(Class& description, std::string_view name, R (T::*)(A...)) {
    description.methods.push_back({name, sizeof...(A), [](void* self, std::span<const Value> arguments) {
                                       return CallWithValues<method, R, A...>(SelfOf<T>(self), arguments,
                                                                              std::index_sequence_for<A...>());
                                   }});
}

template <auto method, class T, class R, class... A>
void DescribeMember(Class& description, std::string_view name, R (T::*)(A...) const) {
    description.methods.push_back({name, sizeof...(A), [](void* self, std::span<const Value> arguments) {
                                       return CallWithValues<method, R, A...>(SelfOf<T>(self), arguments,
                                                                              std::index_sequence_for<A...>());
                                   }});
}

/// The start of a description: everything that needs no member names.
template <class T>
Class DescribeClass(std::string_view name) {
    Class description{.name = name};
    if constexpr (requires { typename T::Super; }) description.base = &T::Super::StaticClass();
    if constexpr (std::derived_from<T, Object> && std::is_default_constructible_v<T>) {
        description.create = []() -> Object* { return new T(); };
    }
    if constexpr (requires { T::template FrameHooks<T>(); }) description.hooks = T::template FrameHooks<T>();
    return description;
}

/// Marks the methods named in a text like "Move, Die" as callable from outside this program.
void AllowPeerMethods(Class& description, std::string_view names);

/// The end of a description, when all members are named.
template <class T>
Class FinishClass(Class description) {
    if constexpr (requires { T::kPeerMethods; }) AllowPeerMethods(description, T::kPeerMethods);
    if constexpr (requires { T::kSerialized; }) description.serialized = T::kSerialized;
    return description;
}

}  // namespace engine

/// Names the members that templates set, that clones copy and that can be called by name; see DESCRIBE.
#define DESCRIBE_MEMBERS(Type, ...)                                          \
    const engine::Class& Type::StaticClass() {                               \
        static const engine::Class description = [] {                        \
            engine::Class type = engine::DescribeClass<Type>(#Type);         \
            ENGINE_FOR_EACH(ENGINE_DESCRIBE_MEMBER, __VA_ARGS__)             \
            return engine::FinishClass<Type>(std::move(type));               \
        }();                                                                 \
        return description;                                                  \
    }                                                                        \
    [[maybe_unused]] static const bool ENGINE_JOIN(isRegistered, __LINE__) = \
        engine::Class::Register(#Type, Type::StaticClass);
#define ENGINE_DESCRIBE_MEMBER(member) engine::DescribeMember<&Self::member>(type, #member, &Self::member);
#define ENGINE_JOIN(a, b) ENGINE_JOIN2(a, b)
#define ENGINE_JOIN2(a, b) a##b
