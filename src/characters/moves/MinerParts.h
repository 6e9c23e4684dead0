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
    /// The character's PlayerController says which miner it shows, when it has arrived, and when it goes.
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
    /// The shown miner's title; nothing when its data is missing.
    virtual std::optional<int> GetMinerTitle() const = 0;
};

}  // namespace game
