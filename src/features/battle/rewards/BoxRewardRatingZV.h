#pragma once

#include "engine/scene/Component.h"
#include "gamedata/ShowItemData.h"

namespace game {

class UIDynamicShowItem;

/// The box that opens after a battle and gives out the items.
class BoxRewardRatingZV : public Component {
    DESCRIBE(BoxRewardRatingZV, Component)
public:
    Ref<SceneObject> m_Container;
    Ref<UIDynamicShowItem> m_UIDynamicShowItem;
    Ref<SceneObject> m_BoxFXPos;
    /// Optional; the template of the effect.
    Ref<SceneObject> m_BoxFX;
    /// Seconds between the effect and the items.
    float m_DelayTime = 2;
    /// All items have appeared.
    bool ShowOK = false;

    /// Does nothing while it holds items.
    void InitData(const std::vector<ShowItemData>& items);
    void DestoryBOXFX();
    /// Shuts the box for the next battle.
    void Reset();

    void OnCreated() override { Reset(); }
    void OnDisabled() override { Reset(); }

private:
    Task OpenBox();

    std::optional<std::vector<ShowItemData>> m_ItemDatas;
    Ref<SceneObject> m_BoxFXInstance;
};

}  // namespace game
