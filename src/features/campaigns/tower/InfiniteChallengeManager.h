#pragma once

#include "core/Names.h"
#include "platform/relay/Parlix.h"
#include "playerdata/typed/INodeData.h"
#include "service/Hub.h"
#include "service/Manager.h"
#include "service/PaidAPI.h"

#include <memory>

namespace game {

/// The player's place in the tower. Layers count from 1.
struct InfiniteChallengeInfo : INodeData {
    int32_t TopLayer = 120;
    int32_t SweepNum = 0;
    /// What the next challenge fights; 0 until the server has told.
    int32_t CurrentLayer = 0;
    int32_t HighestLayer = 0;
    /// The resets that are used up.
    int32_t HaveResetNum = 0;

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override { OnUpdate(obj); }
    void CleanUp() override { *this = InfiniteChallengeInfo(); }
};

class InfiniteChallengeAPI : public QZ::Lumox::PaidAPI {
public:
    void GetInfo(const DataHandler& done) { Post("/infinitechallenge/getInfo", {}, done); }
    void StartChallenge(int32_t level, const DataHandler& done) {
        PostOnce("/infinitechallenge/startChallenge", {{"level", level}}, done);
    }
    void SweepToHighest(int32_t level, const DataHandler& done) {
        PostOnce("/infinitechallenge/sweeptohighest", {{"level", level}}, done);
    }
    void GetAllAward(const DataHandler& done) { PostOnce("/infinitechallenge/getAllAward", {}, done); }
    void Reset(bool isGuideState, const DataHandler& done) {
        PostOnce("/infinitechallenge/reset", {{"isGuideState", isGuideState}}, done);
    }
};

/// The infinite challenge: a tower that the player climbs one battle at a time.
class InfiniteChallengeManager : public QZ::Lumox::Manager {
    MANAGER(InfiniteChallengeManager, QZ::Lumox::Manager)
public:
    /// Gets a list of reward entries, or none after a failure.
    using AwardHandler = Delegate<void(const Value&)>;

    static constexpr char InfoDataId[] = "infiniteChallenge.info";

    std::shared_ptr<InfiniteChallengeInfo> Info;

    void GetInfo();
    /// The server starts the battle of the current layer.
    void Challenge();
    void SweepToHighest(const AwardHandler& callBack);
    void GetAllAward(const AwardHandler& callBack);
    /// The callback also runs after a failure.
    void Reset(bool isGuideState, const Delegate<void()>& callBack);

    void Initialize(const QZ::Lumox::Config& config) override;

private:
    void FetchDataHandler(const Value& payload);

    InfiniteChallengeAPI Api;
};

}  // namespace game
