#pragma once

#include "core/runtime/Action.h"
#include "service/Manager.h"

#include <cstdint>
#include <string>

namespace QZ::Lumox {

/// Requests to list, use and cancel buffs: potions and scrolls that strengthen the player for a while. The replies are
/// merged into the player's data. Nothing uses it yet.
class BuffManager : public Manager {
    MANAGER(BuffManager, Manager)
public:
    void GetAllBuffs();
    /// The callbacks get true if the request succeeded.
    void UseBuff(const std::string& buffId, int32_t amount, const Action<bool>& callback);
    void CancelBuff(const std::string& buffId, const Action<bool>& callback);

    void Async(const std::string& message, const Value& options) override;
};

}  // namespace QZ::Lumox
