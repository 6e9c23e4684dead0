/*
 * Opens the reward screens with sample data. Three of the tours hand the shared list kRewards
 * straight to a screen's static method. The last one goes through the player's data instead: it
 * caches a list and gives the screen only the path.
 */
#include "features/common/rewards/GeneralRewardUIController.h"
#include "features/common/rewards/GenericRewardShowController.h"
#include "features/common/rewards/UIShowItemsController.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "ui/testing/Tour.h"

namespace game {

namespace {

const std::vector<ShowItemData> kRewards = {
    {"res", "gold", 1500},
    {"gaminventory", "1002", 3, false, 2},
    {"hero", "15013", 1},
    {"heroshard", "15017", 10},
    {"gaminventory", "50012", 1},
    {"wing", "1", 1},
    {"ans", "1", 5},
};

void CacheRewards() {
    const auto entry = [](const char* type, const char* id, int quantity) {
        return Table{{"type", type}, {"data", id}, {"quantity", quantity}};
    };
    DataLookupsCache::Instance().CacheData(
        "chest.rewards", List{entry("res", "gold", 500), entry("gaminventory", "1001", 4), entry("hero", "15012", 1),
                              entry("res", "hc", 20), entry("res", "vigor", 5), entry("res", "exp", 80)});
}

}  // namespace

TOUR(ShowItems) {
    UIShowItemsController::Show(kRewards);
}
TOUR(RewardPreview) {
    UIShowItemsController::ShowPreview(kRewards);
}
TOUR(ZVRewardShowUI) {
    GenericRewardShowController::Show(kRewards, "Collect 12 more stars to open this chest.");
}
TOUR(GeneralRewardUI) {
    // The screen gets a path, not the rewards, so the list must stand there before the screen
    // opens.
    CacheRewards();
    Open("GeneralRewardUI", "chest.rewards");
}

}  // namespace game
