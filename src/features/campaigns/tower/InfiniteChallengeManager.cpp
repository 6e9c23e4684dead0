/*
 * Keeps the player's tower progress and sends the tower's requests. Replies that carry progress
 * pass through FetchDataHandler, which updates the typed data behind Info before the caller is
 * called back; GetAllAward only hands on its list. Initialize must run first, because the requests
 * read Info.
 */
#include "features/campaigns/tower/InfiniteChallengeManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "scenes/SceneScreens.h"

#include <algorithm>
#include <string_view>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(InfiniteChallengeManager)

void InfiniteChallengeInfo::OnUpdate(const Value& obj) {
    // Limits the server's number, because the screen lists every layer.
    constexpr int32_t kMostLayers = 10000;
    // Each field falls back to its present value, so an update with only some fields leaves the
    // others alone; OnMerge relies on this. A top layer of 0 becomes 1, and 20000 becomes 10000.
    TopLayer = std::clamp(Dot::Integer("toplayer", obj, TopLayer), 1, kMostLayers);
    SweepNum = Dot::Integer("sweepnum", obj, SweepNum);
    HighestLayer = std::max(Dot::Integer("highestlayer", obj, HighestLayer), 0);
    CurrentLayer = Dot::Integer("currentlayer", obj, CurrentLayer);
    HaveResetNum = std::max(Dot::Integer("haveResetNum", obj, HaveResetNum), 0);
}

static Value FindAwards(std::string_view path, const Value& payload) {
    const Value& awards = Dot::Find(path, payload);
    if (awards.As<List>()) return awards;
    // A failed request has no payload, so only a reply without the list is logged here.
    if (payload) Debug::LogError("infiniteChallenge awardArr == null");
    return {};
}

void InfiniteChallengeManager::Initialize(const Lumox::Config&) {
    Info = GameDataLumoxManager::Instance().Register<InfiniteChallengeInfo>(InfoDataId);
}

void InfiniteChallengeManager::GetInfo() {
    Api.GetInfo({this, &InfiniteChallengeManager::FetchDataHandler});
}

void InfiniteChallengeManager::Challenge() {
    const auto onReply = [this](const Value& payload) {
        FetchDataHandler(payload);
        // The tower screen closes itself before the challenge, so after a failure the player is
        // taken back to the scene.
        if (!payload.As<Table>()) SceneScreens::ReturnToScene();
    };
    Api.StartChallenge(Info->CurrentLayer, {this, onReply});
}

void InfiniteChallengeManager::SweepToHighest(const AwardHandler& callBack) {
    const auto onSwept = [this, callBack](const Value& payload) {
        const Value awards = FindAwards("infiniteChallenge.award", payload);
        FetchDataHandler(payload);
        callBack(awards);
    };
    Api.SweepToHighest(Info->HighestLayer, {this, onSwept});
}

void InfiniteChallengeManager::GetAllAward(const AwardHandler& callBack) {
    Api.GetAllAward([callBack](const Value& payload) { callBack(FindAwards("infiniteChallenge.allAward", payload)); });
}

void InfiniteChallengeManager::Reset(bool isGuideState, const Delegate<void()>& callBack) {
    const auto onReset = [this, callBack](const Value& payload) {
        FetchDataHandler(payload);
        callBack();
    };
    // If the request isn't sent, no reply will come, so the callback runs now. Otherwise the
    // screen's reset button would stay blocked.
    if (!Api.Reset(isGuideState, {this, onReset})) callBack();
}

void InfiniteChallengeManager::FetchDataHandler(const Value& payload) {
    if (!payload.As<Table>()) return;
    GameDataLumoxManager::Instance().ProcessIncomingData(payload, false);
    // The tower's own part has gone to the typed data, so only the rest is cached. It's removed
    // from a copy, as other handlers still read the payload.
    Table rest = *payload.As<Table>();
    rest.Remove("infiniteChallenge");
    DataLookupsCache::Instance().CacheData(rest);
}

}  // namespace game
