#include "features/activities/instances/ResourceRatings.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"
#include "features/activities/instances/ZVResourseInstanceManager.h"
#include "gamedata/PlayerData.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ResourceRating, m_VicFx, m_DefeatFx, m_ProgressLabel, m_DamageLabel, m_TotolLabel)
DESCRIBE_MEMBERS(ExpSpringRatingVQ)
DESCRIBE_MEMBERS(TreasuryRatingVQ)

void ResourceRating::OnEnabled() {
    ShowOutcome(*m_VicFx, *m_DefeatFx);
    const Value& figures = Dot::Find(GetFiguresPath(), GetPlayerData());
    const float damage = Dot::Single("damage", figures, 0);
    const auto level = ZVResourseInstanceManager::Instance().m_ActivityLevelTbl;
    const float progress = Dot::Single("bar", figures, 0) * static_cast<float>(level ? level->gold : 0);
    m_ProgressLabel->SetText(Format("{0}", progress));
    m_DamageLabel->SetText(Format("{0}%", damage * 100));
    m_TotolLabel->SetText(Format("+{0}", damage * progress));
    onShownAnimCompleted();
}

}  // namespace game
