#pragma once

#include "scripting/sequences/Node.h"

namespace QZ::Director {
class Component;
}

namespace QZ::Sequence {

/// Plays a timeline. It places a copy of the template when the sequence starts, and destroys it when that ends.
class SequenceAction_Director : public Action {
    DESCRIBE(SequenceAction_Director, Action)
public:
    /// Must have a Director::Component.
    Ref<SceneObject> DirectorData;
    /// The objects for the timeline's actors and cameras, in the order of its groups.
    std::vector<ObjectSlot> Groups;
    /// One for each event of the timeline, in the order of its GetEvents.
    std::vector<Trigger> Events;
    Trigger Started;
    Trigger Stopped;

    void Play();
    void Pause();
    void Resume();
    void Stop();

    Director::Component* GetTimeline() const { return timeline.Get(); }

    void Init() override;
    void Dispose() override;
    bool Update() override;

private:
    Ref<Director::Component> timeline;
};

/// Places copies of timelines below an object "Directors", without playing them. Copies from the previous run are
/// destroyed.
class SequenceAction_DirectorPool : public Action {
    DESCRIBE(SequenceAction_DirectorPool, Action)
public:
    std::vector<Ref<SceneObject>> DirectorData;
    Trigger Out;

    void Populate();
};

}  // namespace QZ::Sequence
