/*
 * Lists the range and the editor flag for the engine's description of the type.
 */
#include "characters/navigation/authoring/GlobalNavHelper.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(GlobalNavHelper, m_Range, m_ShowNavRangeFlag)

}  // namespace game
