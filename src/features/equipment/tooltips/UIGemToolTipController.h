#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "features/common/items/EqualEnableDataLookup.h"
#include "features/common/items/UIGameItem.h"
#include "features/common/items/UIShowItem.h"
#include "gamedata/templates/CharacterConstants.h"
#include "gamedata/templates/ItemTemplates.h"
#include "shell/events/InventoryEvents.h"

namespace game {

/// Describes the gem that the tooltip is about.
class UIGemToolTipController : public Component {
    DESCRIBE(UIGemToolTipController, Component)
public:
    Ref<UIGameItem> m_GameItem;
    Ref<Label> m_AttributeLabel, m_GemDesc;
    /// Shown for a gem in the bag, for one in a combine slot, and for one in a socket.
    Ref<SceneObject> whileInBag, whileChosen, whileSocketed;

    // An unknown kind counts as health.
    static std::string GetAttributeTypeName(const std::string& kind);
    static CharacterConstants::eCombatAttribute GetAttributeEnum(const std::string& kind);
    void OnLoadClick();
    void GoToCombineView();

    void OnEnabled() override;

private:
    void Close() const;
};

/// The gem in one socket of the piece that a tooltip is about; hides its item without one.
class EquipTooltipViewGemItem : public Component {
    DESCRIBE(EquipTooltipViewGemItem, Component)
public:
    int m_GemIndex = 0;
    /// The path of the gem in socket 0.
    std::string m_InventoryPath = "inventory.{{tooltip.target}.slot[0].gem_id}";
    Ref<UIShowItem> m_Gem;
    Ref<Label> m_AttriName, m_AttriValue;

    std::string GetGemPath() const;
    static int32_t GetGemAttr(const GemItemTemplate& gem);
    void OnEnabled() override;
};

/// While its value matches, hides two buttons as long as the combining screen is open.
class GemButtonSetting : public EqualEnableDataLookup {
    DESCRIBE(GemButtonSetting, EqualEnableDataLookup)
public:
    Ref<SceneObject> UninstallButton, UpdateButton;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
