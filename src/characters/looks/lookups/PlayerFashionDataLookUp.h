#pragma once

#include "playerdata/widgets/DataLookup.h"

#include <array>

namespace game {

/// Shows the costume whose model id is at the bound path. While there is none, the PlayerEquipmentDataLookup on the
/// same object dresses the character.
class PlayerFashionDataLookUp : public DataLookup {
    DESCRIBE(PlayerFashionDataLookUp, DataLookup)
public:
    static constexpr std::array<const char*, 3> VALID_FASHION_PART{"Head", "Armor", "Weapon"};

    std::string SceneType;
    int64_t UserId = 0;

    bool IsLoadFashion() const { return isLoadFashion; }
    /// False lets the character wear its equipment again.
    void SetIsLoadFashion(bool value);

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void UpdateFashiion(int modelId);
    /// The prefix of the user's costume assets; empty when the user has no model class.
    static std::string GetModeAtributeName(const std::string& userid);
    /// Removes the second material from the meshes, which is too slow for weak devices.
    void DisableFlowLight();

    void OnEnabled() override;
    void OnFrame() override;

private:
    bool isLoadFashion = false;
    bool _shouldSetDisableFlowLight = false;
};

}  // namespace game
