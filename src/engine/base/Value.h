#pragma once

#include "engine/base/Ref.h"

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <initializer_list>
#include <memory>
#include <new>
#include <string>
#include <string_view>
#include <tuple>
#include <typeinfo>
#include <utility>
#include <vector>

namespace engine {

class Object;
class Value;
template <class Signature>
class Delegate;

/// A callback that anybody can call without knowing its signature.
using ValueFunction = Delegate<Value(const std::vector<Value>&)>;

/// A growing list of values. Copies share the items, like all trees of values: what one holder edits, all see. Moving
/// copies as well, so that a list can always be used. One that holds itself is never freed.
class List {
public:
    List();
    List(const List&) = default;
    List& operator=(const List&) = default;
    List(std::initializer_list<Value> items);
    explicit List(std::vector<Value> items);

    size_t Size() const;
    bool Empty() const { return Size() == 0; }
    /// The item, or none beyond the end.
    const Value& operator[](size_t index) const;
    void Set(size_t index, Value value);
    void Add(Value value);
    void Insert(size_t index, Value value);
    void RemoveAt(size_t index);
    void Clear();

    std::vector<Value>& Items() { return *items; }
    const std::vector<Value>& Items() const { return *items; }
    const Value* begin() const;
    const Value* end() const;

    bool IsSame(const List& other) const { return items == other.items; }
    /// Identifies the shared content: equal for copies, different for all other lists and tables.
    const void* GetIdentity() const { return items.get(); }
    friend bool operator==(const List& a, const List& b);

private:
    std::shared_ptr<std::vector<Value>> items;
};

/// Values by name, in the order of insertion. Copies share the entries.
class Table {
public:
    struct Entry;

    Table();
    Table(const Table&) = default;
    Table& operator=(const Table&) = default;
    Table(std::initializer_list<Entry> entries);

    size_t Size() const;
    bool Empty() const { return Size() == 0; }
    /// The value, or none when the name is missing.
    const Value& operator[](std::string_view name) const;
    /// The value to edit in place, or null when the name is missing.
    Value* Find(std::string_view name) const;
    bool Contains(std::string_view name) const { return Find(name) != nullptr; }
    /// The value to edit in place; a missing one is added as none.
    Value& At(std::string name);
    /// Adds the value, or replaces it where it stands.
    void Set(std::string_view name, Value value);
    bool Remove(std::string_view name);
    void Clear();
    void Reserve(size_t entries);

    const Entry* begin() const;
    const Entry* end() const;

    bool IsSame(const Table& other) const { return data == other.data; }
    const void* GetIdentity() const { return data.get(); }
    friend bool operator==(const Table& a, const Table& b);

private:
    struct Data;
    std::shared_ptr<Data> data;
};

/// A value whose type is only known at run time: a number, text, list, table, object, record or callback. Copies share
/// lists and tables.
class Value {
public:
    enum class Kind : uint8_t { None, Bool, Int, Long, Float, Double, Text, List, Table, Object, Record, Function };

    Value() {}
    Value(std::nullptr_t) {}
    Value(std::same_as<bool> auto value) { Hold(value); }
    Value(std::integral auto value)
        requires(!std::same_as<decltype(value), bool>)
    {
        HoldInteger(value);
    }
    /// An enumeration is handed around as its number.
    template <class E>
        requires std::is_enum_v<E>
    Value(E value) {
        Hold(static_cast<int32_t>(value));
    }
    Value(float value) { Hold(value); }
    Value(double value) { Hold(value); }
    Value(const char* text) { Hold(std::string(text)); }
    Value(std::string_view text) { Hold(std::string(text)); }
    Value(std::string text) { Hold(std::move(text)); }
    Value(List list) { Hold(std::move(list)); }
    Value(Table table) { Hold(std::move(table)); }
    Value(Ref<Object> object) { Hold(object); }
    template <class T>
        requires std::derived_from<T, Object>
    Value(T* object) : Value(Ref<Object>(object)) {}
    template <class T>
        requires std::derived_from<T, Object>
    Value(const Ref<T>& object) : Value(Ref<Object>(object)) {}
    Value(const ValueFunction& function);
    /// A shared record of any type; As<T>() gives it back.
    template <class T>
    Value(std::shared_ptr<T> record) {
        if (record) Hold(Record{std::const_pointer_cast<std::remove_const_t<T>>(std::move(record)), &typeid(T)});
    }
    /// Copies a record of any type into a shared one.
    template <class T>
    static Value Of(T record) {
        return Value(std::make_shared<T>(std::move(record)));
    }

    Value(const Value& other);
    Value(Value&& other) noexcept { MoveFrom(other); }
    // The old content goes last, since it may hold the value that is assigned.
    Value& operator=(const Value& other) { return *this = Value(other); }
    Value& operator=(Value&& other) noexcept {
        const Value old(std::move(*this));
        MoveFrom(other);
        return *this;
    }
    ~Value() {
        if (kind >= Kind::Text) Destroy();
    }

    Kind GetKind() const { return kind; }
    /// None, or an object that is gone.
    bool IsNone() const;
    explicit operator bool() const { return !IsNone(); }
    bool IsNumber() const { return kind >= Kind::Int && kind <= Kind::Double; }

    /// The value when it is exactly of this type, else null: bool, int32_t, int64_t, float, double, std::string, List,
    /// Table, Ref<Object>, or any record type.
    template <class T>
    const T* As() const {
        if constexpr (kindOf<T> != Kind::None) {
            return kind == kindOf<T> ? &Content<T>() : nullptr;
        } else {
            auto* record = As<Record>();
            return record && *record->type == typeid(T) ? static_cast<const T*>(record->object.get()) : nullptr;
        }
    }
    template <class T>
    T* As() {
        return const_cast<T*>(std::as_const(*this).As<T>());
    }

    /// The object if it has type T or implements it, else null.
    template <class T>
    Ref<T> AsRef() const {
        auto* object = As<Ref<Object>>();
        return object && *object ? Ref<T>(dynamic_cast<T*>(object->Get())) : nullptr;
    }
    /// A shared record of exactly this type, or null.
    template <class T>
    std::shared_ptr<T> AsShared() const {
        auto* record = As<Record>();
        return record && *record->type == typeid(T) ? std::static_pointer_cast<T>(record->object) : nullptr;
    }
    /// The callback, or null.
    const ValueFunction* AsFunction() const;

    /// The one text form of each kind, for logs, labels and typed reads: "True", "0.1", "1E+15"; none gives "".
    std::string ToText() const;
    void AppendText(std::string& text) const;

    /// What the value is, for messages: "Double", "Door", "QZ::Uri".
    std::string TypeName() const;

    /// The number of any numeric kind, or the default.
    double ToNumber(double otherwise = 0) const;

    /// Equal kind and content; lists and tables are compared item by item, records by identity.
    friend bool operator==(const Value& a, const Value& b);

private:
    struct Record {
        std::shared_ptr<void> object;
        const std::type_info* type;
        bool operator==(const Record& other) const { return object == other.object; }
    };
    using Function = std::shared_ptr<const ValueFunction>;

    /// What a value can hold, in the order of Kind.
    template <class T, class... Types>
    static constexpr Kind PlaceIn(std::tuple<Types...>*) {
        int place = 0;
        return ((++place, std::same_as<T, Types>) || ...) ? Kind(place) : Kind::None;
    }
    using Held =
        std::tuple<bool, int32_t, int64_t, float, double, std::string, List, Table, Ref<Object>, Record, Function>;
    template <class T>
    static constexpr Kind kindOf = PlaceIn<T>(static_cast<Held*>(nullptr));

    template <class T>
    T& Content() {
        return *std::launder(reinterpret_cast<T*>(content));
    }
    template <class T>
    const T& Content() const {
        return *std::launder(reinterpret_cast<const T*>(content));
    }

    /// Calls the function with the content.
    template <class Self, class F>
    static void Visit(Self& value, F&& visit);

    // These three are for a value that holds nothing yet.
    template <class T>
    void Hold(T value) {
        static_assert(sizeof(T) <= sizeof(content));
        new (content) T(std::move(value));
        kind = kindOf<T>;
    }
    void HoldInteger(std::integral auto value) {
        if constexpr (sizeof(value) < 4 || std::same_as<decltype(value), int32_t>) {
            Hold(static_cast<int32_t>(value));
        } else if (std::in_range<int64_t>(value)) {
            Hold(static_cast<int64_t>(value));
        } else {
            // Beyond the largest signed integer, a double is the nearest that a Value can hold.
            Hold(static_cast<double>(value));
        }
    }
    void MoveFrom(Value& other) {
        if (other.kind == Kind::Text) {
            Hold(std::move(other.Content<std::string>()));
            std::destroy_at(&other.Content<std::string>());
        } else {
            // None of the others knows its own address.
            std::memcpy(content, other.content, sizeof(content));
            kind = other.kind;
        }
        other.kind = Kind::None;
    }
    void Destroy();

    // The server's replies are trees of ten thousands of values. std::variant would call through a table for each copy,
    // move and end of one; here the plain kinds cost next to nothing.
    Kind kind = Kind::None;
    alignas(void*) std::byte content[sizeof(std::string)];
};

struct Table::Entry {
    std::string name;
    Value value;
    bool operator==(const Entry&) const = default;
};

inline size_t List::Size() const {
    return items->size();
}
inline const Value* List::begin() const {
    return items->data();
}
inline const Value* List::end() const {
    return items->data() + items->size();
}
inline const Value& List::operator[](size_t index) const {
    static const Value none;
    return index < items->size() ? (*items)[index] : none;
}

}  // namespace engine
