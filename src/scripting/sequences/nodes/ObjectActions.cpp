// Actions for objects of the scene.

#include "core/runtime/Debug.h"
#include "core/util/ObjectTrees.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/scene/Layers.h"
#include "scripting/sequences/Component.h"
#include "scripting/sequences/Pins.h"

namespace QZ::Sequence {

// Out fires with or without a target, so the graph goes on even if there was nothing to destroy.
class SequenceAction_DestroyGameObject : public Action {
    DESCRIBE(SequenceAction_DestroyGameObject, Action)
public:
    ObjectSlot Target;
    Trigger Out;

    void Destroy() {
        SceneObject* object = Target.Get();
        if (object) engine::Destroy(object);
        else Debug::LogWarning("No Target to destroy. Sequence: {0}", GetName());
        Out();
    }
};

/// The nearest descendant of the name, or along a path like "Arm/Hand".
class SequenceAction_FindChildByName : public Action {
    DESCRIBE(SequenceAction_FindChildByName, Action)
public:
    ObjectSlot Parent;
    ObjectSlot Child;
    std::string Name;
    Trigger Out;

    void In() {
        // Without a parent, Child keeps what it held before. Otherwise it gets the result of the
        // search. Out fires in both cases and doesn't tell whether a child was found.
        if (SceneObject* parent = Parent.Find()) Child.Set(Util::GetObjectExactMatch(parent, Name));
        Out();
    }
};

/// Moves an object from the position of one object to that of another.
class SequenceAction_Lerp : public Action {
    DESCRIBE(SequenceAction_Lerp, Action)
public:
    ObjectSlot From;
    ObjectSlot To;
    ObjectSlot Target;
    float Duration = 1;
    bool useScale = false;
    float scaleTarget = 1;
    Trigger Finished;

    void Start() {
        // Begins from the start again, so the action can be used repeatedly, or restarted while it
        // runs.
        time = 0;
        // Keeps the division in Update away from zero. The field itself is changed: a Duration of
        // 0 is 0.01 from then on.
        Duration = std::max(Duration, 0.01f);
        Activate();
    }

    bool Update() override {
        time += GetClock().delta;
        // Clamped, so a long frame can't carry the object past its goal. With a Duration of 2,
        // progress is 0.25 after half a second and 1 after 2 seconds or more.
        const float progress = Clamp01(time / Duration);
        Apply(progress);
        // Anything above 0.99 counts as arrived. With a Duration of 2, an update at 1.99 seconds
        // applies 0.995 and finishes there, with no further step to 1.
        if (progress <= 0.99f) return true;
        Finished();
        return false;
    }

private:
    // Reads the slots at every step, so ends that move are followed. If one of the objects is
    // missing, the movement is left out, but the time runs on and Finished still fires.
    void Apply(float progress) const {
        const SceneObject* from = From.Get();
        const SceneObject* to = To.Get();
        SceneObject* target = Target.Get();
        if (from && to && target) {
            target->SetPosition(engine::Lerp(from->GetPosition(), to->GetPosition(), progress));
            target->SetRotation(Slerp(from->GetRotation(), to->GetRotation(), progress));
        }
        if (!useScale) return;
        // Begins at the scale of From, not at the target's own, and doesn't need To. From a scale
        // of 1 to a scaleTarget of 3, the target has 2 at half the time.
        if (from && target) target->SetLocalScale(engine::Lerp(from->GetLocalScale(), Vec3(scaleTarget), progress));
        else Debug::Log("SequenceAction_Lerp - scale cannot be used - target or from missing");
    }

    float time = 0;
};

/// Locks an object's height, and all but one of its angles, until the sequence ends.
class SequenceAction_LockPositionRotation : public Action {
    DESCRIBE(SequenceAction_LockPositionRotation, Action)
public:
    ObjectSlot Target;
    bool _lockHeight = false;
    bool _lockLocalHeight = false;
    bool _onlyRotateAroundX = false;
    bool _onlyRotateAroundY = false;
    bool _onlyRotateAroundZ = false;
    Trigger _started;

    void Start() {
        // Keeps the object found at the start: what the slot yields later has no effect until
        // Start is called again.
        object = Target.Get();
        // The lock doesn't begin without an object: the action isn't activated and _started
        // doesn't fire.
        if (!object)
            return Debug::LogError("GameObject does not exist attached to SequenceAction_LockPositionRotation!");
        // The values of this moment are the ones that Update restores. Both heights are recorded,
        // since the flags are only looked at there.
        localHeight = object->GetLocalPosition().y;
        height = object->GetPosition().y;
        angles = object->GetAngles();
        Activate();
        _started();
    }

    bool Update() override {
        // If the object is destroyed meanwhile, the action stays active and does nothing.
        if (!object) return true;
        // Only y is put back, and x and z stay free: with a height of 2, an object at (5, 3, 1)
        // returns to (5, 2, 1). If both flags are set, the world height wins.
        if (_lockHeight) {
            const Vec3 position = object->GetPosition();
            object->SetPosition({position.x, height, position.z});
        } else if (_lockLocalHeight) {
            const Vec3 position = object->GetLocalPosition();
            object->SetLocalPosition({position.x, localHeight, position.z});
        }
        const Vec3 present = object->GetAngles();
        // The first flag set wins, in the order X, Y, Z, and without one the angles stay free. If
        // (0, 90, 0) was recorded and the object now has (10, 45, 5), _onlyRotateAroundY gives (0,
        // 45, 0).
        if (_onlyRotateAroundX) object->SetAngles({present.x, angles.y, angles.z});
        else if (_onlyRotateAroundY) object->SetAngles({angles.x, present.y, angles.z});
        else if (_onlyRotateAroundZ) object->SetAngles({angles.x, angles.y, present.z});
        // Never ends by itself, as the lock has to be renewed at every update.
        return true;
    }

private:
    Ref<SceneObject> object;
    float localHeight = 0;
    float height = 0;
    Vec3 angles{0};
};

// Sets the angles outright instead of adding to the present ones, so a second call changes nothing
// further. It has no trigger, so no other node can follow it.
class SequenceAction_Rotate : public Action {
    DESCRIBE(SequenceAction_Rotate, Action)
public:
    float X = 0;
    float Y = 0;
    float Z = 0;
    ObjectSlot Target;

    void Rotate() {
        if (SceneObject* object = Target.Get()) object->SetAngles({X, Y, Z});
        else Debug::LogError("No Target to rotate");
    }
};

/// Calls a described method of all components of an object.
class SequenceAction_SendMessage : public Action {
    DESCRIBE(SequenceAction_SendMessage, Action)
public:
    std::string functionName;
    ObjectSlot target;
    AnySlot arg;
    Trigger Finished;

    // Finished fires whether the method was called, wasn't found or had no receiver. The last two
    // only leave a warning.
    void Fire() {
        SceneObject* receiver = target.Get();
        // Logs the class name, as there is no object whose name could be given.
        if (!receiver) Debug::LogWarning("GameObject is null at: {0}", std::string(GetClass().name));
        else if (!receiver->Send(functionName, arg.GetValue()))
            Debug::LogWarning("{0} has no method {1}", receiver->GetName(), functionName);
        Finished();
    }
};

/// Puts an object, or all of a group, on a layer.
class SequenceAction_SetLayer : public Action {
    DESCRIBE(SequenceAction_SetLayer, Action)
public:
    ObjectSlot Target;
    std::string Layer;
    Trigger Finished;

    void Init() override {
        // The name is resolved once, here, so a later change of Layer has no effect on SetLayer.
        // With an empty name the index stays 0, and the objects are put on layer 0.
        if (!Layer.empty()) layer = FindLayer(Layer);
        if (layer < 0)
            Debug::LogWarning("{0}: there is no layer \"{1}\", and the objects stay on theirs", GetLogName(), Layer);
    }

    void SetLayer() {
        for (SceneObject* object : Target.FindAll()) {
            // A negative index stands for an unknown name. The objects are then left alone, and
            // Finished fires all the same.
            if (layer >= 0) object->SetLayer(layer);
        }
        Finished();
    }

private:
    int layer = 0;
};

class SequenceAction_SetPosition : public Action {
    DESCRIBE(SequenceAction_SetPosition, Action)
public:
    ObjectSlot Target;
    Vec3 _newPosition{0};
    /// Angles, which are always relative to the parent.
    Vec3 _newRotation{0};
    bool _local = false;
    bool _setRotation = false;
    Trigger Finished;

    void Start() {
        // Without a target nothing is moved, but the graph still goes on.
        if (SceneObject* object = Target.Get()) {
            if (_local) object->SetLocalPosition(_newPosition);
            else object->SetPosition(_newPosition);
            // The rotation is kept unless it is asked for. _local has no say in it: it only
            // chooses how the position is read.
            if (_setRotation) object->SetLocalAngles(_newRotation);
        }
        Finished();
    }
};

/// Places a copy of a template at an object.
class SequenceAction_Spawn : public Action {
    DESCRIBE(SequenceAction_Spawn, Action)
public:
    ObjectSlot Where;
    ObjectOutput Spawned;
    Ref<SceneObject> Prefab;
    /// Not used: it is always one.
    int32_t Number = 1;
    Trigger Finished;

    // Lets the graph go on without placing anything, and Spawned keeps its former value.
    void TestMe() { Finished(); }

    void Spawn() {
        const SceneObject* place = Where.Find();
        // Without a place or a template, Finished doesn't fire, so the nodes behind it never run
        // without a new copy.
        if (!place) return Debug::LogError("Missing locator!");
        if (!Prefab) return Debug::LogError("{0} has no template to place", GetLogName());
        // No parent is passed, unlike in RunSequence. The copy takes the place's position and
        // rotation once and isn't tied to it afterwards.
        SceneObject& copy = Clone(*Prefab);
        copy.SetPosition(place->GetPosition());
        copy.SetRotation(place->GetRotation());
        // Set before Finished, so that the nodes it triggers already find the new copy.
        Spawned.Set(&copy);
        Finished();
    }
};

DESCRIBE_MEMBERS(SequenceAction_DestroyGameObject, Target, Out, Destroy)
DESCRIBE_MEMBERS(SequenceAction_FindChildByName, Parent, Child, Name, Out, In)
DESCRIBE_MEMBERS(SequenceAction_Lerp, From, To, Target, Duration, useScale, scaleTarget, Finished, Start)
DESCRIBE_MEMBERS(SequenceAction_LockPositionRotation, Target, _lockHeight, _lockLocalHeight, _onlyRotateAroundX,
                 _onlyRotateAroundY, _onlyRotateAroundZ, _started, Start)
DESCRIBE_MEMBERS(SequenceAction_Rotate, X, Y, Z, Target, Rotate)
DESCRIBE_MEMBERS(SequenceAction_SendMessage, functionName, target, arg, Finished, Fire)
DESCRIBE_MEMBERS(SequenceAction_SetLayer, Target, Layer, Finished, SetLayer)
DESCRIBE_MEMBERS(SequenceAction_SetPosition, Target, _newPosition, _newRotation, _local, _setRotation, Finished, Start)
DESCRIBE_MEMBERS(SequenceAction_Spawn, Where, Spawned, Prefab, Number, Finished, TestMe, Spawn)

static const MenuItem items[] = {
    {SequenceAction_DestroyGameObject::StaticClass(), "Actions/Destroy GameObject"},
    {SequenceAction_FindChildByName::StaticClass(), "Actions/Find Child By Name"},
    {SequenceAction_Lerp::StaticClass(), "Actions/Lerp"},
    {SequenceAction_LockPositionRotation::StaticClass(), "Actions/Lock Position Rotation"},
    {SequenceAction_Rotate::StaticClass(), "Actions/Rotate"},
    {SequenceAction_SendMessage::StaticClass(), "Actions/Send Message"},
    {SequenceAction_SetLayer::StaticClass(), "Actions/Set Layer"},
    {SequenceAction_SetPosition::StaticClass(), "Actions/Set Position"},
    {SequenceAction_Spawn::StaticClass(), "Actions/Spawn"},
};

}  // namespace QZ::Sequence
