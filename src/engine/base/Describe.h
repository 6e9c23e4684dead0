#pragma once

// For source files only: what DESCRIBE_MEMBERS needs.

#include "engine/base/Class.h"
#include "engine/base/Convert.h"
#include "engine/base/CopyMap.h"
#include "engine/base/Delegate.h"
#include "engine/base/Macros.h"
#include "engine/base/Object.h"

#include <tuple>
#include <utility>

namespace engine {

template <class T>
const FieldType& TypeOf();

/// A call that a template bound to an event. Without arguments of its own it passes on the event's.
struct BoundCall {
    Ref<Object> object;
    Method method;
    std::vector<Value> arguments;

    Value Run(std::span<const Value> event) const;
    BoundCall ForCopy(const CopyMap& copies) const;
    friend bool operator==(const BoundCall& a, const BoundCall& b);
};

template <class R, class... A>
class BoundMethod : public DelegateTarget<R, A...> {
public:
    explicit BoundMethod(BoundCall call) : call(std::move(call)) {}

    R Call(A... event) const override {
        const Value values[] = {Convert<std::decay_t<A>>::ToValue(event)..., nullptr};
        Value result = call.Run({values, sizeof...(A)});
        if constexpr (!std::is_void_v<R>) {
            R converted{};
            Convert<R>::FromValue(result, converted);
            return converted;
        }
    }
    bool Lives() const override { return bool(call.object); }
    bool Equals(const AnyTarget& other) const override {
        auto* same = dynamic_cast<const BoundMethod*>(&other);
        return same && same->call == call;
    }
    std::shared_ptr<const AnyTarget> ForCopy(const CopyMap& copies) const override {
        return std::make_shared<const BoundMethod>(call.ForCopy(copies));
    }

private:
    BoundCall call;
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

template <class T>
    requires std::same_as<T, Value> || std::same_as<T, List> || std::same_as<T, Table>
struct FieldTraits<T> {
    static constexpr FieldType Describe() {
        return {.kind = FieldType::Kind::Plain, .get = Get, .set = Set, .copy = Copy};
    }
    static Value Get(const void* field) { return *static_cast<const T*>(field); }
    static bool Set(void* field, const Value& value) { return Convert<T>::FromValue(value, *static_cast<T*>(field)); }
    static void Copy(void* to, const void* from, const CopyMap& copies) {
        Set(to, CopyValue(*static_cast<const T*>(from), copies));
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
        auto* object = dynamic_cast<Object*>(original.Get());
        Object* copy = copies.Find(object);
        *static_cast<Ref<T>*>(to) = copy == object ? original : Ref<T>(dynamic_cast<T*>(copy));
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
        if (auto* same = value.As<std::vector<T>>()) return *static_cast<std::vector<T>*>(field) = *same, true;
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

/// No Sequence, since its items have no address.
template <>
struct FieldTraits<std::vector<bool>> {
    static constexpr FieldType Describe() {
        return {.kind = FieldType::Kind::Plain, .get = Get, .set = Set, .copy = Copy, .item = [] {
                    return &TypeOf<bool>();
                }};
    }
    static Value Get(const void* field) {
        List list;
        for (const bool item : *static_cast<const std::vector<bool>*>(field)) list.Add(item);
        return list;
    }
    static bool Set(void* field, const Value& value);
    static void Copy(void* to, const void* from, const CopyMap&) {
        *static_cast<std::vector<bool>*>(to) = *static_cast<const std::vector<bool>*>(from);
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
        if (auto* same = value.As<T>()) return *static_cast<T*>(record) = *same, true;
        auto* table = value.As<Table>();
        if (!table) return false;
        T changed = *static_cast<T*>(record);
        for (const auto& [name, item] : *table) {
            const Field* field = T::StaticClass().FindField(name);
            if (!field || !field->type->set(field->address(&changed), item)) return false;
        }
        *static_cast<T*>(record) = std::move(changed);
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
        static_cast<Callback*>(field)->Add(Delegate<R(A...)>(
            std::make_shared<const BoundMethod<R, A...>>(BoundCall{target, method, std::move(arguments)})));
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
template <class Self>
Self* SelfOf(void* self) {
    if constexpr (std::derived_from<Self, Object>) {
        return static_cast<Self*>(static_cast<Object*>(self));
    } else {
        return static_cast<Self*>(self);
    }
}

// A member may come from any base of the described class, which need not lie at its start. So they go by Self.

template <class Self, auto member, class Base, class F>
    requires(!std::is_function_v<F>)
void DescribeMember(Class& description, std::string_view name, F Base::*) {
    description.fields.push_back(
        {name, &TypeOf<F>(), [](void* self) -> void* { return &(SelfOf<Self>(self)->*member); }});
}

[[noreturn]] void ThrowWrongArgument(size_t index, const Value& value);

template <class T>
T ArgumentFrom(std::span<const Value> arguments, size_t index) {
    T argument{};
    if (index < arguments.size() && arguments[index] && !TypeOf<T>().set(&argument, arguments[index]))
        ThrowWrongArgument(index, arguments[index]);
    return argument;
}

template <class Self, auto method, class R, class... A>
Value CallWithValues(void* object, std::span<const Value> arguments) {
    return [&]<size_t... i>(std::index_sequence<i...>) -> Value {
        Self* self = SelfOf<Self>(object);
        std::tuple<std::decay_t<A>...> converted{ArgumentFrom<std::decay_t<A>>(arguments, i)...};
        if constexpr (std::is_void_v<R>) {
            (self->*method)(std::get<i>(converted)...);
            return {};
        } else if constexpr (requires { self->StartTask((self->*method)(std::get<i>(converted)...)); }) {
            self->StartTask((self->*method)(std::get<i>(converted)...));
            return {};
        } else {
            return Convert<std::decay_t<R>>::ToValue((self->*method)(std::get<i>(converted)...));
        }
    }(std::index_sequence_for<A...>());
}

template <class Self, auto method, class Base, class R, class... A>
void DescribeMember(Class& description, std::string_view name, R (Base::*)(A...)) {
    description.methods.push_back({name, sizeof...(A), CallWithValues<Self, method, R, A...>});
}
template <class Self, auto method, class Base, class R, class... A>
void DescribeMember(Class& description, std::string_view name, R (Base::*)(A...) const) {
    description.methods.push_back({name, sizeof...(A), CallWithValues<Self, method, R, A...>});
}

/// The start of a description: everything that needs no member names.
template <class T>
Class DescribeClass(std::string_view name) {
    Class description{.name = name};
    if constexpr (requires { typename T::Super; }) description.base = &T::Super::StaticClass();
    if constexpr (std::derived_from<T, Object> && std::is_default_constructible_v<T>) {
        description.create = []() -> Object* { return new T(); };
    }
    // A component whose hook can't be seen from here must not compile: it would never be called.
    if constexpr (requires { T::kFixedStep; }) description.hooks = T::template FrameHooks<T>();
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
#define ENGINE_DESCRIBE_MEMBER(member) engine::DescribeMember<Self, &Self::member>(type, #member, &Self::member);
#define ENGINE_JOIN(a, b) ENGINE_JOIN2(a, b)
#define ENGINE_JOIN2(a, b) a##b
