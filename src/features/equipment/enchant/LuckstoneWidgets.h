#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/CenterOnChild.h"
#include "features/common/items/UIGameItem.h"
#include "playerdata/widgets/DataLookup.h"

namespace game {

/// One level of luckstones on the carousel; level 0 stands for none.
class LuckstoneTypeItem : public DataLookup {
    DESCRIBE(LuckstoneTypeItem, DataLookup)
public:
    std::string itemKey = "0";
    /// Null for level 0.
    Ref<UIGameItem> item;

    /// Brings it into the middle, or opens its tooltip if it is there.
    void OnItemClick();
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnStarted() override;
};

/// Writes the luckstone in the middle of the carousel into the player's data.
class EnchantLuckstoneSelector : public Component {
    DESCRIBE(EnchantLuckstoneSelector, Component)
public:
    static constexpr char kSelected[] = "enchant.selectLuckstone.itemKey";

    Ref<CenterOnChild> centring;

    LuckstoneTypeItem* selectedItem() const;
    bool IsDragging() const;
    void OnFrame() override;
};

/// Repeats its callbacks while it is held, at most once a frame.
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
