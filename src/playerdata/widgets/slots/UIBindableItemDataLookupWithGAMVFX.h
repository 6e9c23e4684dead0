#pragma once

#include "playerdata/widgets/slots/UIBindableItemWithLazyDragDataLookup.h"

namespace engine {
class Sprite;
}

namespace game {

/// A slot with animated moves: the item flies to its destination, and only then is the move made. During a drag, the
/// slot that would get the item is highlighted.
class UIBindableItemDataLookupWithGAMVFX : public UIBindableItemWithLazyDragDataLookup {
    DESCRIBE(UIBindableItemDataLookupWithGAMVFX, UIBindableItemWithLazyDragDataLookup)
public:
    /// Templates of the effect behind a floating or flying item, and of the trail of long flights.
    Ref<SceneObject> backgroundVFXPrefab;
    Ref<SceneObject> trailVFXPrefab;
    /// The duration of a long flight in seconds.
    float flyingTimer = 0.3f;
    Ref<Sprite> highlight;

    void SetHighlight(bool isOn);
    /// Turns off the highlight of the slot on that object, if it has one.
    static void DeactiveItemHighlight(SceneObject& object);

    void DefferedInteraction(UIBindableItemDataLookup* destination, const Delegate<void()>& onComplete) override;
    /// The same; without showFlight the item is there at once.
    void DefferedInteractionEx(UIBindableItemDataLookup* destination, const Delegate<void()>& onComplete,
                               bool showFlight);
    /// Only shows an item flying to a slot: the dragged copy, or else a copy of this slot's item, which becomes a child
    /// of parent.
    void FlyAnimEx(UIBindableItemDataLookup& destination, SceneObject& parent);
    /// The same with the result of GetFlightParent() as parent.
    void FlyAnim(UIBindableItemDataLookup& destination);

    void OnDisabled() override;
    void OnFocusChanged(bool hasFocus) override;

protected:
    void HandleStartDrag() override;
    void HandleOnDragEvent() override;
    SceneObject* GetLostDropTarget() const override { return &GetSceneObject(); }
    /// The parent of flying items. If null, items arrive at once.
    virtual SceneObject* GetFlightParent() const;
    /// Lets derived classes change the item's picture before it flies.
    virtual void PrepareFlyingCopy(UIBindableItemDataLookup& /*copy*/) {}

private:
    SceneObject& MakePicture(SceneObject& parent);
    void Fly(UIBindableItemDataLookup& destination, SceneObject& parent, const Delegate<void()>& onArrived);
    void NotifyFlyAnimComplete();
    void Highlight(UIBindableItemDataLookupWithGAMVFX* slot);

    /// The highlighted slot, which would get this slot's item.
    Ref<UIBindableItemDataLookupWithGAMVFX> targetItem;
    /// Makes the current move, when the item has arrived.
    Delegate<void()> pendingDefferedInteractionOnComplete;
    int moveCount = 0;
    bool isMoving = false;
};

}  // namespace game
