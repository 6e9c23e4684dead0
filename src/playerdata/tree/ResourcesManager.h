#pragma once

#include "core/runtime/Action.h"
#include "service/Manager.h"

#include <cstdint>
#include <string>

namespace QZ::Lumox {

class Response;

/// Stores the player's resources, as the server reports them. For "vigor" these are res.vigor.v, its balance; .max, up
/// to which it grows by itself; and .ts and .nf, the times of the next point and of the full balance.
class ResourcesManager : public SubSystem {
    MANAGER(ResourcesManager, SubSystem)
public:
    /// Called with each update after it was stored.
    Action<const Value&> OnResourcesUpdateListener;

    /// One entry, or a list of them: {"resource": "vigor", "balance": 35, "nextGrowthTime": 900, "max": 120}.
    void OnResourcesUpdate(const Value& payload);

    void AddGold(int32_t goldAmount);
    void AddM3Res();
    void BuyGoldToHc();
    void AddVipHc(int32_t hc, const Action<Response&>& callback);
    /// Sets a balance; a cheat for developers.
    void SetResRPC(const std::string& type, int32_t num, const Action<Response&>& callback = {});

    void Async(const std::string& message, const Value& payload) override;
};

}  // namespace QZ::Lumox
