#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/contacts/Collider.h"
#include "playerdata/widgets/slots/GAMUIBindableItemDataLookup.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"

namespace game {

/// The area of a screen in which a dropped gem is moved to a free slot.
class SocketViewSelectionDropTargetHandler : public Component {
    DESCRIBE(SocketViewSelectionDropTargetHandler, Component)
public:
    Ref<BoxCollider> SelectionDropTarget;
};

/// Sorts slots by their distance to a position, nearest first.
struct UIBindableItemDataLookupDistanceComparer {
    Vec3 mPosition{0};

    bool operator()(const UIBindableItemDataLookup* a, const UIBindableItemDataLookup* b) const;
};

/// Base of the gems in the screens for socketing and for combining. Finds a free slot for a gem.
class GemItem : public GAMUIBindableItemDataLookup {
    DESCRIBE(GemItem, GAMUIBindableItemDataLookup)
public:
    bool TypeEquals(int32_t type) const;

    UIBindableItemDataLookup* OnStopDrag(SceneObject* dropTarget, bool predictDestinationOnly) override;
    void OnDoubleClickSelection() override;

protected:
    enum class Gesture { Drag, Click };

    /// The text id of the reason why the gem can't be moved to any slot; empty if it can.
    virtual std::string FindObjection() const = 0;
    virtual void TellObjection(const std::string& textId, Gesture gesture) const = 0;
    /// Returns the slot, or null if the gem can't be moved there.
    virtual UIBindableItemDataLookup* MoveInto(UIBindableItemDataLookup& slot, Gesture gesture) = 0;

    /// The nearest free slot for a drag, or the first one for a click. If there is none, returns null and, unless
    /// isQuiet is set, shows a message.
    UIBindableItemDataLookup* FindAvailableSlot(Gesture gesture, bool isQuiet = false) const;
    /// True for a gem in the list that isn't being moved.
    bool CanBeChosen() const;
    void HandleStartDrag() override;

    static constexpr char kNoFreeSlot[] = "ID_GEM_NO_SOCKET";

private:
    bool IsOnSocketArea(const SceneObject* dropTarget) const;
};

}  // namespace game
