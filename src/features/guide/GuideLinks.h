#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Value.h"

#include <string>

namespace game {

/// What the guides need of the features that they explain; those fill it in when the hub starts. A link that is unset
/// does nothing and answers 0, false or empty.
struct GuideLinks {
    /// What "ZVHeroBattleMatch" is opened with.
    Delegate<Value()> getHeroBattleMatchData;

    /// Lets the mine show the guide's first coin. False when no view could.
    Delegate<bool(double amount)> showTestDorin;
    /// Turns the 3D worker beside a monologue by an angle, and lets it talk.
    Delegate<void(float)> presentWorker;
};

GuideLinks& GetGuideLinks();

}  // namespace game
