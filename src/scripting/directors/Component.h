#pragma once

#include "scripting/directors/Timeline.h"

#include <memory>

namespace QZ::Sequence {
class SequenceAction_Director;
}

namespace QZ::Director {

class GroupInstance;

/// Plays a timeline in real time. Sequences place it by a SequenceAction_Director, which also hears its events.
class Component : public engine::Component {
    DESCRIBE(Component, engine::Component)
public:
    Component();
    ~Component() override;

    /// Not to be edited while it plays.
    Timeline timeline;

    /// Connects each event of the timeline to a trigger of the node.
    void Bind(Sequence::SequenceAction_Director& node);

    /// Plays from the start, or resumes a paused timeline.
    void Play();
    void Pause() { isPaused = true; }
    void Resume() { isPaused = false; }
    /// Puts back what the tracks have changed. With notify, the node fires its Stopped trigger.
    void Stop(bool notify = true);

    bool IsPlaying() const { return isPlaying; }
    virtual bool IsPaused() const { return isPaused; }
    /// In seconds.
    float GetPlayTime() const { return playTime; }
    void SetPlayTime(float seconds) { playTime = seconds; }
    /// Advances the time by some seconds and updates all tracks.
    void UpdateTracks(float seconds);
    void FireEvent(const std::string& name);

    /// One for each group while it plays.
    const std::vector<std::unique_ptr<GroupInstance>>& GetInstances() const { return instances; }
    GroupInstance* GetGroupInstanceById(int32_t id) const;
    /// The camera that shows the timeline while a director track plays; otherwise null.
    SceneObject* GetDirectorCamera() const { return directorCamera.Get(); }
    void SetDirectorCamera(SceneObject* camera) { directorCamera = camera; }

    void OnCreated() override;
    void OnLateFrame() override;
    void OnDestroyed() override;

protected:
    virtual void OnPlay() {}
    virtual void OnStop() {}

private:
    void MakeInstances();

    Ref<Sequence::SequenceAction_Director> node;
    /// In the order of the node's triggers.
    std::vector<std::string> eventNames;
    std::vector<std::unique_ptr<GroupInstance>> instances;
    Ref<SceneObject> directorCamera;
    bool isPlaying = false;
    bool isPaused = false;
    /// True while the tracks are updated: a stop has to wait until then.
    bool isUpdating = false;
    bool isStopRequested = false;
    float playTime = 0;
    /// The real time of the last frame.
    double lastRealTime = 0;
};

}  // namespace QZ::Director
