#pragma once

#include "core/Names.h"
#include "platform/relay/Parlix.h"
#include "playerdata/typed/INodeData.h"
#include "service/Hub.h"
#include "service/Manager.h"
#include "service/PaidAPI.h"

#include <memory>

namespace game {

/// The player's progress in the tower. The first layer is 1.
struct InfiniteChallengeInfo : INodeData {
    int32_t TopLayer = 120;
    int32_t SweepNum = 0;
    /// The layer of the next challenge; 0 until the server has sent it.
    int32_t CurrentLayer = 0;
    int32_t HighestLayer = 0;
    /// The number of resets that the player has used.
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
    bool Reset(bool isGuideState, const DataHandler& done) {
        return PostOnce("/infinitechallenge/reset", {{"isGuideState", isGuideState}}, done);
    }
};

/// Manages the infinite challenge, a tower with one battle per layer.
class InfiniteChallengeManager : public QZ::Lumox::Manager {
    MANAGER(InfiniteChallengeManager, QZ::Lumox::Manager)
public:
    /// Receives a list of rewards, or null if the request failed.
    using AwardHandler = Delegate<void(const Value&)>;

    static constexpr char InfoDataId[] = "infiniteChallenge.info";

    std::shared_ptr<InfiniteChallengeInfo> Info;

    void GetInfo();
    /// Asks the server to start the battle of the current layer.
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
