#pragma once

#include "engine/scene/Component.h"
#include "gamedata/ShowItemData.h"

namespace game {

class UIDynamicShowItem;

/// A box that opens after a battle and shows the rewards.
class BoxRewardRatingZV : public Component {
    DESCRIBE(BoxRewardRatingZV, Component)
public:
    Ref<SceneObject> m_Container;
    Ref<UIDynamicShowItem> m_UIDynamicShowItem;
    Ref<SceneObject> m_BoxFXPos;
    /// Optional. The template of the box's effect.
    Ref<SceneObject> m_BoxFX;
    /// The delay in seconds between the effect and the items.
    float m_DelayTime = 2;
    /// True when all items are visible.
    bool ShowOK = false;

    /// Ignored if the box is already open.
    void InitData(const std::vector<ShowItemData>& items);
    void DestoryBOXFX();
    /// Closes the box, so that it can be used again.
    void Reset();

    void OnCreated() override { Reset(); }
    void OnDisabled() override { Reset(); }

private:
    Task OpenBox();

    std::optional<std::vector<ShowItemData>> m_ItemDatas;
    Ref<SceneObject> m_BoxFXInstance;
};

}  // namespace game
