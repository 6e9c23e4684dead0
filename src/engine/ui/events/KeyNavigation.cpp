/*
 * Moves the selection to the neighbour that a key points to. Without a neighbour, or with one that
 * is inactive in the tree, the selection stays as it is.
 */
#include "engine/ui/events/KeyNavigation.h"

#include "engine/base/Describe.h"
#include "engine/ui/events/UIEvents.h"

namespace engine {

DESCRIBE_MEMBERS(KeyNavigation, up, down, left, right)

void KeyNavigation::OnKey(Key key) {
    SceneObject* next = IsActiveAndEnabled() ? Next(key) : nullptr;
    if (next && next->IsActiveInTree()) UIEvents::Select(next);
}

SceneObject* KeyNavigation::Next(Key key) const {
    switch (key) {
        case Key::Up: return up.Get();
        case Key::Down: return down.Get();
        case Key::Left: return left.Get();
        case Key::Right: return right.Get();
        case Key::Tab:
            // Shift+Tab goes up, or left if up isn't set; Tab alone goes down, or else right.
            if (GetInput().IsDown(Key::Shift)) return up ? up.Get() : left.Get();
            return down ? down.Get() : right.Get();
        default: return nullptr;
    }
}

}  // namespace engine
