#pragma once

#include "scripting/directors/Timeline.h"

#include <memory>

namespace QZ::Director {

class Component;

/// A playing track. SaveState stores the value that the track changes, and RestoreState puts it back.
class TrackInstance {
public:
    TrackInstance(Component& timeline, Track& track, const Group& group, SceneObject* target)
        : timeline(timeline), track(track), group(group), target(target) {}
    virtual ~TrackInstance() = default;

    virtual void SaveState() {}
    /// The time is in key frames, not in seconds.
    virtual void Update(float frameTime) = 0;
    virtual void RestoreState() {}

    const Track& GetTrack() const { return track; }

protected:
    Component& timeline;
    Track& track;
    const Group& group;
    Ref<SceneObject> target;
};

/// A track that interpolates between key frames.
class BlendableTrackInstance : public TrackInstance {
public:
    using TrackInstance::TrackInstance;
    void Update(float frameTime) final;

protected:
    /// The blend is 0 at the first key frame, and 1 at the second.
    virtual void Apply(float blend, const KeyFrameData& from, const KeyFrameData& to) = 0;
};

/// Null for kinds of tracks that have no effect.
std::unique_ptr<TrackInstance> MakeTrackInstance(Component& timeline, Track& track, const Group& group,
                                                 SceneObject* target);

/// A playing group, with its object.
class GroupInstance {
public:
    /// The input is the value that the sequence has assigned to the group.
    GroupInstance(Component& timeline, Group& group, const Value& input);

    void Update(float frameTime);
    void Restore();

    const Group& GetGroup() const { return group; }
    SceneObject* GetTarget() const { return target.Get(); }
    const std::vector<std::unique_ptr<TrackInstance>>& GetTracks() const { return tracks; }

private:
    const Group& group;
    Ref<SceneObject> target;
    std::vector<std::unique_ptr<TrackInstance>> tracks;
};

/// The state that the camera tracks of all timelines share.
namespace DirectorInformation {
/// The timelines whose camera was moved to the player's position.
std::vector<Ref<Component>>& LocalToWorldDirectors();
}  // namespace DirectorInformation

}  // namespace QZ::Director
