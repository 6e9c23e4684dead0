/*
 * Stores or finds the values that a graph's nodes share, behind one pair of methods, GetValue and
 * SetValue. Some variables keep the value in the node, others look an object up in the scene by
 * its name, and a named number lives in the VariableManager. Named numbers register there in Init
 * and leave in Dispose. Writing differs by type: it may replace the value, add to it, be ignored
 * or throw.
 */
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "scripting/sequences/Component.h"
#include "scripting/sequences/Pins.h"
#include "scripting/sequences/VariableManager.h"

namespace QZ::Sequence {

/// Holds an object that another node has found or made.
class SequenceVariable_GameObject : public Variable {
    DESCRIBE(SequenceVariable_GameObject, Variable)
public:
    Value GetValue() const override { return object; }
    void SetValue(const Value& value) override {
        // Stored before ValueChanged is called, so that whatever reads the variable in response
        // gets the new object.
        object = value.AsRef<SceneObject>();
        ValueChanged();
    }

private:
    Ref<SceneObject> object;
};

/// Several objects, which are added one by one or as lists. Writing none empties it.
class SequenceVariable_Group : public Variable {
    DESCRIBE(SequenceVariable_Group, Variable)
public:
    Value GetValue() const override { return List(items); }
    void SetValue(const Value& value) override {
        // Emptying is the only way to remove items. A graph that fills the group repeatedly must
        // write none first, or the old items stay.
        if (!value) return items.clear();
        // The elements of a list are added, not the list itself: writing a list of two to a group
        // of one gives three items. Duplicates are kept.
        if (auto* list = value.As<List>()) items.insert(items.end(), list->begin(), list->end());
        else items.push_back(value);
    }

private:
    std::vector<Value> items;
};

/// An object of the scene by its name, looked up at each use. It can't be written.
class SequenceVariable_Locator : public Variable {
    DESCRIBE(SequenceVariable_Locator, Variable)
public:
    /// For the editor: where the locator lies.
    std::string targetScene;
    std::string LocatorName;

    // Only LocatorName takes part in the search. As nothing is cached, an object that was created
    // or replaced since the last read is found.
    Value GetValue() const override { return SceneObject::FindInScene(LocatorName); }
    void SetValue(const Value&) override { throw Exception(*this, "Invalid Operation"); }
};

/// A number. With a name, it is shared with all sequences of the scene.
class SequenceVariable_Number : public Variable {
    DESCRIBE(SequenceVariable_Number, Variable)
public:
    float IntialValue = 0;
    std::string Name;

    // The name alone decides between a shared and a private number.
    bool IsGlobal() const { return !Name.empty(); }

    Value GetValue() const override {
        VariableManager* manager = IsGlobal() ? VariableManager::Instance() : nullptr;
        // IntialValue stands in as long as nothing was written: with 3, the first read gives 3,
        // and after Inc it gives 4. For a shared number it is passed to the manager. If there is
        // no manager, a named number behaves like a private one.
        return manager ? float(manager->GetNumber(Name, IntialValue)) : number.value_or(IntialValue);
    }
    void SetValue(const Value& value) override {
        // Checked before anything is stored, so a value of a wrong type leaves the old number in
        // place.
        if (!value.IsNumber()) throw Exception(*this, "can't hold a " + value.TypeName());
        VariableManager* manager = IsGlobal() ? VariableManager::Instance() : nullptr;
        // A shared number is kept by the manager alone: the node's own number stays untouched, and
        // ValueChanged isn't called from here.
        if (manager) return manager->SetVariable(Name, float(value.ToNumber()));
        number = float(value.ToNumber());
        ValueChanged();
    }

    // Goes through GetValue and SetValue, so that it works on the shared number too and private
    // ones report the change.
    void Inc() { SetValue(float(GetValue().ToNumber()) + 1); }
    void Dec() { SetValue(float(GetValue().ToNumber()) - 1); }

    void Init() override {
        if (!IsGlobal()) return;
        Debug::LogWarning("SequenceVariable_Number Sequence: {0} Name:{1}", GetName(), Name);
        // Dispose removes the node under the same name, so Name must not change in between.
        if (auto* manager = VariableManager::Instance()) manager->AddNode(*this, Name);
        else Debug::LogWarning("SEQUENCE VAR MANAGER IS NULL!");
    }
    void Dispose() override {
        // Asked for again instead of being kept from Init, and tested, since there may be no
        // manager at this point.
        VariableManager* manager = IsGlobal() ? VariableManager::Instance() : nullptr;
        if (manager) manager->RmvNode(*this, Name);
    }

private:
    /// None until it is written.
    std::optional<float> number;
};

/// A template. It can't be written.
class SequenceVariable_Prefab : public Variable {
    DESCRIBE(SequenceVariable_Prefab, Variable)
public:
    Ref<SceneObject> Prefab;

    // Gives the template itself, not a copy. Making one is up to the node that reads it, as
    // SequenceAction_Spawn does.
    Value GetValue() const override { return Prefab; }
    void SetValue(const Value&) override { throw Exception(*this, "Invalid Operation"); }
};

/// The same as a locator, but writing it does nothing.
class SequenceVariable_SceneObject : public Variable {
    DESCRIBE(SequenceVariable_SceneObject, Variable)
public:
    std::string Name;

    Value GetValue() const override { return SceneObject::FindInScene(Name); }
    void SetValue(const Value&) override {}
};

/// The object of another sequence.
class SequenceVariable_Sequence : public Variable {
    DESCRIBE(SequenceVariable_Sequence, Variable)
public:
    std::string SequenceId;

    Value GetValue() const override {
        // Searches only while there is no valid reference. The object found is kept for later
        // reads, and once it is destroyed, the next read searches by name again. A search that
        // fails is logged and repeated at the next read.
        if (!sequence) sequence = SceneObject::FindInScene(SequenceId);
        if (!sequence) Debug::Log("SEQUENCEVARIABLE_SEQUENCE ERROR - CANNOT FIND SEQUENCE {0}", SequenceId);
        return sequence;
    }
    void SetValue(const Value& value) override {
        sequence = value.AsRef<SceneObject>();
        // The name follows the object, so that a later search looks for the sequence written last.
        // Writing none keeps the name, and the next read searches for it again.
        if (sequence) SequenceId = sequence->GetName();
    }

private:
    // Mutable because GetValue is const but stores what it has found.
    mutable Ref<SceneObject> sequence;
};

DESCRIBE_MEMBERS(SequenceVariable_GameObject)
DESCRIBE_MEMBERS(SequenceVariable_Group)
DESCRIBE_MEMBERS(SequenceVariable_Locator, targetScene, LocatorName)
DESCRIBE_MEMBERS(SequenceVariable_Number, IntialValue, Name, Inc, Dec)
DESCRIBE_MEMBERS(SequenceVariable_Prefab, Prefab)
DESCRIBE_MEMBERS(SequenceVariable_SceneObject, Name)
DESCRIBE_MEMBERS(SequenceVariable_Sequence, SequenceId)

static const MenuItem items[] = {
    {SequenceVariable_GameObject::StaticClass(), "Variables/GameObject", ValueType::GameObject},
    {SequenceVariable_Group::StaticClass(), "Variables/Group", ValueType::GameObject},
    {SequenceVariable_Locator::StaticClass(),
     "Variables/Locator",
     ValueType::GameObject,
     {{.field = "targetScene", .hint = "Scene"}, {.field = "LocatorName", .label = "Locator Name", .hint = "Locator"}}},
    {SequenceVariable_Number::StaticClass(), "Variables/Number", ValueType::Number},
    {SequenceVariable_Prefab::StaticClass(), "Variables/Prefab", ValueType::GameObject},
    {SequenceVariable_SceneObject::StaticClass(), "Variables/Scene Object", ValueType::GameObject},
    {SequenceVariable_Sequence::StaticClass(),
     "Variables/Sequence",
     ValueType::GameObject,
     {{.field = "SequenceId", .hint = "Sequence", .isEditable = false}}},
};

}  // namespace QZ::Sequence
