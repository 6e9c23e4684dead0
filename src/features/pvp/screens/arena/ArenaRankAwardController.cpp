/*
 * Fills the list of arena awards. Opening the screen hands the award templates to the scroll, and
 * each cell shows one template's places and items.
 */
#include "features/pvp/screens/arena/ArenaRankAwardController.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"
#include "features/common/items/UIShowItem.h"
#include "features/pvp/ArenaUtil.h"
#include "gamedata/templates/progress/EventTemplateManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ArenaRankAwardCell, RankLabel, Items)
DESCRIBE_MEMBERS(ArenaRankAwardDynamicScroll)
DESCRIBE_MEMBERS(ArenaRankAwardController, DynamicScroll)

static std::string DescribePlaces(const ArenaAwardTemplate& bracket) {
    // A rank_down of -1 marks a range without a lower end, so it is tested before the two ends are
    // compared. For example, 501 and -1 give the "from" text, 1 and 1 the single place, and 4 and
    // 10 the range.
    if (bracket.rank_down == -1) return Localizer::Format("ID_ARENA_PLACES_FROM", bracket.rank_top);
    if (bracket.rank_down == bracket.rank_top) return Localizer::Format("ID_ARENA_PLACE", bracket.rank_top);
    return Localizer::Format("ID_ARENA_PLACES", bracket.rank_top, bracket.rank_down);
}

void ArenaRankAwardCell::Fill(const ArenaAwardPtr& bracket) {
    RankLabel->SetText(DescribePlaces(*bracket));
    UIShowItem::Fill(Items, ArenaUtil::GetShownAwards(*bracket));
}

Task ArenaRankAwardController::OnAddToStack() {
    co_await Super::OnAddToStack();
    DynamicScroll->SetDataItems(EventTemplateManager::Instance().GetArenaAwardTemplates());
}

}  // namespace game
