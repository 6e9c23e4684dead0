#pragma once

#include "characters/looks/PartitionAssets.h"
#include "characters/looks/lookups/EquipmentLookup.h"

namespace game {

/// Shows a player's equipment on the character. Set the scene type first, then the user id.
class PlayerEquipmentDataLookup : public EquipmentLookup {
    DESCRIBE(PlayerEquipmentDataLookup, EquipmentLookup)
public:
    static constexpr std::array<std::string_view, 3> VALID_SCENE_EQUIP_SLOTS{"W", "H", "A"};

    /// The key of a shared scene's data, such as "mainlands"; empty for the local player's own data.
    std::string SceneType;
    /// The assets for slots without an item. Slots that aren't listed show the part of the user's model class.
    std::vector<PartitionInfo> DefaultParts;

    int64_t UserId() const { return userid; }
    /// Binds the user's data in place of the last user's, and shows it.
    void SetUserId(int64_t value);
    /// Ends the binding. The character keeps its clothes, since its next user may wear the same.
    void ForgetUser();
    std::string GetDataId() const;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void UpdateEquipment(const std::string& equipmentType, const std::string& ecomomy_id) override;
    /// Another look has replaced the partitions: the next update loads all slots again.
    void ForgetShownItems() { cachedEquippedItems.clear(); }

    static std::string GetDefaltEquipAssetName(const std::string& userid, const std::string& equipmentType);
    /// The column of the user's model class in the table of items: "model_dodurer".
    static std::string GetModeAtributeName(const std::string& userid);

    void TransitionToMove(MoveEditor::Move* theMove) override;
    /// Plays one of the other lobby moves, if the main idle is playing.
    void ForceTransitionToAlternateIdle();

private:
    bool IsInCostume() const;
    std::string GetDefaultAsset(const std::string& slot) const;
    void StartIdleCycle(MoveController& moves) override;
    void PlayNextIdle(MoveController& moves, bool isInMainIdle) override;

    int64_t userid = 0;
    std::string boundPath;
};

}  // namespace game
