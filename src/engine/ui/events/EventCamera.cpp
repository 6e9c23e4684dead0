/*
 * Lists event cameras from OnCreated to OnDestroyed, active or not, so that Exists can tell a
 * scene whose cameras are switched off from one without any. GetAll filters and sorts that list
 * anew on each call, and ForLayer takes its first match.
 */
#include "engine/ui/events/EventCamera.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"

#include <algorithm>

namespace engine {

DESCRIBE_MEMBERS(EventCamera, useMouse, useTouch, useKeyboard, eventMask)

static Global<std::vector<Ref<EventCamera>>> cameras;

EventCamera::EventCamera() {
    isOrthographic = true;
    orthographicSize = 1;
}

std::vector<EventCamera*> EventCamera::GetAll() {
    std::vector<EventCamera*> all;
    for (auto& camera : *cameras) {
        if (camera && camera->IsActiveAndEnabled()) all.push_back(camera.Get());
    }
    // The sort is stable, so cameras of equal depth stay in the order of their creation.
    std::ranges::stable_sort(all, std::greater(), &EventCamera::depth);
    return all;
}

bool EventCamera::Exists() {
    return std::ranges::any_of(*cameras, [](auto& camera) { return bool(camera); });
}

EventCamera* EventCamera::ForLayer(int layer) {
    for (EventCamera* camera : GetAll()) {
        if (camera->Sees(layer)) return camera;
    }
    return nullptr;
}

void EventCamera::OnCreated() {
    cameras->push_back(this);
}

void EventCamera::OnDestroyed() {
    std::erase(*cameras, Ref<EventCamera>(this));
}

}  // namespace engine
