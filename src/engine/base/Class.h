#pragma once

#include "engine/base/Value.h"

#include <memory>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

namespace engine {

class Class;
class CopyMap;
class EnumNames;
struct Method;

/// The operations on fields of one C++ type, for code that doesn't know the type.
struct FieldType {
    enum class Kind {
        Plain,      ///< a value of its own
        Reference,  ///< points at an object
        Record,     ///< a described struct, see `fields`
        Sequence,   ///< several items of one type, see `item`
        Handlers    ///< a callback that templates bind methods to
    };

    Kind kind;
    Value (*get)(const void* field);
    /// Converts the value; false (and an untouched field) when it doesn't fit.
    bool (*set)(void* field, const Value& value);
    void (*copy)(void* to, const void* from, const CopyMap& copies);

    /// Reference: the described class that it takes, or null for an interface. Record: the struct's description.
    const Class* (*target)() = nullptr;
    /// Plain: the names of an enumeration's members.
    const EnumNames* (*names)() = nullptr;
    /// The type of the items; also for lists that are no Sequence.
    const FieldType* (*item)() = nullptr;
    /// Sequence: the item at an index; the sequence grows up to it.
    void* (*itemAt)(void* field, size_t index) = nullptr;
    /// Handlers: calls a method by name when the event comes; without arguments of its own it gets the event's.
    void (*bind)(void* field, Object* target, const Method& method, std::vector<Value> arguments) = nullptr;
};

/// A field of a described class.
struct Field {
    std::string_view name;
    const FieldType* type;
    void* (*address)(void* self);
};

/// A method of a described class that can be called by its name.
struct Method {
    std::string_view name;
    size_t parameters;
    /// Converts the arguments. Missing ones and none get their default, further ones are left out; one that doesn't fit
    /// throws.
    Value (*call)(void* self, std::span<const Value> arguments);
    /// Only methods that the class lists in kPeerMethods may be called from outside this program.
    bool forPeers = false;
};

/// The description of a class or record: what can be asked of it by name at run time.
class Class {
public:
    std::string_view name;
    const Class* base = nullptr;
    /// Makes an object on the heap; null for abstract classes and records.
    Object* (*create)() = nullptr;
    /// The class's own fields and methods; Fields() and the finders include those of its bases.
    std::vector<Field> fields = {};
    std::vector<Method> methods = {};
    /// Which of the frame's hooks the class overrides, see engine/scene/Component.h.
    unsigned hooks = 0;
    /// The class's kSerialized: how its fields are named as data, see core/json/Serialization.h.
    std::optional<std::string_view> serialized = {};

    bool Is(const Class& other) const;
    const Field* FindField(std::string_view name) const;
    const Method* FindMethod(std::string_view name) const;
    /// All fields, those of the bases first.
    std::vector<Field> Fields() const;
    /// All methods, those of the bases first.
    std::vector<Method> Methods() const;

    /// The described class of this name, or null. Throws when two have it.
    static const Class* Find(std::string_view name);
    /// Every described class that derives from this one, by name.
    static std::vector<const Class*> DerivedFrom(const Class& base);
    /// For DESCRIBE_MEMBERS.
    static bool Register(std::string_view name, const Class& (*description)());
};

/// Sets a field by name from a value; false when there is no such field or the value doesn't fit.
bool SetField(Object& object, std::string_view name, const Value& value);
/// The field's value, or none.
Value GetField(const Object& object, std::string_view name);
/// Calls a described method by name; false when the class has none of that name.
bool CallMethod(Object& object, std::string_view name, std::span<const Value> arguments, Value* result = nullptr);

}  // namespace engine

/// In a class that templates create or set up: makes it known by its name. The members are named once, in the source
/// file, by DESCRIBE_MEMBERS.
#define DESCRIBE(Type, Base)                                              \
public:                                                                   \
    using Self = Type;                                                    \
    using Super = Base;                                                   \
    static const engine::Class& StaticClass();                            \
    const engine::Class& GetClass() const override {                      \
        return StaticClass();                                             \
    }                                                                     \
    template <class T>                                                    \
        requires requires { &T::OnFrame; }                                \
    static constexpr unsigned FrameHooks() {                              \
        return T::HooksOf(&T::OnFrame, &T::OnLateFrame, &T::OnFixedStep); \
    }                                                                     \
                                                                          \
private:

/// The same for a plain struct of data. One that is derived from another names the fields of both.
#define DESCRIBE_RECORD(Type) \
    using Self = Type;        \
    static const engine::Class& StaticClass();
