#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"

#include <deque>
#include <map>
#include <memory>
#include <vector>

namespace game {

class SceneLogic;

/// A miner that the scene shows, or is about to.
struct MinerDelegate {
    static constexpr int32_t MID = 0;
    static constexpr int32_t WEST = 1;
    static constexpr int32_t EAST = 2;

    int32_t id = 0;
    int32_t roadNum = MID;
    bool created = false;
    bool preloaded = false;
};

/// Creates the characters of the miners on the roads, one every few seconds, and removes them.
class JQMinerManagerForFilter : public Tracked {
public:
    static JQMinerManagerForFilter& Instance();
    static void Process();
    static void Dispose();

    /// The owner of the mine that is shown.
    int64_t CurUserId = 0;

    /// Also brings back the miners whose characters went with the last scene.
    void BeginShowPlayer();
    void StopShowPlayer();
    bool IsShowing() const;

    /// Admits the miners of a road. Free positions and miners that are known already are skipped.
    void ProcessMinerCommInSync(const std::vector<int32_t>& minerList, int32_t roadNum);
    void ProcessMinerLeaveInSync(const std::vector<int32_t>& minerList);
    void MinerOut(int32_t minerId);
    void ClearAllMiner();
    /// Forgets all miners, and leaves their characters alone.
    void Clear();

private:
    using Miner = std::shared_ptr<MinerDelegate>;

    /// Seconds between two characters.
    static constexpr float kTimerLimit = 4;

    void Update();
    void Preload(const Miner& miner);
    void Create(MinerDelegate& miner);

    std::map<int32_t, Miner> m_ManagerMiners;
    /// Waiting for their model or their turn. One that has left meanwhile is dropped when it comes up.
    std::deque<Miner> m_MinerQueue;
    /// Null while nothing is shown.
    Ref<SceneLogic> m_CurrentSceneLogic;
    float m_Timer = 0;
};

}  // namespace game
