/*
 * Sends a top-up through ChargeAPI and passes a non-empty reply to the player's data, where the
 * flag selects a merge (true) or a full update (false).
 */
#include "features/vip/ChargeManager.h"

#include "engine/base/Describe.h"
#include "playerdata/typed/GameDataLumoxManager.h"

namespace game {

DESCRIBE_MEMBERS(ChargeManager)

void ChargeManager::Charge(int32_t index, int32_t price) {
    API.Charge(index, price, FetchDataHandler);
}

void ChargeManager::FetchDataHandler(const Value& data) {
    if (data) GameDataLumoxManager::Instance().ProcessIncomingData(data, false);
}

void ChargeManager::MergeDataHandler(const Value& data) {
    if (data) GameDataLumoxManager::Instance().ProcessIncomingData(data, true);
}

}  // namespace game
