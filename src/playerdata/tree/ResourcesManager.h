#pragma once

#include "core/runtime/Action.h"
#include "service/Manager.h"

#include <cstdint>
#include <string>

namespace QZ::Lumox {

class Response;

/// Stores what the server says about the player's resources. For "vigor" that is res.vigor.v, its balance; .max, the
/// most that grows by itself; and .ts and .nf, the moments when the next one is there and when it is full.
class ResourcesManager : public SubSystem {
    MANAGER(ResourcesManager, SubSystem)
public:
    /// Gets each update after it is stored.
    Action<const Value&> OnResourcesUpdateListener;

    /// One entry, or a list of them: {"resource": "vigor", "balance": 35, "nextGrowthTime": 900, "max": 120}.
    void OnResourcesUpdate(const Value& payload);

    void AddGold(int32_t goldAmount);
    void AddM3Res();
    void BuyGoldToHc();
    void AddVipHc(int32_t hc, const Action<Response&>& callback);
    /// For developers.
    void SetResRPC(const std::string& type, int32_t num, const Action<Response&>& callback = {});

    void Async(const std::string& message, const Value& payload) override;
};

}  // namespace QZ::Lumox
