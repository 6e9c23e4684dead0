#pragma once

#include "engine/frame/Task.h"
#include "features/lottery/UILotteryScrollItemData.h"
#include "features/lottery/carousel/RotateScroll.h"
#include "features/lottery/screens/UILotteryLogic.h"
#include "ui/framework/lists/DynamicGridScroll.h"
#include "ui/framework/stack/UIController.h"

#include <vector>

namespace game {

/// "LotteryView": the pools on a carousel.
class UILotteryController : public UIController {
    DESCRIBE(UILotteryController, UIController)
public:
    std::vector<UILotteryScrollItemData> Datas;
    Ref<RotateScroll> m_UILotteryScroll;
    /// The parent of the tweens that play when the screen opens.
    Ref<SceneObject> mAniamtionTarget;

    void OnPreviousClick() { m_UILotteryScroll->Back(); }
    void OnNextClick() { m_UILotteryScroll->Forward(); }

    bool IsFullscreen() const override { return true; }
    Task OnAddToStack() override;
    void OnFocus() override;
    Task OnRemoveFromStack() override;
};

/// A pool in a plain list, for layouts without the carousel.
class UILotteryScrollItem : public DynamicCellController<UILotteryScrollItemData> {
    DESCRIBE(UILotteryScrollItem, DynamicCellController<UILotteryScrollItemData>)
public:
    Ref<UILotteryLogic> m_UILotteryLogic;

    void Fill(const UILotteryScrollItemData& pool) override { m_UILotteryLogic->Init(pool.ToTable()); }
    void Clean() override {}
};

class UILotteryScroll : public DynamicGridScroll<UILotteryScrollItem> {
    DESCRIBE(UILotteryScroll, DynamicGridScroll<UILotteryScrollItem>)
};

}  // namespace game
