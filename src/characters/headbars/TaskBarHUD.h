#pragma once

#include "characters/headbars/HeadBarPool.h"
#include "engine/ui/widgets/Sprite.h"

namespace game {

/// The mark above an NPC that has a task. Its data's "state" is the state of the task.
class TaskBarHUD : public HeadBarHud {
    DESCRIBE(TaskBarHUD, HeadBarHud)
public:
    Ref<Sprite> mark;
    /// The sprites for a task that is acceptable, unacceptable, finished and running.
    std::string imark;
    std::string igraymark;
    std::string qmark;
    std::string qgraymark;

    void SetBarState(const Value& data, bool state) override;
};

class TaskBarHUDController : public HeadBarPool {
    DESCRIBE(TaskBarHUDController, HeadBarPool)
public:
    TaskBarHUDController() : HeadBarPool({eHeadBarHud::TaskBarHud, 4}) {}
    static HeadBarPool* Instance() { return Find(eHeadBarHud::TaskBarHud); }
};

}  // namespace game
