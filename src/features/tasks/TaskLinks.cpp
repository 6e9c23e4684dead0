/*
 * Keeps the one TaskLinks that callers share, built on first use.
 */
#include "features/tasks/TaskLinks.h"

#include "engine/base/Global.h"

namespace game {

TaskLinks& GetTaskLinks() {
    static Global<TaskLinks> links;
    return *links;
}

}  // namespace game
