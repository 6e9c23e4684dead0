/*
 * Plays the box's effect, waits, and then has UIDynamicShowItem show the items, which reports back
 * to set ShowOK. A filled m_ItemDatas marks the box as open, until Reset empties it.
 */
#include "features/battle/rewards/BoxRewardRatingZV.h"

#include "engine/base/Describe.h"
#include "engine/ui/motion/Tween.h"
#include "features/common/items/UIDynamicShowItem.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

DESCRIBE_MEMBERS(BoxRewardRatingZV, m_Container, m_UIDynamicShowItem, m_BoxFXPos, m_BoxFX, m_DelayTime)

void BoxRewardRatingZV::InitData(const std::vector<ShowItemData>& items) {
    if (m_ItemDatas) return;
    m_ItemDatas = items;
    ShowOK = false;
    m_Container->SetActive(true);
    m_UIDynamicShowItem->Clear();
    m_UIDynamicShowItem->OnShowFinished = {this, [this] { ShowOK = true; }};
    StartTask(OpenBox());
}

Task BoxRewardRatingZV::OpenBox() {
    RestartTweens(*m_BoxFXPos);
    // The effect is handed to UIStack, so the instance is remembered for Reset to destroy.
    if (m_BoxFX) m_BoxFXInstance = &UIStack::AddVFXEX(*m_BoxFX, m_BoxFXPos->GetPosition());
    co_await Seconds(m_DelayTime);
    m_UIDynamicShowItem->ShowItems(*m_ItemDatas);
}

void BoxRewardRatingZV::DestoryBOXFX() {
    if (m_BoxFXInstance) Destroy(m_BoxFXInstance.Get());
}

void BoxRewardRatingZV::Reset() {
    DestoryBOXFX();
    m_ItemDatas.reset();
    ShowOK = false;
    // OnCreated runs this too, before any InitData, so the box starts closed.
    if (m_Container) m_Container->SetActive(false);
}

}  // namespace game
