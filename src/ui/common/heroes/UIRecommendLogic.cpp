/*
 * Describes the members of the recommended teams' three classes, whose own methods are all defined
 * in the header.
 */
#include "ui/common/heroes/UIRecommendLogic.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/TextWidget.h"

namespace game {

DESCRIBE_MEMBERS(UIRecommendScrollItem, m_NameLabel, m_DescLabel, m_HeroItems, OnShowTeamClick)
DESCRIBE_MEMBERS(UIRecommendScroll)
DESCRIBE_MEMBERS(UIRecommendLogic, m_UIRecommendScroll)

}  // namespace game
