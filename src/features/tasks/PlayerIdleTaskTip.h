#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

class DelayClickGuide;

/// Points an idle player at the task tracker. The main screen starts and stops it with its own focus.
class PlayerIdleTaskTip : public Component {
    DESCRIBE(PlayerIdleTaskTip, Component)
public:
    /// Seconds without a touch until the tip comes.
    float MOVETIME = 3;
    /// Of the tracker's first row, below this object.
    std::string targetPath;
    Ref<DelayClickGuide> TaskGuide;

    void StartBackTimeForTip();
    void StopBackTimeForTip();

    void OnFrame() override;
    void OnDisabled() override { Reset(); }

private:
    void Reset();
    void ShowTip();

    float lastMoveTime = 0;
    bool playing = false;
    bool showing = false;
};

}  // namespace game
