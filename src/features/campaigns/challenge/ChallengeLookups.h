#pragma once

#include "core/Names.h"
#include "playerdata/widgets/DataLookup.h"

#include <string>
#include <vector>

namespace engine {
class Label;
class ProgressBar;
}  // namespace engine

namespace game {

// The status widgets of the challenge level screen.

/// A bar of the health that the team carries from battle to battle.
class ChallengeHpDataLookup : public DataLookup {
    DESCRIBE(ChallengeHpDataLookup, DataLookup)
public:
    static constexpr char curHpInfoPath[] = "userTeam.zv_challenge_camp.stats_info";

    Ref<ProgressBar> HpSlider;

    static double GetCurHpSum();
    /// Forgets the wounds: every hero counts as unhurt until the server says otherwise.
    static void RestHpSum();

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// The camp points, which moves cost. It also shows the daily top-up before the server has reported it.
class ChallengeCampPointDataLookup : public DataLookup {
    DESCRIBE(ChallengeCampPointDataLookup, DataLookup)
public:
    Ref<ProgressBar> NumSlider;
    Ref<Label> NumLabel;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnStarted() override;

private:
    void UpdatePoint();

    int32_t cur = 0;
    int32_t max = 0;
};

/// One icon for each active buff.
class ChallengeBuffDataLookup : public DataLookup {
    DESCRIBE(ChallengeBuffDataLookup, DataLookup)
public:
    std::vector<Ref<SceneObject>> BuffObjList;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// A marker while the level has an effect.
class ChallengeEffectDataLookup : public DataLookup {
    DESCRIBE(ChallengeEffectDataLookup, DataLookup)
public:
    Ref<SceneObject> EffectObj;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
