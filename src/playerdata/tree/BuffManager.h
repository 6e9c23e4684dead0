#pragma once

#include "core/runtime/Action.h"
#include "service/Manager.h"

#include <cstdint>
#include <string>

namespace QZ::Lumox {

/// Asks the server for potions and scrolls that strengthen the player for a while. The replies reach the player's data.
class BuffManager : public Manager {
    MANAGER(BuffManager, Manager)
public:
    void GetAllBuffs();
    /// The callbacks get whether it was done.
    void UseBuff(const std::string& buffId, int32_t amount, const Action<bool>& callback);
    void CancelBuff(const std::string& buffId, const Action<bool>& callback);

    void Async(const std::string& message, const Value& options) override;
};

}  // namespace QZ::Lumox
