/*
 * Turns colour numbers in the player's data into tints on a character. RegisterEquipments binds
 * one colour path per worn item and remembers its partition, so that an update can be routed back
 * through the AvatarComponent. The hero's lookup tints its own object directly and chooses the
 * kind of colour by the path. Both convert values with ToPresetIndex and ignore those that aren't
 * numbers.
 */
#include "characters/looks/lookups/ColorLookups.h"

#include "characters/looks/AvatarComponent.h"
#include "characters/looks/ColorCustomization.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"

namespace game {

DESCRIBE_MEMBERS(EquipmentColorDataLookup)
DESCRIBE_MEMBERS(HeroColorDataLookup)

static std::optional<int> ToPresetIndex(const Value& value) {
    const auto number = ParseInt32(value.ToText());
    if (!number) return std::nullopt;
    // Preset indices start at 0: 3 becomes 2 and 1 becomes 0, while 0 and negative numbers all
    // become -1.
    return std::max(*number, 0) - 1;
}

void EquipmentColorDataLookup::RegisterEquipments(const std::map<std::string, std::string>& equipments) {
    ClearRegisteredDataIDs();
    m_EquipmentRegisterIDs.clear();
    for (const auto& [partition, item] : equipments) {
        if (item.empty()) continue;
        const std::string path = item + ".equipmentColorIndex";
        // Recorded before the path is registered, so that even an immediate update finds its
        // partition.
        m_EquipmentRegisterIDs[partition] = path;
        RegisterDataID(path);
    }
}

void EquipmentColorDataLookup::OnLookupUpdate(const std::string& dataID, const Value& value) {
    auto* avatar = GetSceneObject().Get<AvatarComponent>();
    const auto index = ToPresetIndex(value);
    if (!avatar || !index) return;
    for (const auto& [partition, path] : m_EquipmentRegisterIDs) {
        // The loop goes on after a match, since partitions with the same item path must all be
        // tinted.
        if (path == dataID) avatar->UpdateEquipmentColor(partition, *index);
    }
}

static void Tint(SceneObject& object, std::string_view dataID, const Value& value) {
    const auto index = ToPresetIndex(value);
    if (!index) return;
    if (dataID == "colorIndex.skinColorIndex") ColorCustomization::ApplySkinColor(&object, *index);
    else if (dataID == "colorIndex.hairColorIndex") ColorCustomization::ApplyHairColor(&object, *index);
    else if (dataID == "colorIndex.eyesColorIndex") ColorCustomization::ApplyEyeColor(&object, *index);
    else if (dataID == "colorIndex.equipmentColorIndex") ColorCustomization::ApplyEquipmentColor(&object, *index);
}

void HeroColorDataLookup::OnLookupUpdate(const std::string& dataID, const Value& value) {
    Tint(GetSceneObject(), dataID, value);
}

void HeroColorDataLookup::TintPart(SceneObject& part) const {
    // Replays the current value of each bound path on this part alone, so it needn't wait for the
    // next change of the data.
    for (const std::string& dataID : dataIDList) Tint(part, dataID, GetLookupData<Value>(dataID));
}

}  // namespace game
