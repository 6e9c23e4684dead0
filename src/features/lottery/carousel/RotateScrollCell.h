#pragma once

#include "engine/scene/Component.h"
#include "features/lottery/UILotteryScrollItemData.h"

namespace engine {
class BoxCollider;
class TweenRotation;
}  // namespace engine

namespace game {

class RotateScroll;

/// A card of a RotateScroll. Its data is passed to the ILotteryPanel on or below its object. The first Panel fades with
/// the card's position.
class RotateScrollCell : public Component {
    DESCRIBE(RotateScrollCell, Component)
public:
    Ref<RotateScroll> m_RotateScroll;
    // Optional. Only enabled while the card is selected.
    Ref<BoxCollider> m_OneBtnCollider;
    Ref<BoxCollider> m_TenBtnCollider;
    Ref<BoxCollider> m_PreviewBtnCollider;
    Ref<SceneObject> m_NeedDisableObj;
    Ref<SceneObject> m_FxObj;
    /// Plays when the card is selected.
    Ref<TweenRotation> m_TweenRotation;

    /// Sets two opposite points of the ring. The card is always at the one in front.
    void SetAnchors(RotateScroll& carousel, SceneObject& first, SceneObject& second);
    const UILotteryScrollItemData& Data() const { return m_Data; }
    void SetData(const UILotteryScrollItemData& data);
    void UpdateEnable(bool state);
    void OnCellSelect(bool state, bool forward);

    void OnFrame() override;

private:
    Ref<SceneObject> m_PosAnchor1;
    Ref<SceneObject> m_PosAnchor2;
    UILotteryScrollItemData m_Data;
};

}  // namespace game
