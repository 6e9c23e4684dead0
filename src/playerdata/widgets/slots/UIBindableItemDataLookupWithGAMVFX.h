#pragma once

#include "playerdata/widgets/slots/UIBindableItemWithLazyDragDataLookup.h"

namespace engine {
class Sprite;
}

namespace game {

/// A slot whose moves can be seen: the item flies to where it goes, and only then is the move made. While it is
/// dragged, the slot that would get it is highlighted.
class UIBindableItemDataLookupWithGAMVFX : public UIBindableItemWithLazyDragDataLookup {
    DESCRIBE(UIBindableItemDataLookupWithGAMVFX, UIBindableItemWithLazyDragDataLookup)
public:
    /// Templates of the effects behind an item that floats or flies, and of the trail on a longer way.
    Ref<SceneObject> backgroundVFXPrefab;
    Ref<SceneObject> trailVFXPrefab;
    /// Seconds of a longer way.
    float flyingTimer = 0.3f;
    Ref<Sprite> highlight;

    void SetHighlight(bool isOn);
    /// Turns off the highlight of the slot on that object, if it has one.
    static void DeactiveItemHighlight(SceneObject& object);

    void DefferedInteraction(UIBindableItemDataLookup* destination, const Delegate<void()>& onComplete) override;
    /// The same; without showFlight the item is there at once.
    void DefferedInteractionEx(UIBindableItemDataLookup* destination, const Delegate<void()>& onComplete,
                               bool showFlight);
    /// Only shows an item flying to a slot: the one that the finger has, or else this one's, which then starts below
    /// the given object.
    void FlyAnimEx(UIBindableItemDataLookup& destination, SceneObject& parent);
    /// The same below the object that the items of moves fly below.
    void FlyAnim(UIBindableItemDataLookup& destination);

    void OnDisabled() override;
    void OnFocusChanged(bool hasFocus) override;

protected:
    void HandleStartDrag() override;
    void HandleOnDragEvent() override;
    SceneObject* GetLostDropTarget() const override { return &GetSceneObject(); }
    /// Below which the items of moves fly. Without it, they are there at once.
    virtual SceneObject* GetFlightParent() const;
    /// The picture of the item that will fly, while it can still be changed.
    virtual void PrepareFlyingCopy(UIBindableItemDataLookup& /*copy*/) {}

private:
    SceneObject& MakePicture(SceneObject& parent);
    void Fly(UIBindableItemDataLookup& destination, SceneObject& parent, const Delegate<void()>& onArrived);
    void NotifyFlyAnimComplete();
    void Highlight(UIBindableItemDataLookupWithGAMVFX* slot);

    /// The slot that is highlighted as the destination of this one's item.
    Ref<UIBindableItemDataLookupWithGAMVFX> targetItem;
    /// What makes the present move.
    Delegate<void()> pendingDefferedInteractionOnComplete;
    int moveCount = 0;
    bool isMoving = false;
};

}  // namespace game
