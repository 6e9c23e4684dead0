#pragma once

#include "core/runtime/Action.h"
#include "engine/base/maths/Maths.h"
#include "gamedata/BattleType.h"
#include "service/Manager.h"
#include "service/Response.h"

#include <deque>
#include <optional>

namespace QZ::Lumox {

/// Sends the requests for changes of scene, and handles the server's pushes. A battle that is pushed while the scene
/// can't switch to it waits in a queue.
class SceneManager : public Manager {
    MANAGER(SceneManager, Manager)
public:
    using Callback = Action<Response&>;

    // Battles. The reply only grants one: it begins with the push "combatTransition".

    /// The enemies are named by their locators.
    void RequestCombatTransition(game::eBattleType battleType, int32_t sceneId, const Vec3& position, float dir,
                                 const std::optional<List>& enemies, const Callback& callback);
    void RequestCombatTransition(const std::string& levelName, const std::string& enemies, bool isFTE,
                                 const Callback& callback);
    void RequestFastCombatTransition(game::eBattleType battleType, const std::string& campaignName,
                                     const Callback& callback);
    void ResumeCombat(int64_t combatId, const Callback& callback);
    void RequestSetUserComboCount(int32_t count, const Callback& callback);

    /// Offers the oldest queued battle to the scene again.
    void StartCombatFromQueue();
    /// Starts a queued battle after `waitTime` seconds at the earliest, and gives up after `overTime`. Calls back once,
    /// with whether a battle starts.
    void StartDoCombatQueue(int32_t waitTime, int32_t overTime, const Action<bool>& result);

    // Scenes

    void RequestCreateCampaign(const std::string& campaignName, const Callback& callback);
    void RequestEnterCampaign(const std::string& campaignName, int64_t campaignId, const Callback& callback);
    void RequestQuitCampaign(int32_t campaignId, const Callback& callback);
    void RequestEnterAllianceCampaign(const std::string& campaignName, int64_t campaignId, const Callback& callback);
    void RequestQuitAllianceCampaign(int32_t campaignId, const Callback& callback);
    /// The directions aren't sent.
    void RequestTransfer(const std::string& fromScene, const Vec3& fromPos, float fromDir, const std::string& toScene,
                         const Vec3& toPos, float toDir, const Callback& callback);
    void RequestRevive(const Callback& callback);
    void RequestEnterCityView(const Callback& callback);
    void RequestExitCityView(const Callback& callback);
    /// Brings the play state and the scene's NPCs up to date.
    void RequestPlayState();
    void RequestCombatResumeToScene(const Callback& callback);
    void RequestLoginData(const Callback& callback);
    /// Tells the player of a refusal, and calls back with whether the box is open.
    void RequestOpenCampaignBox(const std::string& sceneName, const std::string& boxId, const Action<bool>& callback);
    void SetSceneViewPlayerNum(int32_t count);
    void MinerInteraction();
    /// The server doesn't follow the player's walk: these two send nothing, and never call back.
    void UpdatePlayerMovement(int32_t /*campaignId*/, const Vec3& /*position*/, float /*dir*/, const Callback& = {}) {}
    void UpdateMoveDestination(int32_t /*campaignId*/, const Vec3& /*position*/, const Callback& = {}) {}

    void Initialize(const Config& config) override;
    void OnLoggedIn() override;
    void OnEnteredForeground() override;
    void Async(const std::string& message, const Value& payload) override;

private:
    struct CombatCacheEntry {
        Value payload;
        int64_t combatid = 0;
    };

    void OnPushConnected();
    void OnCombatTransition(const Value& payload);
    void DoCombatTransition(int64_t combatId, const Value& payload);
    void OnSceneTransition(const Value& payload);
    CombatCacheEntry TakeQueuedCombat();
    Task DoCombatQueue(int32_t waitTime, int32_t overTime);
    void ReportQueueResult(bool hasStarted);

    std::deque<CombatCacheEntry> m_combatQueue;
    int64_t m_currentCombatId = 0;
    /// The connection for push messages was open in this session.
    bool hasBeenInTouch = false;
    Action<bool> _combatQueueResult;
    TaskHandle _cDoCombatQueue;
};

}  // namespace QZ::Lumox

namespace game {
using QZ::Lumox::SceneManager;
}
