#pragma once

#include "scripting/directors/Timeline.h"

#include <memory>

namespace QZ::Director {

class Component;

/// A track that plays. It begins by noting what it will change.
class TrackInstance {
public:
    TrackInstance(Component& timeline, Track& track, const Group& group, SceneObject* target)
        : timeline(timeline), track(track), group(group), target(target) {}
    virtual ~TrackInstance() = default;

    virtual void SaveState() {}
    /// The time counts in key frames.
    virtual void Update(float frameTime) = 0;
    virtual void RestoreState() {}

    const Track& GetTrack() const { return track; }

protected:
    Component& timeline;
    Track& track;
    const Group& group;
    Ref<SceneObject> target;
};

/// One that goes from the value of a key frame to that of the next.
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

/// A group that plays, with the object that it is about.
class GroupInstance {
public:
    /// The input is what the sequence gives the group.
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

/// What the camera tracks of all timelines share.
namespace DirectorInformation {
/// Those whose camera has been put into the player's place.
std::vector<Ref<Component>>& LocalToWorldDirectors();
}  // namespace DirectorInformation

}  // namespace QZ::Director
