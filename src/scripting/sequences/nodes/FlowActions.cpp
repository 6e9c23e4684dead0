// Actions that control other nodes and sequences.

#include "content/assets/Assets.h"
#include "content/assets/Bundles.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "scripting/sequences/Component.h"
#include "scripting/sequences/Pins.h"
#include "scripting/sequences/nodes/Events.h"

namespace QZ::Sequence {

// Finishes within the call: Fire never activates the node, so there is nothing to wait for.
class SequenceAction_DebugMessage : public Action {
    DESCRIBE(SequenceAction_DebugMessage, Action)
public:
    std::string Text;
    Trigger Finished;

    void Fire() {
        LogWarning(Text);
        Finished();
    }
};

class SequenceAction_Print : public Action {
    DESCRIBE(SequenceAction_Print, Action)
public:
    std::string Message;
    // For trying out the editor.
    int32_t Test = 1;
    NumberSlot V;
    Trigger Finished;

    void Test2() { Activate(); }
    void Print() {
        LogInfo(Message);
        Finished();
    }
};

/// Raises an event by its name, in all running sequences.
class SequenceAction_FireGameEvent : public Action {
    DESCRIBE(SequenceAction_FireGameEvent, Action)
public:
    std::string GameEventName;
    Trigger Out;

    void FireGameEvent() {
        // The name goes along as the value, which each SequenceEvent_GameEvent compares with its
        // own eventName. There is no instigator to pass on.
        Event::Activate(nullptr, GameEventName, SequenceEvent_GameEvent::StaticClass());
        Out();
    }
};

// Requests a bundle and then polls for it, so the graph goes on only when the bundle is there.
class SequenceAction_LoadBundle : public Action {
    DESCRIBE(SequenceAction_LoadBundle, Action)
public:
    std::string BundleName;
    Trigger Finished;

    void Load() {
        Assets::LoadBundle(BundleName);
        // Finished is left to Update even if the bundle is loaded already, so there is one path to
        // it.
        Activate();
    }

    bool Update() override {
        // True keeps the action active for another look, false ends it.
        if (!Assets::IsBundleLoaded(BundleName)) return true;
        Finished();
        return false;
    }
};

/// Creates another sequence in the scene, and waits until it was destroyed. The sequence doesn't start by itself: its
/// template must see to that.
class SequenceAction_RunSequence : public Action {
    DESCRIBE(SequenceAction_RunSequence, Action)
public:
    std::string sequenceName;
    ObjectSlot Sequence;
    Trigger Finished;
    Trigger Started;

    void RunSequence() {
        const auto* prefab = Assets::Load<SceneObject>("Prefab_Sequences/" + sequenceName);
        // Without a template neither Started nor Finished fires, and the graph doesn't go on from
        // here.
        if (!prefab) return Debug::LogError("Unable to find sequence {0} in Prefab_Sequences", sequenceName);
        // Placed sequences are gathered under one parent, which is found by its name and created
        // by the first run that needs it.
        SceneObject* parent = SceneObject::FindInScene(Component::kPlacedSequences);
        if (!parent) parent = &SceneObject::Create(Component::kPlacedSequences);
        SceneObject& copy = Clone(*prefab, parent);
        // Name, position and angles are set after cloning, so the copy carries the template's name
        // and stands at the origin, whatever position the template has.
        copy.SetName(prefab->GetName());
        copy.SetPosition(Vec3(0));
        copy.SetAngles(Vec3(0));
        // Update watches this reference. Another run replaces it, and from then on only the newer
        // copy is waited for.
        sequence = &copy;
        Started();
        Sequence.Set(sequence.Get());
        Activate();
    }

    bool Update() override {
        // The reference tests false once the object is destroyed, and that is the signal to
        // finish.
        if (sequence) return true;
        Finished();
        return false;
    }

private:
    Ref<SceneObject> sequence;
};

// Counts down by the clock's delta while it is active. With an Interval of 2 and steps of 0.5,
// RemainingTime becomes 1.5, 1, 0.5 and 0, and OnTimer fires on the fourth step.
class SequenceAction_Timer : public Action {
    DESCRIBE(SequenceAction_Timer, Action)
public:
    /// In seconds; read at each start.
    NumberSlot Interval;
    NumberSlot RemainingTime;
    bool OneShot = false;
    Trigger OnTimer;

    void Start() {
        remaining = Interval.Get();
        Continue();
    }
    // Only sets the flag: the next Update sees it and ends the action.
    void Stop() { isRunning = false; }
    void Pause() { isPaused = true; }
    // Goes on from the time that remained, also after Stop, since only Start reads the Interval.
    // It activates again because a stopped timer is no longer updated.
    void Continue() {
        isRunning = true;
        isPaused = false;
        Activate();
    }

    bool Update() override {
        // Tested before the pause, so that a paused timer can be stopped as well. A paused one
        // stays active but doesn't count.
        if (!isRunning) return false;
        if (isPaused) return true;
        remaining -= GetClock().delta;
        // Written before the test below, so nodes that OnTimer triggers see the final value, which
        // can be under 0.
        RemainingTime.Set(remaining);
        if (remaining > 0) return true;
        // An error in what it triggers mustn't end a repeating timer.
        Guarded(GetLogName(), [&] { OnTimer(); });
        if (OneShot) return false;
        // Each round begins with the full Interval, and the overshoot is dropped: with an Interval
        // of 1, a round that ended at -0.2 is followed by one of 1, not 0.8.
        Start();
        return true;
    }

    // With the flag cleared, an Update that still comes ends without counting or firing.
    void Dispose() override { isRunning = false; }

private:
    float remaining = 0;
    bool isRunning = false;
    bool isPaused = false;
};

// Running state, such as the timer's remaining time and flags or the copy that RunSequence waits
// for, isn't among the described members.
DESCRIBE_MEMBERS(SequenceAction_DebugMessage, Text, Finished, Fire)
DESCRIBE_MEMBERS(SequenceAction_Print, Message, Test, V, Finished, Test2, Print)
DESCRIBE_MEMBERS(SequenceAction_FireGameEvent, GameEventName, Out, FireGameEvent)
DESCRIBE_MEMBERS(SequenceAction_LoadBundle, BundleName, Finished, Load)
DESCRIBE_MEMBERS(SequenceAction_RunSequence, sequenceName, Sequence, Finished, Started, RunSequence)
DESCRIBE_MEMBERS(SequenceAction_Timer, Interval, RemainingTime, OneShot, OnTimer, Start, Stop, Pause, Continue)

static const MenuItem items[] = {
    {SequenceAction_DebugMessage::StaticClass(), "Actions/Print Debug Message"},
    {SequenceAction_Print::StaticClass(), "Actions/Print"},
    {SequenceAction_FireGameEvent::StaticClass(), "Actions/Fire Game Event"},
    {SequenceAction_LoadBundle::StaticClass(), "Actions/Load Bundle"},
    {SequenceAction_RunSequence::StaticClass(),
     "Actions/Run Sequence",
     {{.field = "sequenceName", .hint = "Sequence", .isEditable = false}}},
    {SequenceAction_Timer::StaticClass(), "Actions/Timer"},
};

}  // namespace QZ::Sequence
