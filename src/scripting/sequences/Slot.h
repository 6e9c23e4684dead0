#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <optional>
#include <vector>

namespace QZ::Sequence {

class Variable;

/// An input or output of a node: the variable that a link has bound to it. One without a link reads as none and ignores
/// what is written.
class Slot {
public:
    /// True if no variable is linked.
    bool IsNull() const { return !variable; }
    Value GetValue() const;
    void SetValue(const Value& value) const;

protected:
    template <class SlotType>
    static std::optional<SlotType> Bind(const Value& value) {
        SlotType slot;
        slot.variable = value.AsRef<Variable>();
        if (!slot.variable) return {};
        return slot;
    }

private:
    Ref<Variable> variable;
};

class AnySlot : public Slot {
public:
    static std::optional<AnySlot> FromValue(const Value& value) { return Bind<AnySlot>(value); }
};

class NumberSlot : public Slot {
public:
    /// 0 if it holds no number.
    float Get() const { return float(GetValue().ToNumber()); }
    void Set(float value) const { SetValue(value); }
    static std::optional<NumberSlot> FromValue(const Value& value) { return Bind<NumberSlot>(value); }
};

class ObjectSlot : public Slot {
public:
    /// Null for none; throws if the variable holds something else.
    SceneObject* Get() const;
    /// Null also if the variable holds something else.
    SceneObject* Find() const { return GetValue().AsRef<SceneObject>().Get(); }
    /// All scene objects of a group, and of the groups in it.
    std::vector<SceneObject*> FindAll() const;
    /// For filters: without a link, any object will do; else the variable must hold the object.
    bool Accepts(const SceneObject* object) const;
    void Set(SceneObject* object) const { SetValue(object); }
    static std::optional<ObjectSlot> FromValue(const Value& value) { return Bind<ObjectSlot>(value); }
};

/// A slot that the node writes to.
class ObjectOutput : public ObjectSlot {
public:
    static std::optional<ObjectOutput> FromValue(const Value& value) { return Bind<ObjectOutput>(value); }
};

}  // namespace QZ::Sequence
