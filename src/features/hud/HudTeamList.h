#pragma once

#include "playerdata/widgets/DataLookup.h"

namespace game {

class HeroPortraitController;

/// Shows the heroes of the current team, in the place of the tracked tasks.
class HudTeamList : public DataLookup {
    DESCRIBE(HudTeamList, DataLookup)
public:
    std::vector<Ref<HeroPortraitController>> heroes;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
