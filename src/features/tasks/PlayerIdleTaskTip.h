#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

class DelayClickGuide;

/// Shows an idle player the task tracker. Started and stopped when the main screen gets and loses the focus.
class PlayerIdleTaskTip : public Component {
    DESCRIBE(PlayerIdleTaskTip, Component)
public:
    /// The time without a touch until the tip appears, in seconds.
    float MOVETIME = 3;
    /// The path of the tracker's first row, below this object.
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
