/*
 * Reveals one drawn item and, for a partner, holds the reveal back until the presentation screen
 * has closed. Play awaits PresentPartner, which checks isPresenting every frame until the callback
 * handed to that screen clears it.
 */
#include "features/lottery/screens/UILotteryItem.h"

#include "engine/base/Describe.h"
#include "engine/ui/motion/Motion.h"
#include "features/lottery/screens/UIBuddyShowContoller.h"
#include "shell/audio/CorvaneAudio.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

DESCRIBE_MEMBERS(UILotteryItem)

Task UILotteryItem::Play(ShowItemData item) {
    SetItemData(item);
    m_ItemContainer->SetActive(false);
    const bool isPartner = item.type == "hero";
    if (isPartner) co_await PresentPartner();
    co_await Seconds(0.1f);
    CorvaneAudio::PostEvent(isPartner ? "UI/Box/Hero" : "UI/Box/Item", true, &GetSceneObject());
    m_ItemContainer->SetActive(true);
    // Starts at one and a half times the size and shrinks to normal. The wait below lasts as long
    // as the tween, so Play ends together with it.
    m_ItemContainer->SetLocalScale(Vec3(1.5f, 1.5f, 1));
    ScaleTo(*m_ItemContainer, Vec3(1), {.seconds = 0.2f});
    co_await Seconds(0.2f);
}

Task UILotteryItem::PresentPartner() {
    // Set before the screen opens. Set later, it could overwrite an early onClose and the wait
    // would never end.
    isPresenting = true;
    const UIBuddyShowParam param{
        .buddyData = {{"template_id", m_ItemData.id},
                      {"name", m_ItemName},
                      {"init_star", m_InitStar},
                      {"convert", m_ItemData.convert}},
        .onClose = {this, [this] { isPresenting = false; }},
    };
    GlobalMenuManager::Instance()->Open("UIBuddyShow", Value::Of(param));
    while (isPresenting) co_await NextFrame();
}

}  // namespace game
