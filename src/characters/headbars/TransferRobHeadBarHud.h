#pragma once

#include "characters/headbars/EffectBarHud.h"
#include "characters/headbars/HeadBarPool.h"
#include "engine/ui/widgets/Sprite.h"

namespace game {

/// The grade of the cart that a player escorts; Rob for a player who robs one.
ENUM(eDartState, None = 0, Transfer_Tian, Transfer_Di, Transfer_Xuan, Transfer_Huang, Rob)

/// The sign above a player who escorts a cart or robs one. Its data's "state" is an eDartState.
class TransferRobHeadBarHud : public EffectBarHud {
    DESCRIBE(TransferRobHeadBarHud, EffectBarHud)
public:
    Ref<Sprite> m_DartSprite;

    void SetBarState(const Value& data, bool state) override;
};

class TransferRobHeadBarHudController : public HeadBarPool {
    DESCRIBE(TransferRobHeadBarHudController, HeadBarPool)
public:
    TransferRobHeadBarHudController() : HeadBarPool({eHeadBarHud::TransferOrRob, 30, {1, 1, 0}, false}) {}
    static HeadBarPool* Instance() { return Find(eHeadBarHud::TransferOrRob); }
};

}  // namespace game
