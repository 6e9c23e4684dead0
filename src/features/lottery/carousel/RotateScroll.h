#pragma once

#include "engine/ui/motion/Ease.h"
#include "features/lottery/carousel/RotateScrollCell.h"

#include <vector>

namespace game {

/// Shows cards on the front half of a tilted ring. The card in front is the largest and fully opaque. Dragging turns
/// the ring, which then snaps to the nearest card. Each card has two anchors at opposite points of the ring, so that
/// one of them is always in front.
class RotateScroll : public Component {
    DESCRIBE(RotateScroll, Component)
public:
    /// Optional. Copied for each anchor.
    Ref<SceneObject> m_TargetTemplate;
    /// The ring. Its parent object is tilted.
    Ref<SceneObject> RotateTransform;
    /// The parent of the cards. Must have at least one, which is copied.
    Ref<SceneObject> m_PageContainer;
    float R = 500;
    float ScaleMin = 0.6f;
    float ScaleMax = 1.2f;
    float AlphaMin = 0.6f;
    float AlphaMax = 1;
    int32_t DepthMin = 100;
    int32_t DepthMax = 200;
    float LeanAngle = -20;
    /// In degrees per pixel of a drag and per second.
    float smoothSpeed = 20;
    float RotateTime = 0.2f;
    Ease tweenType = Ease::InOutSine;

    const std::vector<UILotteryScrollItemData>& GetDataItems() const { return mDataItems; }
    /// The items are shown in the next frame, or by UpdateNow.
    void SetDataItems(std::vector<UILotteryScrollItemData> items);
    void UpdateNow();
    /// The visible cards, in the order of the items.
    const std::vector<Ref<RotateScrollCell>>& Cards() const { return mActivitys; }

    /// The index of the selected anchor.
    int32_t CurrentIndex() const { return current_index; }
    void Forward() { ScrollTo(current_index + 1); }
    void Back() { ScrollTo(current_index - 1); }
    void ScrollTo(int32_t index) { Select(index, RotateTime); }
    void ScrollImediatlyTo(int32_t index) { Select(index, 0.1f); }
    void Drag(Vec2 delta);
    void DragEnd();

    /// An anchor's position before the ring is tilted. z is between -R (back) and R (front).
    Vec3 GetPlace(const SceneObject& anchor) const;
    float GetAlpha(float z) const;
    float GetScale(float z) const;
    int32_t GetDepth(float z) const;

    void OnFrame() override { UpdateNow(); }
    void OnDrag(Vec2 delta) override { Drag(delta); }
    void OnDragEnd() override { DragEnd(); }

private:
    void RetireCards();
    void MakeAnchors();
    /// Null if m_PageContainer has no card to copy.
    RotateScrollCell* TakeCard();
    void Select(int32_t index, float seconds);
    void OnArrived();

    std::vector<UILotteryScrollItemData> mDataItems;
    std::vector<Ref<SceneObject>> Targets;
    std::vector<Ref<RotateScrollCell>> mPool;
    std::vector<Ref<RotateScrollCell>> mActivitys;
    bool mDirty = true;
    float deltaAngle = 0;
    int32_t current_index = 0;
    int32_t last_index = 0;
};

/// Forwards drags on its object to the RotateScroll above it.
class DragRotateScroll : public Component {
    DESCRIBE(DragRotateScroll, Component)
public:
    void OnDrag(Vec2 delta) override;
    void OnDragEnd() override;

private:
    RotateScroll* FindCarousel() const;
};

}  // namespace game
