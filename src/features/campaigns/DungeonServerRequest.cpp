/*
 * Sends the player's campaign actions to the server and merges the replies into the player's data.
 * A public method picks the path and fields, Post builds the request from them, and Send does the
 * rest: it shows the spinner, sends, merges the reply and runs one of two callbacks. ThenRaise
 * ties an event to the success callback, so listeners are told only after the merge. The class
 * itself keeps no state, but completing a challenge node also changes the shared SceneLogic state,
 * which has to be given back when no battle follows.
 */
#include "features/campaigns/DungeonServerRequest.h"

#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/base/text/Numbers.h"
#include "features/campaigns/CampaignEvents.h"
#include "features/campaigns/challenge/ChallengeDungeonMap.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "realtime/transport/ENet.h"
#include "scenes/SceneLogic.h"
#include "service/EndPoint.h"
#include "service/Hub.h"
#include "service/PaidAPI.h"
#include "service/Request.h"
#include "service/Response.h"
#include "shell/events/EventManager.h"
#include "shell/hooks/SceneHooks.h"
#include "ui/framework/screens/LoadingSpinner.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

#include <memory>
#include <string_view>
#include <utility>

namespace game {

using namespace QZ;

namespace {

using Callback = DungeonServerRequest::Callback;

// Neither callback runs if no payment could be begun or if the response was dropped. The operation
// is kept as a bare pointer until the reply, so it must be a string literal or something else that
// lives as long.
void Send(const std::shared_ptr<Lumox::Request>& request, const char* operation, const Callback& onMerged,
          const Callback& onFailed) {
    const auto payment = Lumox::Payment::Begin(request->uri().Path(), request->data());
    if (!payment) return;
    request->numRetries = 1;
    LoadingSpinner::Show();
    // The lambda copies the payment and both callbacks, because the reply can arrive after Send
    // has returned.
    Lumox::Hub::Instance().ApiEndPoint().Service(request, [=](Lumox::Response& response) {
        // Comes before the tests, so that the payment is ended for dropped, failed and successful
        // replies alike.
        payment->End();
        if (response.dropped) return LoadingSpinner::Hide();
        // The result of this check, and not response.error, decides which of the two callbacks
        // runs.
        if (eResponseCodeUIExtensions::CheckAndShowModal(response)) {
            DataLookupsCache::Instance().CacheData(response.hashtable());
            // Runs after the merge, so a callback can already read the new state from the player's
            // data.
            onMerged();
        } else {
            Debug::LogError("{0} failed: {1}", operation, response.error);
            onFailed();
        }
        // Together with the early return above, this gives each way out exactly one Hide for the
        // Show before sending.
        LoadingSpinner::Hide();
    });
}

void Post(std::string_view path, const Table& fields, const char* operation, const Callback& onMerged,
          const Callback& onFailed = {}) {
    const auto request = Lumox::Hub::Instance().ApiEndPoint().Post(path);
    request->AddData(fields);
    Send(request, operation, onMerged, onFailed);
}

// Wraps a callback so that the event follows it; listeners therefore see whatever the callback has
// changed. Both are copied, because the caller's objects may be gone when the reply comes. An
// empty callback is accepted, as in RequestGetStarReward.
template <class Event>
Callback ThenRaise(const Callback& callback, const Event& event) {
    return [callback, event] {
        callback();
        EventManager::Raise(event);
    };
}

}  // namespace

DungeonServerRequest& DungeonServerRequest::Instance() {
    static Global<DungeonServerRequest> instance;
    return *instance;
}

void DungeonServerRequest::RequestMoveToMainCampaign(const std::string& nodeId, const Callback& callback) {
    Post("/orvikmaincampaign/moveToCampaign", {{"campaignId", nodeId}}, "RequestMoveToMainCampaign", callback);
}

void DungeonServerRequest::RequestCompleteMainCampaign(const std::string& nodeId,
                                                       const std::optional<std::string>& rewardId,
                                                       const Callback& callback) {
    Table fields{{"campaignId", nodeId}};
    // Without a chosen reward the field is left out altogether, not sent as an empty text.
    if (rewardId) fields.Set("boxId", *rewardId);
    Post("/orvikmaincampaign/complete", fields, "RequestCompleteCampaign",
         ThenRaise(callback, OnCompleteMainLineNode{.nodeId = nodeId}));
}

void DungeonServerRequest::RequestBlitzMainCampaign(const std::string& nodeId, int32_t times,
                                                    const Callback& callback) {
    Post("/orvikmaincampaign/blitzCampaign", {{"campaignId", nodeId}, {"times", times}}, "RequestBlitzCampaign",
         callback);
}

// There is no callback here: a caller learns of success only through OnGetStarReward, whose
// starNum is the number asked for and not one read from the reply.
void DungeonServerRequest::RequestGetStarReward(int32_t star, const std::string& mapId) {
    Post("/orvikmaincampaign/getChapterReward", {{"stars", star}, {"chapterId", mapId}}, "RequestGetChapterReward",
         ThenRaise({}, OnGetStarReward{.starNum = star}));
}

// Goes to Send directly, because a GET has no fields to add. The result is seen only in the merged
// data.
void DungeonServerRequest::RequestRefreshChallengeInfo() {
    Send(Lumox::Hub::Instance().ApiEndPoint().Get("/orvikchallengecampaign/getInfo"), "RequestRefreshChallengeInfo", {},
         {});
}

void DungeonServerRequest::RequestEnterChallengeChapter(int32_t level, const Callback& callback,
                                                        const Callback& onFailed) {
    Post("/orvikchallengecampaign/enterChapter", {{"level", level}}, "RequestEnterChapter", callback, onFailed);
}

void DungeonServerRequest::RequestMoveToChallengeCampaign(int32_t curNodeId, int32_t targetId, const Callback& callback,
                                                          const Callback& onFailed) {
    // The event carries both ids as text, so a move from 3 to 7 is raised as "3" and "7", while
    // the server is sent only the target, as a number.
    const OnMoveToChallengeNode moved{.startId = ToText(curNodeId), .endId = ToText(targetId)};
    Post("/orvikchallengecampaign/moveToCampaign", {{"campaignId", targetId}}, "RequestMoveToCampaign",
         ThenRaise(callback, moved), onFailed);
}

// Marks the scene as waiting for a battle before the request goes out, then uses the local node
// data to decide whether success ends that wait.
void DungeonServerRequest::RequestCompleteChallengeCampaign(int32_t id, const Callback& callback) {
    // If there is no battle, the scene state must be reset here, otherwise the main land would stay locked.
    const eSceneState former = std::exchange(SceneLogic::SceneState(), eSceneState::RequestingCombatTransition);
    const Callback giveSceneBack = [former] {
        // If something else has changed the state in the meantime, for example a battle that has
        // begun, that newer state is kept.
        const bool isWaiting = SceneLogic::SceneState() == eSceneState::RequestingCombatTransition;
        // When a second call is made during the wait of a first, former is itself
        // RequestingCombatTransition. Putting that back would prolong the wait, so SceneLoop is
        // used instead.
        if (isWaiting)
            SceneLogic::SceneState() =
                former == eSceneState::RequestingCombatTransition ? eSceneState::SceneLoop : former;
    };
    const ChallengeDungeonMap level(ToText(ChallengeDungeonMap::GetCurLevel()));
    const ChallengeDungeonNode* node = level.GetNodeById(ToText(id));

    // With an enemy on the node, success leaves the state alone for the coming battle. A node that
    // isn't found counts as having none. A failure reply gives the scene back in both cases.
    Callback onMerged = node && node->HadMonster() ? Callback() : giveSceneBack;
    // Added second, so that the scene state is restored before the caller's callback and the event
    // run.
    onMerged.Add(ThenRaise(callback, OnCompleteChallengeNode{.nodeId = ToText(id)}));
    Post("/orvikchallengecampaign/complete", {{"campaignId", id}}, "RequestCompleteChallengeCampaign", onMerged,
         giveSceneBack);
}

void DungeonServerRequest::RequestMoveToNextLevel(const Callback& callback, const Callback& onFailed) {
    Post("/orvikchallengecampaign/moveToNextLevel", {}, "RequestMoveToNextLevel",
         ThenRaise(callback, OnEnterNextLevel{}), onFailed);
}

void DungeonServerRequest::RequestLeaveChallengeChapter(bool reward, const Callback& callback) {
    Post("/orvikchallengecampaign/leaveChapter", {{"reward", reward}}, "RequestLeaveChapter", callback);
}

}  // namespace game
