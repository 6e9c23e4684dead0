#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/controls/CenterOnChild.h"
#include "features/common/items/UIGameItem.h"
#include "playerdata/widgets/DataLookup.h"

namespace game {

/// A level of luckstones on the carousel. Level 0 means that none is used.
class LuckstoneTypeItem : public DataLookup {
    DESCRIBE(LuckstoneTypeItem, DataLookup)
public:
    std::string itemKey = "0";
    /// Null for level 0.
    Ref<UIGameItem> item;

    /// Moves this item to the middle, and opens its tooltip.
    void OnItemClick();
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnStarted() override;
};

/// Stores the luckstone in the middle of the carousel in the player's data.
class EnchantLuckstoneSelector : public Component {
    DESCRIBE(EnchantLuckstoneSelector, Component)
public:
    static constexpr char kSelected[] = "enchant.selectLuckstone.itemKey";

    Ref<CenterOnChild> centring;

    LuckstoneTypeItem* selectedItem() const;
    bool IsDragging() const;
    void OnFrame() override;
};

/// Calls m_CallBack repeatedly while the button is held, at most once a frame. No screen has it yet.
class UIEnchantButton : public Component {
    DESCRIBE(UIEnchantButton, Component)
public:
    float deltTime = 0.25f;
    Handlers m_CallBack;

    void OnPress(bool pressed) override;
    void OnFrame() override;
    void OnDisabled() override { ispress = false; }

private:
    float pressTimer = 0;
    bool ispress = false;
};

}  // namespace game
