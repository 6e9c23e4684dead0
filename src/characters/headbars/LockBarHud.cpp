/*
 * Shows or hides the lock's container and, when it is shown, tints the lock by the building's
 * state.
 */
#include "characters/headbars/LockBarHud.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(LockBarHud, m_Container, m_Lock, m_Colors)
DESCRIBE_MEMBERS(LockBarHUDController)

void LockBarHud::SetBarState(const Value& data, bool state) {
    m_Container->SetActive(state);
    if (!state) return;
    const bool isUnActive = QZ::Dot::Enum("LockState", data, eCityBuildingState::Lock) == eCityBuildingState::UnActive;
    // UnActive takes colour 0, Active and Lock take colour 1, so the list needs two entries.
    m_Lock->SetColour(m_Colors.at(isUnActive ? 0 : 1));
}

}  // namespace game
