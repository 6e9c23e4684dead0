#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/Collider.h"
#include "playerdata/widgets/slots/GAMUIBindableItemDataLookup.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"

namespace game {

/// The area of a screen on which a dropped gem counts as put in.
class SocketViewSelectionDropTargetHandler : public Component {
    DESCRIBE(SocketViewSelectionDropTargetHandler, Component)
public:
    Ref<BoxCollider> SelectionDropTarget;
};

/// Orders slots by their distance from a place, the nearest first.
struct UIBindableItemDataLookupDistanceComparer {
    Vec3 mPosition{0};

    bool operator()(const UIBindableItemDataLookup* a, const UIBindableItemDataLookup* b) const;
};

/// What the cells and slots of the socketing and combining screens share: how a gem finds a free slot.
class GemItem : public GAMUIBindableItemDataLookup {
    DESCRIBE(GemItem, GAMUIBindableItemDataLookup)
public:
    bool TypeEquals(int32_t type) const;

    UIBindableItemDataLookup* OnStopDrag(SceneObject* dropTarget, bool predictDestinationOnly) override;
    void OnDoubleClickSelection() override;

protected:
    enum class Gesture { Drag, Click };

    /// The text id of why no slot takes this gem; empty if the free ones do.
    virtual std::string FindObjection() const = 0;
    virtual void TellObjection(const std::string& textId, Gesture gesture) const = 0;
    /// Gives the slot, or null if it refuses the gem.
    virtual UIBindableItemDataLookup* MoveInto(UIBindableItemDataLookup& slot, Gesture gesture) = 0;

    /// The nearest free slot for a drag, the first for a click. Null, with a message unless quiet, if there is none.
    UIBindableItemDataLookup* FindAvailableSlot(Gesture gesture, bool isQuiet = false) const;
    /// A cell of the list that shows a gem and isn't busy.
    bool CanBeChosen() const;
    void HandleStartDrag() override;

    static constexpr char kNoFreeSlot[] = "ID_GEM_NO_SOCKET";

private:
    bool IsOnSocketArea(const SceneObject* dropTarget) const;
};

}  // namespace game
