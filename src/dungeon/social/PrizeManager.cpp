/*
 * Holds only the DESCRIBE_MEMBERS entries of the two prize managers.
 */
#include "dungeon/social/PrizeManager.h"

#include "engine/base/Describe.h"

namespace QZ::Lumox {

DESCRIBE_MEMBERS(PrizeManager)
DESCRIBE_MEMBERS(PrizesManager)

}  // namespace QZ::Lumox
