/*
 * Fills the result dialog when it is enabled, combining the battle's figures in the player's data
 * with the level that was stored in ZVResourseInstanceManager before the fight. Subclasses differ
 * only in the path of the figures.
 */
#include "features/activities/instances/ResourceRatings.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"
#include "features/activities/instances/ZVResourseInstanceManager.h"
#include "gamedata/PlayerData.h"

#include <cmath>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ResourceRating, m_VicFx, m_DefeatFx, m_ProgressLabel, m_DamageLabel, m_TotolLabel)
DESCRIBE_MEMBERS(ExpSpringRatingVQ)
DESCRIBE_MEMBERS(TreasuryRatingVQ)

void ResourceRating::OnEnabled() {
    ShowOutcome(*m_VicFx, *m_DefeatFx);
    const Value& figures = Dot::Find(GetFiguresPath(), GetPlayerData());
    const double damage = Dot::Double("damage", figures, 0);
    const auto level = ZVResourseInstanceManager::Instance().m_ActivityLevelTbl;
    // With 500 gold, a bar of 2 and damage of 0.35, the labels read 1000, 35% and +350. Without a
    // stored level, both amounts are 0.
    const double progress = Dot::Double("bar", figures, 0) * (level ? level->gold : 0);
    m_ProgressLabel->SetText(ToText(std::round(progress)));
    m_DamageLabel->SetText(Format("{0}%", static_cast<float>(damage * 100)));
    m_TotolLabel->SetText(Format("+{0}", std::round(damage * progress)));
    onShownAnimCompleted();
}

}  // namespace game
