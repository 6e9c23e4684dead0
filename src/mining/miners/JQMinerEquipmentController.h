#pragma once

#include "characters/moves/MinerParts.h"
#include "engine/scene/Component.h"
#include "mining/miners/JQMinerData.h"

namespace engine {
class Material;
}

namespace game {

/// The model for all miners.
inline constexpr char kMinerVariant[] = "CombineMiner-Variant";

/// Dresses a miner's model with the miner's parts, in the scene and in screens.
class JQMinerEquipmentController : public Component, public IMinerEquipment {
    DESCRIBE(JQMinerEquipmentController, Component)
public:
    /// Used for the meshes directly below the model and for the attached parts. If null, they keep their own material.
    Ref<Material> MinerCombineMat;
    Ref<Material> PartitionCombineMat;

    /// A miner that is neither in the player's mine nor in the visited one, such as a miner on sale. Set it before
    /// creating the miner's model, which resets it.
    static std::optional<JQMinerData>& TempMinerDataForShowInfo();

    int64_t PlayerId() const { return playerId; }
    int64_t MinerId() const { return minerId; }
    void ShowMiner(int64_t owner, int64_t miner) override;
    std::optional<int> GetMinerTitle() const override;

    /// A part without a row in the table isn't changed, except that such a pendant is removed.
    void UpdatePart(const minerPart& parts);
    void UpdateEquipment(const std::string& type, const std::string& assetName);
    void RemoveEquipment(const std::string& type);

private:
    /// Searches the player's own mine or the visited one.
    std::optional<JQMinerData> FindMiner() const;
    Task OnModelLoaded();

    int64_t minerId = 0;
    int64_t playerId = 0;
    TaskHandle m_CallbackCor;
};

}  // namespace game
