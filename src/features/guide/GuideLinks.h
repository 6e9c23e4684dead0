#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Value.h"

#include <string>

namespace engine {
class SceneObject;
}

namespace game {

/// What the guides need of the features that they explain; those fill it in when the hub starts. A link that is unset
/// does nothing and answers 0, false or empty.
struct GuideLinks {
    Delegate<std::string()> getSceneName;
    /// The root of the scene's loaded level.
    Delegate<SceneObject*()> getSceneRoot;
    /// What "ZVHeroBattleMatch" is opened with.
    Delegate<Value()> getHeroBattleMatchData;

    /// True until the mine's main menu has been shown; the node guide doesn't begin before that.
    Delegate<bool()> isMineMenuPending;
    Delegate<int32_t()> countMiners;
    Delegate<int32_t()> countIdleMiners;
    Delegate<int32_t()> countMinersOnRoads;
    /// Lets the mine show the guide's first coin. False when no view could.
    Delegate<bool(double amount)> showTestDorin;
    /// Turns the 3D worker beside a monologue by an angle, and lets it talk.
    Delegate<void(float)> presentWorker;
};

GuideLinks& GetGuideLinks();

}  // namespace game
