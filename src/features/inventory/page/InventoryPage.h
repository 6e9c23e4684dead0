#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace engine {
class Label;
class Sprite;
class Toggle;
}  // namespace engine

namespace game {

class DynamicUISprite;

// A page with invented items, for testing icons and tabs. No screen has it yet.

namespace IconUtil {
/// Returns this many different icon names in random order, but at most 70.
std::vector<std::string> GenerateRandomIcon128(size_t count);
}  // namespace IconUtil

class InventoryItemRenderer : public Component {
    DESCRIBE(InventoryItemRenderer, Component)
public:
    Ref<DynamicUISprite> m_ItemIcon;
    Ref<Label> m_CountLabel;
    Ref<Sprite> m_LockSprite;

    void SetData(const std::string& icon);
};

class InventoryItemManager : public Component {
    DESCRIBE(InventoryItemManager, Component)
public:
    Ref<InventoryItemRenderer> m_ItemRenderer;

    void AddItem(const std::string& icon);
    void Clear();
    void Repostion();
    void UpdateItemIcon(int32_t index, const std::string& icon);

private:
    std::vector<Ref<InventoryItemRenderer>> m_item_list;
};

class InventoryPage : public Component {
    DESCRIBE(InventoryPage, Component)
public:
    Ref<InventoryItemManager> m_ItemManager;
    std::vector<Ref<Toggle>> m_TypeToggles;

    void OnItemTypeChange();
    void OnStarted() override;

private:
    bool m_first_selection = true;
};

/// The page's close button, which tells the game's state machine to leave the page.
class InventoryDialog : public Component {
    DESCRIBE(InventoryDialog, Component)
public:
    void OnCloseClicked();
};

/// Only holds references to a card's widgets. No screen has it yet.
class CardItem : public Component {
    DESCRIBE(CardItem, Component)
public:
    Ref<Sprite> BG;
    Ref<SceneObject> Lock;
    Ref<Label> UnLockPrice;
    Ref<SceneObject> Empty;
    Ref<SceneObject> Filled;
    Ref<Label> HandbookPartnerScore;
    Ref<DynamicUISprite> Icon;
    int32_t State = 0;
};

}  // namespace game
