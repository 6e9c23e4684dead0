/*
 * Small helpers for the equipment screen: a binder for the equipment slots, a drop area and the
 * sounds. They work independently of each other. The binder follows a path stored in the player's
 * data, while the sound handler is driven by replies to requests and by slides of the stats panel.
 */
#include "features/inventory/equipment/EquipmentViewParts.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/stage/contacts/Collider.h"
#include "shell/audio/CorvaneAudio.h"

namespace game {

DESCRIBE_MEMBERS(EquipmentViewAttributeInfo, AttibutePopup, OnPopAtrributeInfo, ClosePop)
DESCRIBE_MEMBERS(EquipmentViewFinalDataIDSet, m_Head, m_Armor, m_Weapon, m_Brooch, m_Medal)
DESCRIBE_MEMBERS(EquipmentViewSelectionDropTargetHandler, SelectionDropTarget)
DESCRIBE_MEMBERS(EquipmentViewSoundHandler, SellItemSucceedSound, StatsBarOpen, StatsBarClose, OnSellFinished,
                 OnStatsSlide)

static Global<Ref<EquipmentViewSelectionDropTargetHandler>> dropTarget;

void EquipmentViewFinalDataIDSet::OnLookupUpdate(const std::string& dataID, const Value&) {
    if (dataID.empty()) return;
    const auto position = GetDefaultLookupData<std::string>();
    const std::pair<Ref<DataLookup>, const char*> slots[] = {
        {m_Head, "Head"}, {m_Armor, "Armor"}, {m_Weapon, "Weapon"}, {m_Brooch, "Brooch"}, {m_Medal, "Medal"}};
    // A position path "a.b" binds the head slot to "a.b.equippedItems.Head". Without a position,
    // every slot gets an empty path, so none keeps pointing at the previous one.
    for (const auto& [slot, type] : slots)
        slot->SetDefaultDataID(position.empty() ? "" : position + ".equippedItems." + type);
}

EquipmentViewSelectionDropTargetHandler* EquipmentViewSelectionDropTargetHandler::Instance() {
    return dropTarget->Get();
}

void EquipmentViewSelectionDropTargetHandler::OnStarted() {
    *dropTarget = this;
}

void EquipmentViewSoundHandler::OnSellFinished(QZ::Lumox::Response& response) {
    if (response.sucessful) CorvaneAudio::PostEvent(SellItemSucceedSound);
}

void EquipmentViewSoundHandler::OnStatsSlide() {
    // The exchange reads and clears the flag in one step. After enabling, the first slide is
    // silent and leaves m_IsStatsBarOn alone; from the closed state, the second plays StatsBarOpen
    // and the third StatsBarClose.
    if (std::exchange(m_FirstOnLoad, false)) return;
    CorvaneAudio::PostEvent(m_IsStatsBarOn ? StatsBarClose : StatsBarOpen);
    m_IsStatsBarOn = !m_IsStatsBarOn;
}

}  // namespace game
