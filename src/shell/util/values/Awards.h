#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/Value.h"
#include "gamedata/ShowItemData.h"

#include <cstdint>
#include <string>
#include <vector>

/// Shows the player what was received.
namespace game::GameUtils {

/// The entries of a reward in their order, see ShowItemData::SetData.
std::vector<ShowItemData> ParseAwardArr(const Value& list);

void ShowAwardMsg(const ShowItemData& award);
void ShowAwardMsg(const std::vector<ShowItemData>& awards);

/// Callbacks that higher folders set when the hub starts (see HubStart).
struct AwardHooks {
    /// The award's name in the colour of its quality.
    Delegate<std::string(const ShowItemData&)> getName;
};
AwardHooks& GetAwardHooks();

}  // namespace game::GameUtils
