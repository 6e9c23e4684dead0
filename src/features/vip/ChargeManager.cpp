#include "features/vip/ChargeManager.h"

#include "engine/base/Describe.h"
#include "playerdata/typed/GameDataLumoxManager.h"

namespace game {

DESCRIBE_MEMBERS(ChargeManager)

void ChargeManager::Charge(int32_t index, int32_t price) {
    API.Charge(index, price, [](const Value& result) {
        if (result) GameDataLumoxManager::Instance().ProcessIncomingData(result, false);
    });
}

}  // namespace game
