/*
 * Turns the escort state into a cart sprite with an effect on it, or into a bar without either for
 * a robber.
 */
#include "characters/headbars/TransferRobHeadBarHud.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(TransferRobHeadBarHud, m_DartSprite)
DESCRIBE_MEMBERS(TransferRobHeadBarHudController)

/// Null for a state without a cart.
static const char* GetCartSprite(eDartState state) {
    switch (state) {
        case eDartState::Transfer_Tian: return "Yunbiao_Icon_tian";
        case eDartState::Transfer_Di: return "Yunbiao_Icon_di";
        case eDartState::Transfer_Xuan: return "Yunbiao_Icon_xuan";
        case eDartState::Transfer_Huang: return "Yunbiao_Icon_huang";
        default: return nullptr;
    }
}

void TransferRobHeadBarHud::SetBarState(const Value& data, bool state) {
    m_Obj->SetActive(state);
    if (!state) return RecycleFx();

    const eDartState dartState = QZ::Dot::Enum("state", data, eDartState::None);
    const char* cart = GetCartSprite(dartState);
    // The bar may still show the cart of an earlier state, so a state without one has to switch
    // the sprite off.
    m_DartSprite->GetSceneObject().SetActive(cart != nullptr);
    if (cart) {
        m_DartSprite->SetSpriteName(cart);
        return ProduceFx("fx_p_UI_yunbiao_02", m_DartSprite->GetSceneObject());
    }
    // Rob is valid without a cart. Another state that gets here, such as 0 for None, is logged,
    // and the bar stays active without cart or effect.
    if (dartState != eDartState::Rob) LogError("dartState error =" + ToText(dartState));
    RecycleFx();
}

}  // namespace game
