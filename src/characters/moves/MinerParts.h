#pragma once

#include <cstdint>
#include <optional>

namespace game {

/// The component that moves a mining avatar.
class IMinerMoveController {
public:
    virtual ~IMinerMoveController() = default;
    /// False while the avatar shows no miner.
    virtual bool NeedsEngine() const = 0;
    /// Called by the character's PlayerController, with the miner that the character shows, and when the character has
    /// arrived or leaves.
    virtual void SetMiner(int64_t /*playerId*/, int64_t /*minerId*/) {}
    virtual void OnMinerMoveToTarget() {}
    virtual void OnMinerDestroy() {}
};

/// The component that dresses a mining avatar.
class IMinerEquipment {
public:
    virtual ~IMinerEquipment() = default;
    /// Rebuilds the parts for this miner of this player.
    virtual void ShowMiner(int64_t playerId, int64_t minerId) = 0;
    /// The title of the current miner; empty if its data is missing.
    virtual std::optional<int> GetMinerTitle() const = 0;
};

}  // namespace game
