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
};

GuideLinks& GetGuideLinks();

}  // namespace game
