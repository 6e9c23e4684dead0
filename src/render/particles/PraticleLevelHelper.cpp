/*
 * Shows or hides graded parts by level and, for level 0, calls back after a wait.
 */
#include "render/particles/PraticleLevelHelper.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/Renderer.h"

namespace game {

DESCRIBE_MEMBERS(PraticleLevelHelper, levelObjs, isOnlyHideRender, isOnlyShowLevel, destroyWaitTime)

void PraticleLevelHelper::SetLevel(int level, const QZ::Action<>& destroyDo) {
    _destroyDo = destroyDo;
    for (int i = 0; i < int(levelObjs.size()); ++i) {
        if (!levelObjs[i]) continue;
        // At level 1 of three parts this shows 0 and 1, or with isOnlyShowLevel just 1.
        const bool shown = isOnlyShowLevel ? level == i : level >= i;
        if (isOnlyHideRender) {
            for (auto* renderer : levelObjs[i]->GetAllBelow<Renderer>()) renderer->SetEnabled(shown);
        } else {
            levelObjs[i]->SetActive(shown);
        }
    }
    if (level != 0) return;
    // Without this, an earlier wait would run on and call the new callback too soon, and then a
    // second time.
    _cWaitShowZeroLevel.Stop();
    _cWaitShowZeroLevel = StartTask(WaitShowZeroLevel());
}

Task PraticleLevelHelper::WaitShowZeroLevel() {
    co_await Seconds(destroyWaitTime);
    _destroyDo();
}

}  // namespace game
