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

// Status widgets for the challenge level screen.

/// A bar with the team's total health, which isn't restored between battles.
class ChallengeHpDataLookup : public DataLookup {
    DESCRIBE(ChallengeHpDataLookup, DataLookup)
public:
    static constexpr char curHpInfoPath[] = "userTeam.zv_challenge_camp.stats_info";

    Ref<ProgressBar> HpSlider;

    static double GetCurHpSum();
    /// Deletes the stored health values, so that all heroes have full health until the server sends new ones.
    static void RestHpSum();

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// Shows the camp points, which the player needs for moves. Adds the daily points locally, before the server reports
/// them.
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

/// Shows an icon for each active buff.
class ChallengeBuffDataLookup : public DataLookup {
    DESCRIBE(ChallengeBuffDataLookup, DataLookup)
public:
    std::vector<Ref<SceneObject>> BuffObjList;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// Shows an object while the level has an effect.
class ChallengeEffectDataLookup : public DataLookup {
    DESCRIBE(ChallengeEffectDataLookup, DataLookup)
public:
    Ref<SceneObject> EffectObj;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
