/*
 * Decides whether a press is a drag in one expected direction and runs the handlers to match.
 * OnPress notes the start, OnFrame classifies the movement once it is long enough, and the verdict
 * holds until the release.
 */
#include "features/inventory/slots/DragEventDispatcher.h"

#include "engine/base/Describe.h"
#include "engine/ui/events/UIEvents.h"

#include <cmath>

namespace game {

DESCRIBE_MEMBERS(DragEventDispatcher, onDragStartFunc, onDragFunc, onDragEndFunc)
DESCRIBE_MEMBERS(DragClassifyEventDispatcher, onDragStartFunc, onDragFunc, onDragEndFunc, eDragDirection, MIN_DISTANCE,
                 MIN_ANGLE)

static Vec3 ToVector(DragDirection direction) {
    switch (direction) {
        case DragDirection::Left: return {-1, 0, 0};
        case DragDirection::Right: return {1, 0, 0};
        case DragDirection::Up: return {0, 1, 0};
        default: return {0, -1, 0};
    }
}

void DragClassifyEventDispatcher::OnPress(bool isPressed) {
    if (isPressed) startClickPosition = UIEvents::LastWorldPosition();
    else OnThisDragEnd();
    isPress = isPressed;
}

void DragClassifyEventDispatcher::OnThisDragEnd() {
    // Stored before the handlers run, because they may ask WasRecognised.
    wasRecognised = std::exchange(eDragType, DRAG_TYPE::NONE) == DRAG_TYPE::DRAGE_MODEL;
    onDragEndFunc();
}

void DragClassifyEventDispatcher::OnFrame() {
    if (!isPress) return;
    if (eDragType == DRAG_TYPE::NONE) Classify();
    if (eDragType == DRAG_TYPE::DRAGE_MODEL) OnThisDrag();
}

void DragClassifyEventDispatcher::Classify() {
    const Vec3 way = UIEvents::LastWorldPosition() - startClickPosition;
    // The type stays NONE, so the next frame tries again.
    if (glm::length(way) <= MIN_DISTANCE) return;
    // The dot product of two unit vectors is the cosine of their angle. With 15 degrees it must
    // exceed about 0.966.
    const bool isOnCourse = glm::dot(Normalize(way), ToVector(eDragDirection)) > std::cos(glm::radians(MIN_ANGLE));
    eDragType = isOnCourse ? DRAG_TYPE::DRAGE_MODEL : DRAG_TYPE::OTHER;
    if (isOnCourse) OnThisDragStart();
}

}  // namespace game
