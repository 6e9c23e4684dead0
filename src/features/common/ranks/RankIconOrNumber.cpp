/*
 * Stores a rank that counts from 0 and shows it as a number from 1 and, for ranks below 100, with
 * a badge.
 */
#include "features/common/ranks/RankIconOrNumber.h"

#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "gamedata/templates/constants/GameStringValue.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(RankIconOrNumber, m_Number, m_Sprite)

void RankIconOrNumber::SetRank(int32_t rank) {
    constexpr int32_t kRanksWithBadge = 100;
    constexpr int32_t kMedals = 3;
    m_Rank = rank;
    if (m_Number) m_Number->SetText(int64_t{rank} + 1);
    m_Sprite->GetSceneObject().SetActive(rank < kRanksWithBadge);
    // Unranked players, whose rank is -1, have the plain badge, too.
    const bool hasMedal = rank >= 0 && rank < kMedals;
    // Ranks 0 to 2 get icons 1 to 3; rank 3 and above, and -1, get icon 4.
    m_Sprite->SetSpriteName(GameStringValue::GetRankIcon(hasMedal ? rank + 1 : kMedals + 1));
}

}  // namespace game
