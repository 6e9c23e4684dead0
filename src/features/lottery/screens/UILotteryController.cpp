/*
 * Runs the lottery screen around its carousel: opening restarts the entry tweens, each focus
 * passes Datas to the carousel again, and removal destroys the screen.
 */
#include "features/lottery/screens/UILotteryController.h"

#include "engine/base/Describe.h"
#include "engine/ui/motion/Tween.h"

namespace game {

DESCRIBE_MEMBERS(UILotteryController, Datas, m_UILotteryScroll, mAniamtionTarget, OnPreviousClick, OnNextClick)
DESCRIBE_MEMBERS(UILotteryScrollItem, m_UILotteryLogic)
DESCRIBE_MEMBERS(UILotteryScroll)

Task UILotteryController::OnAddToStack() {
    RestartTweens(*mAniamtionTarget);
    co_await Super::OnAddToStack();
}

void UILotteryController::OnFocus() {
    Super::OnFocus();
    // Updates the balances and free draws, which a draw may have changed.
    m_UILotteryScroll->SetDataItems(Datas);
    m_UILotteryScroll->UpdateNow();
}

Task UILotteryController::OnRemoveFromStack() {
    co_await Super::OnRemoveFromStack();
    // Has to come last, since the base class's removal still works on this object.
    DestroySelf();
}

}  // namespace game
