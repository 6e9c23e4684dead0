#pragma once

#include "core/Names.h"
#include "engine/base/Tracked.h"

#include <cstdint>

namespace game {

/// Repairs the player's combo count on the server when it has become negative. Nothing uses it yet.
class ComboHitTaskUtil : public Tracked {
public:
    static ComboHitTaskUtil& Instance();

    int32_t ComboHitNum = 0;

    /// Reads and checks the count, now and whenever the player's level or team changes.
    void InitComboHit();
    void UpdateComboHitNum();

private:
    bool isListening = false;
};

}  // namespace game
