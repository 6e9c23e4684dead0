#pragma once

#include "core/Names.h"
#include "engine/base/Tracked.h"

#include <cstdint>

namespace game {

/// Repairs the player's combo count on the server when it has become negative.
class ComboHitTaskUtil : public Tracked {
public:
    static ComboHitTaskUtil& Instance();

    int32_t ComboHitNum = 0;

    /// Reads the count, and checks it now and at every change of level or team.
    void InitComboHit();
    void UpdateComboHitNum();

private:
    bool isListening = false;
};

}  // namespace game
