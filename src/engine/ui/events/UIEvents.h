#pragma once

#include "engine/base/Ref.h"
#include "engine/base/maths/Maths.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/events/Input.h"

namespace engine {

class EventCamera;

/// What a finger does on the screen, from its press to its release.
struct UITouch {
    int finger = 0;
    /// In pixels.
    Vec2 start{0};
    Vec2 position{0};
    /// What it pressed, what it drags (a drag item puts its copy here), and what lies below it now.
    Ref<SceneObject> pressed;
    Ref<SceneObject> dragged;
    Ref<SceneObject> current;
    /// The camera through which the press was seen.
    Ref<EventCamera> camera;
    bool isDragging = false;
    /// False once the touch has become a drag. Handlers may clear it, too.
    bool mayClick = true;
};

/// Dispatches touches, mouse and keys: finds the object that is meant, and calls the event hooks of its components in
/// this order:
///
///     a tap:   OnPress(true), OnPress(false), OnSelect(true), OnClick, and OnDoubleClick for the second of two
///     a drag:  OnPress(true), OnDragStart, OnDragOver on what lies below, OnDrag…, OnDragOut, OnDragEnd,
///              OnPress(false), OnDrop on what lies below
///
/// A press that becomes a drag gives no click, nor does one that ends beside the object. The object selected before
/// loses that at the press.
///
/// Who taps twice means the same thing twice. If the first tap has uncovered another object, the second one gives that
/// no click: see IsTooSoon.
class UIEvents {
public:
    /// The touch whose events are running, else null.
    static UITouch* CurrentTouch();
    /// Makes a drag of a press that hasn't moved yet.
    static void BeginDrag(int finger);

    /// Where the pointer was last, in pixels and in the world of the UI, and what lay there.
    static Vec2 LastPosition();
    static Vec3 LastWorldPosition();
    static SceneObject* LastHit();
    /// The camera that saw it.
    static EventCamera* LastCamera();

    /// True if a click on the object, at this place in pixels, would do nothing: it comes right after a click on
    /// another object at the same place. An object with a TakesQuickClicks is always ready.
    static bool IsTooSoon(const SceneObject& object, const Vec2& place);
    /// To be called when a cell of a list shows another entry, and when a screen closes: if the last click was in it,
    /// the player must first see what is there now, and the pause of IsTooSoon starts again.
    static void ForgetClick(const SceneObject& changed);

    /// True if a finger or the mouse is on the UI, and so not meant for the world behind.
    static bool IsOverUI();

    /// The object that keys go to.
    static SceneObject* Selected();
    static void Select(SceneObject* object);

    /// True if any EventCamera accepts keyboard input.
    static bool TakesKeys();
    /// The key whose event runs or ran last.
    static Key CurrentKey();
    static void SetCurrentKey(Key key);
};

}  // namespace engine
