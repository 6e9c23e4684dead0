#pragma once

#include "playerdata/widgets/DataLookup.h"

#include <array>

namespace game {

/// Shows the costume whose model id stands at the path that the template names. While there is none, the
/// PlayerEquipmentDataLookup beside it dresses the character.
class PlayerFashionDataLookUp : public DataLookup {
    DESCRIBE(PlayerFashionDataLookUp, DataLookup)
public:
    static constexpr std::array<const char*, 3> VALID_FASHION_PART{"Head", "Armor", "Weapon"};

    std::string SceneType;
    int64_t UserId = 0;

    bool IsLoadFashion() const { return isLoadFashion; }
    /// False hands the character back to the equipment look.
    void SetIsLoadFashion(bool value);

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void UpdateFashiion(int modelId);
    /// The prefix of the user's costume assets; empty when the user has no model class.
    static std::string GetModeAtributeName(const std::string& userid);
    /// Takes the second material off the meshes, which slow devices can't afford.
    void DisableFlowLight();

    void OnEnabled() override;
    void OnFrame() override;

private:
    bool isLoadFashion = false;
    bool _shouldSetDisableFlowLight = false;
};

}  // namespace game
