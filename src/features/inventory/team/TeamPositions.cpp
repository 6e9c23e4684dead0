/*
 * Follows a position's buddy id, which is itself a lookup path, to the hero's data.
 */
#include "features/inventory/team/TeamPositions.h"

#include "playerdata/widgets/DataLookup.h"

namespace game {

Value TeamPositions::GetHero(const std::string& position) {
    return DataLookup::GetLookupData<Value>(DataLookup::GetLookupData<std::string>(position + ".buddy.buddyid"));
}

}  // namespace game
