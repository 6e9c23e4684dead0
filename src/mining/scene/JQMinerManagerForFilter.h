#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"

#include <deque>
#include <map>
#include <memory>
#include <vector>

namespace game {

class SceneLogic;

/// A miner that is in the scene, or will be created there.
struct MinerDelegate {
    static constexpr int32_t MID = 0;
    static constexpr int32_t WEST = 1;
    static constexpr int32_t EAST = 2;

    int32_t id = 0;
    int32_t roadNum = MID;
    bool created = false;
    bool preloaded = false;
};

/// Creates characters for the miners on the roads, one every few seconds, and removes them.
class JQMinerManagerForFilter : public Tracked {
public:
    static JQMinerManagerForFilter& Instance();
    static void Process();
    static void Dispose();

    /// The owner of the mine in the scene.
    int64_t CurUserId = 0;

    /// Also creates characters again if they were destroyed with the last scene.
    void BeginShowPlayer();
    void StopShowPlayer();
    bool IsShowing() const;

    /// Adds the miners on a road. Skips free positions and miners that were already added.
    void ProcessMinerCommInSync(const std::vector<int32_t>& minerList, int32_t roadNum);
    void ProcessMinerLeaveInSync(const std::vector<int32_t>& minerList);
    void MinerOut(int32_t minerId);
    void ClearAllMiner();
    /// Removes all miners from the lists, but doesn't destroy their characters.
    void Clear();

private:
    using Miner = std::shared_ptr<MinerDelegate>;

    /// The seconds between the creation of two characters.
    static constexpr float kTimerLimit = 4;

    void Update();
    void Preload(const Miner& miner);
    void Create(MinerDelegate& miner);

    std::map<int32_t, Miner> m_ManagerMiners;
    /// Miners that wait until their model is loaded or until the timer allows another character. Those that were
    /// removed in the meantime are skipped.
    std::deque<Miner> m_MinerQueue;
    /// Null while no miners are shown.
    Ref<SceneLogic> m_CurrentSceneLogic;
    float m_Timer = 0;
};

}  // namespace game
