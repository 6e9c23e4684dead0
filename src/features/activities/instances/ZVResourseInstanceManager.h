#pragma once

#include "core/Names.h"
#include "gamedata/BattleType.h"
#include "gamedata/templates/progress/EventTemplates.h"
#include "service/Hub.h"
#include "service/Manager.h"
#include "service/PaidAPI.h"

#include <memory>

namespace game {

class ZVResourseInstanceApi : public QZ::Lumox::PaidAPI {
public:
    void StartBattle(int32_t levelId, eBattleType battleType) {
        PostOnce("/specialactivity/startChallenge", {{"type", battleType}, {"id", levelId}});
    }
    void GetResourseInstanceTime(const DataHandler& done) { Post("/specialactivity/getSpecialActivityInfo", {}, done); }
};

/// The daily battles for gold and experience. Their rewards grow with each day on which they aren't fought.
class ZVResourseInstanceManager : public QZ::Lumox::SubSystem {
    MANAGER(ZVResourseInstanceManager, QZ::Lumox::SubSystem)
public:
    /// The level of the last battle that was started; null before the first.
    std::shared_ptr<const SpecialActivityLevelTemplate> m_ActivityLevelTbl;
    /// The progress from the last reply of the server.
    int32_t ZVResourseInstanceTime = 0;

    void StartBattle(int32_t levelId, eBattleType battleType);
    /// Requests the progress. The callback runs when it has arrived, but not if the request fails.
    void GetResourseInstanceTime(int32_t activityId, const Delegate<void()>& onArrived);

    void Initialize(const QZ::Lumox::Config& config) override;

private:
    ZVResourseInstanceApi Api;
};

}  // namespace game
