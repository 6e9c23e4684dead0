#pragma once

#include "core/Names.h"
#include "playerdata/widgets/WidgetHooks.h"

#include <string>
#include <vector>

namespace game {

/// Blocks all input to the UI while there is a reason to. Each reason has a time limit, so that none can block the UI
/// for ever:
///
///     InputBlockerManager::Instance().Block(InputBlockReason::CORVANE_BLOCK_UI_INTERACTION, 0.5f);
class InputBlockerManager {
public:
    static InputBlockerManager& Instance();

    /// For so many seconds of real time. A reason may be given several times.
    void Block(InputBlockReason blockReason, float timer = 2);
    /// Takes back all that was blocked for this reason.
    void UnBlock(InputBlockReason blockReason);
    void ForceUnlockAll();

    bool isBlocking() const { return isBlockingNow; }
    /// There may be other reasons, too.
    bool IsBlockedFor(InputBlockReason blockReason) const;
    /// "(UI_SERVER_REQUEST,30),", or "None".
    std::string GetStatus() const;

    /// Called in each frame: ends the blocks whose time is over.
    void Update();

private:
    struct InputBlockInfo {
        InputBlockReason reason;
        float timer;
        double triggerTime;
    };

    /// Brings the switches of the UI's camera in line with what is blocked.
    void Switch(bool block);

    std::vector<InputBlockInfo> blockList;
    bool isBlockingNow = false;
    /// There was no camera to switch; that is said once for each block.
    bool hasFailed = false;
};

}  // namespace game
