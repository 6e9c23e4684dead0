#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/frame/Task.h"
#include "mining/scene/MineRoute.h"

#include <string>

namespace game {

class MoveController;
class PlayerController;

/// The work cycle of a miner in the scene: walk to a dig spot, dig, walk to the warehouse, unload, repeat. The player's
/// own miners sometimes stop and idle on the way, for a few seconds or until the player scares them.
class JQMinerMoveBaseLogic : public Tracked {
public:
    /// The legs are named after their positions on the map of the mine.
    enum class MoveState { INIT, BOTTOM_RIGHT, TOP_RIGHT, ON_DUG, TOP_LEFT, BOTTOM_LEFT, ON_UNLOAD };

    JQMinerMoveBaseLogic(const MineRoute& route, PlayerController& character, MoveController& moves, int64_t playerId);

    MoveState CurMoveState() const { return curMoveState; }
    bool IsLazy() const { return isLazy; }

    void Init();
    void Update();
    void OnMinerMoveToTarget();
    /// Makes a walking miner stop and idle after a short delay.
    void Slack();
    /// Ends the idling. If needScare is true, the miner first plays the scared animation.
    void OnResumeMove(bool needScare);
    /// Releases the miner's reserved spots.
    void OnDestory();

private:
    bool IsWalking() const;
    int32_t GetMinerId() const;
    /// Starts a leg of the route, on which the miner may idle.
    void BeginLeg(MoveState leg);
    /// Continues the current leg from the miner's position.
    void ResumeMove();
    const std::string& GetDestination() const;
    void BeginChore(MoveState chore, const std::string& move);
    void OnDugEnd();
    void OnUnloadEnd();
    void ReleaseSpots();

    bool IfLazy() const;
    Task OnPauseMove();
    Task Scare();

    void TransitionToNormalMove();
    void TransitionToSkillMove(const std::string& name);

    const MineRoute& route;
    Ref<PlayerController> playerController;
    Ref<MoveController> moveController;
    const int64_t PlayerId;

    MoveState curMoveState = MoveState::INIT;
    /// The seconds that the miner has been digging, unloading or idling.
    float timer = 0;
    /// The miner has arrived, but must wait for a free spot.
    bool isWaiting = false;
    bool isLazy = false;
    int32_t lazyTimes = 0;
    /// Runs the delay before idling, and the scared animation.
    TaskHandle lazyCoroutine;

    /// The miner's reserved spots, and the next waypoint.
    std::string curMineLocator;
    std::string curWareHouseLocator;
    std::string curNpcLocator;
};

}  // namespace game
