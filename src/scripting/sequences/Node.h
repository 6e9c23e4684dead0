#pragma once

#include "engine/base/Delegate.h"
#include "scripting/sequences/Slot.h"

#include <stdexcept>

namespace QZ::Sequence {

class Component;

/// An output of a node: calls the entries that links lead to.
using Trigger = Delegate<void()>;

/// A part of a running sequence. A kind of node is a class with described members, which graphs name; Pins.h tells what
/// they mean.
class Node : public Object {
    DESCRIBE(Node, Object)
public:
    Component& GetParent() const { return *parent; }
    int32_t GetId() const { return id; }
    /// That of the sequence.
    const std::string& GetName() const override;

    /// The properties are set, but there are no links yet.
    virtual void Init() {}
    /// The sequence ends.
    virtual void Dispose() {}
    /// A variable that is linked to the node has changed.
    virtual void OnInputChanged() {}
    /// So has a global value that the node listens to.
    virtual void GlobalValueChanged() {}

protected:
    Node() = default;

private:
    friend class Component;
    Component* parent = nullptr;
    int32_t id = 0;
};

/// A node that can work over several frames.
class Operation : public Node {
    DESCRIBE(Operation, Node)
public:
    /// Waits for the next update, or is in the middle of its work.
    bool IsActive() const { return isActive; }
    /// False if it was active already.
    bool Activate();
    /// The sequence calls it in each frame while the node is active. False when the work is done.
    virtual bool Update() { return false; }

protected:
    Operation() = default;

private:
    friend class Component;
    bool isActive = false;
};

/// Does something when a trigger calls one of its entries.
class Action : public Operation {
    DESCRIBE(Action, Operation)
protected:
    Action() = default;
};

/// Looks at its inputs when they change, and fires the triggers that apply in the next update.
class Condition : public Operation {
    DESCRIBE(Condition, Operation)
public:
    /// Otherwise it looks only when it is told to.
    bool AutoCheck = true;

    void Check() { Activate(); }
    void Init() override { OnInputChanged(); }
    void OnInputChanged() override {
        if (AutoCheck) Activate();
    }

protected:
    Condition() = default;
};

/// Begins a chain of nodes when something happens. Events are raised by their class, and reach all running sequences.
class Event : public Operation {
    DESCRIBE(Event, Operation)
public:
    /// The highest is asked first.
    int32_t Priority = 0;
    /// When false, the events behind this one don't hear what it has taken.
    bool AllowPropagation = true;
    Trigger Out;

    /// Offers an event to all nodes of exactly this class.
    static void Activate(SceneObject* instigator, const Value& target, const Class& eventClass);

    /// Whether the event concerns this node, which then also fills its outputs.
    virtual bool CheckActivate(SceneObject* /*instigator*/, const Value& /*target*/) { return true; }
    using Operation::Activate;

    void Init() override;
    void Dispose() override;
    bool Update() override {
        Out();
        return false;
    }

protected:
    Event() = default;
};

/// A value that nodes share.
class Variable : public Node {
    DESCRIBE(Variable, Node)
public:
    virtual Value GetValue() const = 0;
    virtual void SetValue(const Value& value) = 0;
    /// Tells the nodes that are linked to the variable.
    void ValueChanged();
    void GlobalValueChanged() override { ValueChanged(); }

protected:
    Variable() = default;
};

/// A fault of a graph that a node can't go on with.
class Exception : public std::runtime_error {
public:
    Exception(const Node& node, const std::string& message);
};

}  // namespace QZ::Sequence
