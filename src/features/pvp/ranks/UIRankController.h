#pragma once

#include "features/pvp/screens/PvpScreen.h"

namespace game {

class UITabController;

/// "RankView": all leaderboards, behind two levels of tabs. It may be opened with the names of two pages, such as
/// "GangRankList/GangFightRank".
class UIRankController : public PvpScreen {
    DESCRIBE(UIRankController, PvpScreen)
public:
    Ref<UITabController> categoryTabs;

    void SetMenuData(const Value& param) override;
};

}  // namespace game
