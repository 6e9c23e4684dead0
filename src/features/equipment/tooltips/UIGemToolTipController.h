#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Label.h"
#include "features/common/items/EqualEnableDataLookup.h"
#include "features/common/items/UIGameItem.h"
#include "features/common/items/UIShowItem.h"
#include "gamedata/templates/economy/ItemTemplates.h"
#include "gamedata/templates/heroes/CharacterConstants.h"
#include "shell/events/InventoryEvents.h"

namespace game {

/// Shows the gem of the current tooltip.
class UIGemToolTipController : public Component {
    DESCRIBE(UIGemToolTipController, Component)
public:
    Ref<UIGameItem> m_GameItem;
    Ref<Label> m_AttributeLabel, m_GemDesc;
    /// Shown for a gem in the bag, in a slot for combining, and in a socket.
    Ref<SceneObject> whileInBag, whileChosen, whileSocketed;

    // Both treat an unknown type as health.
    static std::string GetAttributeTypeName(const std::string& kind);
    static CharacterConstants::eCombatAttribute GetAttributeEnum(const std::string& kind);
    void OnLoadClick();
    void GoToCombineView();

    void OnEnabled() override;

private:
    void Close() const;
};

/// Shows the gem in one socket of a tooltip's piece. Hidden if there is none.
class EquipTooltipViewGemItem : public Component {
    DESCRIBE(EquipTooltipViewGemItem, Component)
public:
    int m_GemIndex = 0;
    /// The path of the inventory id of the gem in socket 0. The 0 is replaced by m_GemIndex.
    std::string m_InventoryPath = "{tooltip.target}.slot[0].gem_id";
    Ref<UIShowItem> m_Gem;
    Ref<Label> m_AttriName, m_AttriValue;

    std::string GetGemPath() const;
    static int32_t GetGemAttr(const GemItemTemplate& gem);
    void ShowGem();
};

/// If the value matches, the two buttons are hidden while the screen for combining gems is open. No screen has it yet.
class GemButtonSetting : public EqualEnableDataLookup {
    DESCRIBE(GemButtonSetting, EqualEnableDataLookup)
public:
    Ref<SceneObject> UninstallButton, UpdateButton;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
