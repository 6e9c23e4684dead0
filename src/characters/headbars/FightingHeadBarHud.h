#pragma once

#include "characters/headbars/EffectBarHud.h"
#include "characters/headbars/HeadBarPool.h"

namespace game {

/// The sign over a character that is in a fight.
class FightingHeadBarHud : public EffectBarHud {
    DESCRIBE(FightingHeadBarHud, EffectBarHud)
public:
    void SetBarState(const Value& data, bool state) override;
};

class FightingHeadBarHudController : public HeadBarPool {
    DESCRIBE(FightingHeadBarHudController, HeadBarPool)
public:
    FightingHeadBarHudController() : HeadBarPool({eHeadBarHud::FightStateHud, 30, {1, 1, 0}, false}) {}
    static HeadBarPool* Instance() { return Find(eHeadBarHud::FightStateHud); }
};

}  // namespace game
