#pragma once

#include "features/alliance/AlliancePart.h"
#include "features/alliance/data/AllianceCopy.h"

namespace game {

/// The alliance's dungeon, whose scenes the members clear together, with its ranking and its inventory.
class AllianceDungeon : public AlliancePart {
public:
    static constexpr char copyInfoDataId[] = "alliance.campaignInfo";
    static constexpr char inventoryDataId[] = "alliance.inventoryInfo";
    static constexpr char copyRankDataId[] = "alliance.campaignRankInfo";

    const std::shared_ptr<AllianceCopyBaseInfo> CopyInfo = AddNode<AllianceCopyBaseInfo>(copyInfoDataId);
    const std::shared_ptr<AllianceInventoryInfo> InventoryInfo = AddNode<AllianceInventoryInfo>(inventoryDataId);
    const std::shared_ptr<AllianceCopyRankMembers> CopyRankMembers = AddNode<AllianceCopyRankMembers>(copyRankDataId);

    using AlliancePart::AlliancePart;
    static AllianceDungeon& Instance();

    void GetCopyInfo(const Done& done = {});
    void Unlock(const std::string& name, const Done& done = {});
    void Reset(int32_t id);
    void GetRankInfo(int32_t id, const Done& done = {});
    void GetInventoryInfo(const Done& done = {});
    /// Draws a prize; type and data name the item that the player wishes for.
    void Lottery(const std::string& type, const std::string& data, const DataHandler& done = {});
};

}  // namespace game
