#include "scripting/directors/Component.h"

#include "engine/base/Describe.h"
#include "engine/base/system/Log.h"
#include "engine/frame/Clock.h"
#include "scripting/directors/DirectorNodes.h"
#include "scripting/directors/Tracks.h"

#include <algorithm>

namespace QZ {

DESCRIBE_MEMBERS(Director::Component, timeline, Play, Pause, Resume, Stop)

}  // namespace QZ

namespace QZ::Director {

/// Longer frames, such as the first one after a pause of the program, are limited to this.
constexpr double kLongestFrame = 1;

Component::Component() = default;
Component::~Component() = default;

void Component::OnCreated() {
    // The director's camera only copies their view. If enabled, they would cover the game's own camera.
    for (Camera* camera : GetSceneObject().GetAllBelow<Camera>()) camera->SetEnabled(false);
}

void Component::Bind(Sequence::SequenceAction_Director& newNode) {
    node = &newNode;
    eventNames = timeline.GetEvents();
    newNode.Events.assign(eventNames.size(), {});
}

void Component::FireEvent(const std::string& name) {
    const auto found = std::ranges::find(eventNames, name);
    if (!node || found == eventNames.end()) return;
    // Errors in the nodes that the event triggers must not stop the timeline.
    Guarded(GetLogName(), [&] { node->Events[found - eventNames.begin()](); });
}

void Component::Play() {
    isPaused = false;
    if (isPlaying) return;
    MakeInstances();
    playTime = 0;
    lastRealTime = GetClock().RealTime();
    isStopRequested = false;
    isPlaying = true;
    if (node) node->Started();
    // Its triggers may have stopped it.
    if (!isPlaying) return;
    OnPlay();
    UpdateTracks(0);
}

void Component::MakeInstances() {
    instances.clear();
    size_t input = 0;
    for (Group& group : timeline.Groups) {
        Value object;
        if (node && HasGroupInput(group.type)) {
            if (input < node->Groups.size()) object = node->Groups[input].GetValue();
            ++input;
        }
        instances.push_back(std::make_unique<GroupInstance>(*this, group, object));
    }
}

void Component::OnLateFrame() {
    const double now = GetClock().RealTime();
    const double step = std::min(now - std::exchange(lastRealTime, now), kLongestFrame);
    UpdateTracks(float(step));
}

void Component::UpdateTracks(float seconds) {
    if (!isPlaying) return;
    const float newTime = playTime + (IsPaused() ? 0 : seconds);
    playTime = std::min(newTime, timeline.Length);

    isUpdating = true;
    for (const auto& instance : instances) {
        bool hasWorked = false;
        Guarded(GetLogName(), [&] {
            instance->Update(playTime * kFPS);
            hasWorked = true;
        });
        // A track that fails would fail again in every frame.
        if (!hasWorked) isStopRequested = true;
    }
    isUpdating = false;
    if (newTime > timeline.Length || isStopRequested) Stop();
}

void Component::Stop(bool notify) {
    if (isUpdating) {
        isStopRequested = true;
        return;
    }
    if (!isPlaying) return;
    for (const auto& instance : instances) instance->Restore();
    instances.clear();
    isStopRequested = false;
    isPlaying = false;
    OnStop();
    if (node && notify) node->Stopped();
}

void Component::OnDestroyed() {
    // Else the scene would be left without its main camera, or in slow motion.
    Stop(false);
}

GroupInstance* Component::GetGroupInstanceById(int32_t id) const {
    for (const auto& instance : instances) {
        if (instance->GetGroup().id == id) return instance.get();
    }
    return nullptr;
}

}  // namespace QZ::Director
