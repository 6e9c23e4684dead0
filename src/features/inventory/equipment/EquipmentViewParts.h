#pragma once

#include "playerdata/widgets/UIServerRequest.h"

namespace engine {
class BoxCollider;
}

namespace game {

/// Shows and hides the popup with a hero's attributes. No screen has it yet.
class EquipmentViewAttributeInfo : public Component {
    DESCRIBE(EquipmentViewAttributeInfo, Component)
public:
    Ref<SceneObject> AttibutePopup;

    void OnPopAtrributeInfo() { AttibutePopup->SetActive(true); }
    void ClosePop() { AttibutePopup->SetActive(false); }
};

/// Binds the five equipment slots to a position. The value at this lookup's path is the position's path.
class EquipmentViewFinalDataIDSet : public DataLookup {
    DESCRIBE(EquipmentViewFinalDataIDSet, DataLookup)
public:
    Ref<DataLookup> m_Head, m_Armor, m_Weapon, m_Brooch, m_Medal;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// Names an area for dropping items that the player puts on. Nothing reads it yet.
class EquipmentViewSelectionDropTargetHandler : public Component {
    DESCRIBE(EquipmentViewSelectionDropTargetHandler, Component)
public:
    Ref<BoxCollider> SelectionDropTarget;

    /// Null if there is none.
    static EquipmentViewSelectionDropTargetHandler* Instance();
    void OnStarted() override;
};

class EquipmentViewSoundHandler : public Component {
    DESCRIBE(EquipmentViewSoundHandler, Component)
public:
    std::string SellItemSucceedSound = "UI/Inventory/Sell";
    std::string StatsBarOpen = "UI/Inventory/StatsPanel/Open";
    std::string StatsBarClose = "UI/Inventory/StatsPanel/Close";

    void OnSellFinished(QZ::Lumox::Response& response);
    /// For a panel that slides; no screen has one yet. Plays no sound for the first slide after the panel was shown,
    /// since that is only its initial positioning.
    void OnStatsSlide();
    void OnEnabled() override { m_FirstOnLoad = true; }

private:
    bool m_IsStatsBarOn = false;
    bool m_FirstOnLoad = true;
};

}  // namespace game
