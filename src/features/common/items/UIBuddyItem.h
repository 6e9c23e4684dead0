#pragma once

#include "features/common/items/UIGameItem.h"

namespace engine {
class Grid;
}

namespace game {

/// Shows the hero whose id is at a path of the player's data. Only updated when the object is enabled.
class UIBuddyItem : public Component {
    DESCRIBE(UIBuddyItem, Component)
public:
    Ref<UIGameItem> m_GameItem;
    std::string m_DataID;
    /// Optional.
    Ref<Grid> teamGrid;

    void OnEnabled() override;
};

/// Marks the position of a reward in a template.
class UIRewardItem : public Component {
    DESCRIBE(UIRewardItem, Component)
};

}  // namespace game
