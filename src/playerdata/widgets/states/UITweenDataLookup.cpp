/*
 * Restarts the object's tweens when an update's text equals DataComparer.
 */
#include "playerdata/widgets/states/UITweenDataLookup.h"

#include "engine/base/Describe.h"
#include "engine/ui/motion/Tween.h"

namespace game {

DESCRIBE_MEMBERS(UITweenDataLookup, DataComparer, AlwayTrigger)

void UITweenDataLookup::OnLookupUpdate(const std::string&, const Value& value) {
    // Without AlwayTrigger, a second match does nothing, even after other values in between.
    if (!value || value.ToText() != DataComparer || (m_isTriggered && !AlwayTrigger)) return;
    m_isTriggered = true;
    RestartTweens(GetSceneObject());
}

}  // namespace game
