/*
 * Switches the bar's visible part and its pooled effect together: true borrows the effect, false
 * hands it back.
 */
#include "characters/headbars/FightingHeadBarHud.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(FightingHeadBarHud)
DESCRIBE_MEMBERS(FightingHeadBarHudController)

void FightingHeadBarHud::SetBarState(const Value&, bool state) {
    m_Obj->SetActive(state);
    if (state) ProduceFx("fx_p_UI_yunbiao_jian", GetSceneObject());
    else RecycleFx();
}

}  // namespace game
