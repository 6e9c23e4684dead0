#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <memory>
#include <typeinfo>

namespace QZ {
class BitStream;
}

namespace QZ::Replication {

/// A class that can be an argument of a remote call. One method both writes and reads it; no base class is needed,
/// but it must be copyable and have a default constructor.
template <class T>
concept ISerializable = requires(T& value, BitStream& stream) { value.Serialize(stream); };

/// The codes of the serializable argument types. Every peer relies on these numbers, so new ones go to the end.
enum class TypeCode : uint8_t {
    RPCDictionary = 18,
    DamageComputationList,
    ViewIdList,
    SpawnCombination,
    SlotAttributionList,
    ItemInstance,
    OnDamageEvent,
    OnDeathEvent,
    LevelStartEvent,
    LevelEndEvent,
    AllSpawnerEnemiesKilledEvent,
    CollisionTriggerEvent,
    OnGoldGainedEvent,
    OnSpawnEvent,
    SpawnerFinishedSpawningEvent,
    SpawnerEnemiesAggroEvent,
    OnXPGainedEvent,
    SpiritInstance,
    SocketDataSet,
    SocketData,
    SocketSpawnerData,
    SocketLootableData,
    SocketCharacterData,
    SocketDropData
};

/// A serializable argument whose type is known only at run time.
class AnySerializable {
public:
    virtual ~AnySerializable() = default;
    virtual const std::type_info& GetArgumentType() const = 0;
    virtual void SerializeArgument(BitStream& stream) = 0;
    /// A copy, for a method that is called by name.
    virtual Value ToArgumentValue() const = 0;
};

/// Derives from the value, so that a dynamic_cast finds the value's class or any of its bases.
template <ISerializable T>
class Boxed final : public AnySerializable, public T {
public:
    Boxed() : T() {}
    explicit Boxed(const T& value) : T(value) {}

    const std::type_info& GetArgumentType() const override { return typeid(T); }
    void SerializeArgument(BitStream& stream) override { T::Serialize(stream); }
    Value ToArgumentValue() const override { return Value::Of<T>(*this); }
};

/// An entry in the table of serializable types.
struct SerializableType {
    TypeCode code;
    const std::type_info* type;
    std::shared_ptr<AnySerializable> (*create)();

    /// Throws std::logic_error if the code or the type is taken.
    static void Add(const SerializableType& entry);
    /// Null if it isn't registered.
    static const SerializableType* Find(TypeCode code);
    static const SerializableType* Find(const std::type_info& type);
};

/// Lets a class travel. Declared as a constant of the class's source file:
///
///     static const RegisterSerializable<ItemInstance> wireType(TypeCode::ItemInstance);
template <ISerializable T>
struct RegisterSerializable {
    explicit RegisterSerializable(TypeCode code) { SerializableType::Add({code, &typeid(T), Create}); }
    static std::shared_ptr<AnySerializable> Create() { return std::make_shared<Boxed<T>>(); }
};

}  // namespace QZ::Replication
