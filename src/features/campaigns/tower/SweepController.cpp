/*
 * Shows the rewards of a sweep half a second after the screen starts, with gold in its own label
 * and the rest in a list. It reads them with CheckAwardController::ReadAwards, so both screens
 * take the same format.
 */
#include "features/campaigns/tower/SweepController.h"

#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"
#include "features/campaigns/tower/CheckAwardController.h"
#include "features/common/items/ItemRewardDynamicScroll.h"
#include "gamedata/ShowItemData.h"

#include <vector>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(SweepController, m_ItemRewardDynamicScroll, m_GoldReward, Close)

void SweepController::OnStarted() {
    Super::OnStarted();
    Coroutines::Run(DoDropAnimation(mParam));
}

Task SweepController::OnRemoveFromStack() {
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

// Takes the value by copy, because the coroutine still needs it after the wait, when a reference
// might no longer be valid.
Task SweepController::DoDropAnimation(Value awardArray) {
    co_await Seconds(0.5f);
    if (!awardArray.As<List>()) co_return Debug::LogError("SearchDataByID<ArrayList>(infiniteChallenge.award)");

    int64_t gold = 0;
    std::vector<ShowItemData> items;
    for (const ShowItemData& award : CheckAwardController::ReadAwards(awardArray)) {
        if (award.type == "res" && award.id == "gold") gold = int64_t(award.count);
        else items.push_back(award);
    }
    m_GoldReward->SetText(gold);
    m_ItemRewardDynamicScroll->SetDataItems(std::move(items));
}

}  // namespace game
