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
    /// The name of the sequence.
    const std::string& GetName() const override;

    /// The properties are set, but there are no links yet.
    virtual void Init() {}
    /// The sequence ends.
    virtual void Dispose() {}
    /// A variable that is linked to the node has changed.
    virtual void OnInputChanged() {}
    /// A global value that the node listens to has changed.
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
    /// True from Activate() until Update() returns false.
    bool IsActive() const { return isActive; }
    /// False if it was active already.
    bool Activate();
    /// Called every frame while the node is active. Returns false when the work is done.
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

/// Evaluates its inputs when they change, and calls the matching triggers in the next update.
class Condition : public Operation {
    DESCRIBE(Condition, Operation)
public:
    /// If off, the inputs are only evaluated when an entry is called.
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
    /// Nodes with a higher priority get an event first.
    int32_t Priority = 0;
    /// If false, an event that this node has accepted isn't offered to nodes with a lower priority.
    bool AllowPropagation = true;
    Trigger Out;

    /// Offers an event to all nodes of exactly this class.
    static void Activate(SceneObject* instigator, const Value& target, const Class& eventClass);

    /// True if the node accepts the event. It then also sets its outputs.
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

/// An error in a graph that stops a node.
class Exception : public std::runtime_error {
public:
    Exception(const Node& node, const std::string& message);
};

}  // namespace QZ::Sequence
