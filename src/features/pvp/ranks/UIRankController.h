#pragma once

#include "features/pvp/screens/PvpScreen.h"

namespace game {

class UITabController;

/// "RankView": all leaderboards, in two levels of tabs. The optional parameter has the names of two pages, such as
/// "GangRankList/GangFightRank".
class UIRankController : public PvpScreen {
    DESCRIBE(UIRankController, PvpScreen)
public:
    Ref<UITabController> categoryTabs;

    void SetMenuData(const Value& param) override;
};

}  // namespace game
