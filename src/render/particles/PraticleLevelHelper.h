#pragma once

#include "core/runtime/Action.h"
#include "engine/frame/Task.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Shows as many of an effect's graded parts as a level says, such as the stack count of a buff.
class PraticleLevelHelper : public Component {
    DESCRIBE(PraticleLevelHelper, Component)
public:
    /// One for each level, from 0 on.
    std::vector<Ref<SceneObject>> levelObjs;
    /// Switches the renderers, so that hidden parts play on.
    bool isOnlyHideRender = false;
    /// Shows the level's own part without those below it.
    bool isOnlyShowLevel = false;
    float destroyWaitTime = 0;

    /// The callback comes destroyWaitTime seconds after level 0 was set.
    void SetLevel(int level, const QZ::Action<>& destroyDo = {});

private:
    Task WaitShowZeroLevel();

    QZ::Action<> _destroyDo;
    TaskHandle _cWaitShowZeroLevel;
};

}  // namespace game
