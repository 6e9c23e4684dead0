#pragma once

#include "characters/moves/MinerParts.h"
#include "engine/scene/Component.h"
#include "mining/miners/JQMinerData.h"

namespace engine {
class Material;
}

namespace game {

/// The model that all miners share.
inline constexpr char kMinerVariant[] = "CombineMiner-Variant";

/// On the model of a miner: dresses it with the miner's parts, in the scene and in screens.
class JQMinerEquipmentController : public Component, public IMinerEquipment {
    DESCRIBE(JQMinerEquipmentController, Component)
public:
    /// For the meshes directly below the model, and for the attached parts. Without them the parts keep their own.
    Ref<Material> MinerCombineMat;
    Ref<Material> PartitionCombineMat;

    /// A miner that is in none of the known mines, such as one of the market. Whoever is about to show its model leaves
    /// it here; that model takes it away.
    static std::optional<JQMinerData>& TempMinerDataForShowInfo();

    int64_t PlayerId() const { return playerId; }
    int64_t MinerId() const { return minerId; }
    void ShowMiner(int64_t owner, int64_t miner) override;
    std::optional<int> GetMinerTitle() const override;

    /// A part without a row in the table stays as it is; such a pendant is taken off.
    void UpdatePart(const minerPart& parts);
    void UpdateEquipment(const std::string& type, const std::string& assetName);
    void RemoveEquipment(const std::string& type);

private:
    /// Of the player's own mine or of the visited one.
    std::optional<JQMinerData> FindMiner() const;
    Task OnModelLoaded();

    int64_t minerId = 0;
    int64_t playerId = 0;
    TaskHandle m_CallbackCor;
};

}  // namespace game
