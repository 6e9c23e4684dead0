/*
 * Registers the component's type without listing modelData as a described member.
 */
#include "features/partners/SmallPartnerModelData.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(SmallPartnerModelData)

}  // namespace game
