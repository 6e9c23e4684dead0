#pragma once

#include "playerdata/widgets/DataLookup.h"

#include <map>

/// Tint a character by colour indices of the player's data, which count from 1.
namespace game {

/// Tints each partition with the colour of its item.
class EquipmentColorDataLookup : public DataLookup {
    DESCRIBE(EquipmentColorDataLookup, DataLookup)
public:
    /// Binds the colours of these items, which are given as data paths by partition. Replaces all previous bindings.
    void RegisterEquipments(const std::map<std::string, std::string>& equipments);
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    /// The bound path of each partition.
    std::map<std::string, std::string> m_EquipmentRegisterIDs;
};

/// Tints its object by the paths below "colorIndex" that the template binds.
class HeroColorDataLookup : public DataLookup {
    DESCRIBE(HeroColorDataLookup, DataLookup)
public:
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    /// Gives a new part of the hero the colours that the others have.
    void TintPart(SceneObject& part) const;
};

}  // namespace game
