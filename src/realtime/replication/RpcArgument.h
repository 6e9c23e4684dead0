#pragma once

#include "engine/base/Convert.h"
#include "engine/base/maths/Maths.h"
#include "realtime/replication/Serializable.h"
#include "realtime/replication/ViewId.h"

#include <optional>
#include <variant>
#include <vector>

namespace QZ::Replication {

/// One argument of a remote call. Unlike a Value it keeps the exact type, which decides the bytes on the wire.
class RpcArgument {
public:
    using Record = std::shared_ptr<AnySerializable>;
    /// The index of each alternative is its type code; records have theirs from TypeCode.
    using Content = std::variant<std::monostate, bool, uint8_t, int16_t, uint16_t, int32_t, uint32_t, int64_t, uint64_t,
                                 float, double, Ref<Object>, std::string, Vec2, Vec3, Vec4, Quat, ViewId, Record>;

    template <class T>
    static constexpr bool isPlain =
        []<class... Types>(std::variant<Types...>*) { return (std::same_as<T, Types> || ...); }((Content*)nullptr);

    RpcArgument() = default;
    RpcArgument(std::nullptr_t) {}
    template <class T>
        requires isPlain<T>
    RpcArgument(T value) : content(std::in_place_type<T>, std::move(value)) {}
    RpcArgument(const char* text) : RpcArgument(std::string(text)) {}
    RpcArgument(std::string_view text) : RpcArgument(std::string(text)) {}
    template <class E>
        requires std::is_enum_v<E>
    RpcArgument(E value) : RpcArgument(static_cast<int32_t>(value)) {}
    /// Objects travel as the hash of their name, so this is for registered templates. Send a ViewId for a live object.
    RpcArgument(Object* object) {
        if (object) content = Ref<Object>(object);
    }
    template <ISerializable T>
        requires(!isPlain<T>)
    RpcArgument(const T& value) : content(Record(std::make_shared<Boxed<T>>(value))) {}
    /// An empty optional travels as null.
    template <class T>
    RpcArgument(const std::optional<T>& value) : RpcArgument(value ? RpcArgument(*value) : RpcArgument()) {}

    bool IsNull() const { return std::holds_alternative<std::monostate>(content); }

    /// The argument if it is exactly a T, or a record derived from T; else null.
    template <class T>
    const T* As() const {
        if constexpr (isPlain<T>) {
            return std::get_if<T>(&content);
        } else {
            auto* record = std::get_if<Record>(&content);
            return record ? dynamic_cast<const T*>(record->get()) : nullptr;
        }
    }

    /// For a parameter of type T, which may also be an enumeration or a pointer to an object. Throws
    /// std::invalid_argument if the argument doesn't fit.
    template <class T>
    decltype(auto) Get() const {
        if constexpr (std::is_enum_v<T>) {
            return static_cast<T>(Require<int32_t>());
        } else if constexpr (std::is_pointer_v<T>) {
            return IsNull() ? nullptr : dynamic_cast<T>(Require<Ref<Object>>().Get());
        } else {
            return Require<T>();
        }
    }

    /// For a method that is called by name.
    Value ToValue() const;

    /// The type code, then the value.
    void Write(BitStream& stream);
    void Read(BitStream& stream);

private:
    template <class T>
    const T& Require() const {
        const T* value = As<T>();
        if (!value) ThrowMismatch(typeid(T));
        return *value;
    }
    [[noreturn]] void ThrowMismatch(const std::type_info& expected) const;

    Content content;
};

using RpcArguments = std::vector<RpcArgument>;

/// Writes or reads a count byte and that many arguments. Throws for what can't be encoded or decoded.
void SerializeVarAgs(BitStream& stream, RpcArguments& arguments);

}  // namespace QZ::Replication

/// Lets peer methods take an optional target or position. Null arguments never get here: they leave the default.
template <class T>
    requires std::same_as<T, QZ::Replication::ViewId> || std::same_as<T, engine::Vec3>
struct engine::Convert<std::optional<T>> {
    static Value ToValue(const std::optional<T>& value) { return value ? Value::Of(*value) : Value(); }
    static bool FromValue(const Value& value, std::optional<T>& result) {
        const T* same = value.As<T>();
        if (same) result = *same;
        return same != nullptr;
    }
};
