#pragma once

#include "features/common/items/UIShowItem.h"
#include "features/welfare/WelfareTemplateManager.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace game {

/// A gift that can be claimed once a day.
class EverydayAwardCellController : public DynamicCellController<EverydayAward> {
    DESCRIBE(EverydayAwardCellController, DynamicCellController<EverydayAward>)
public:
    Ref<UIShowItem> ShowItem;
    Ref<Button> Btn;
    Ref<Label> BtnText;
    Ref<Label> Title;
    Ref<Label> Desc;
    /// These cover the reward if the player lacks the card.
    Ref<SceneObject> MonthCardIconT;
    Ref<SceneObject> AllianceMonthCardIconT;

    void Fill(const EverydayAward& award) override;
    void Clean() override {}
    void OnBtnClick();

    /// Updates the button, since the vigor gift depends on the time.
    void OnFrame() override;

private:
    void UpdateDesc();
    void UpdateBtn();

    EverydayAward ItemData;
};

class EverydayDynamicScroll : public DynamicGridScroll<EverydayAwardCellController> {
    DESCRIBE(EverydayDynamicScroll, DynamicGridScroll<EverydayAwardCellController>)
};

/// The page with the daily gifts: the month card first, then the gifts that can be claimed.
class EveryDayAwardController : public Component {
    DESCRIBE(EveryDayAwardController, Component)
public:
    Ref<EverydayDynamicScroll> Scroll;

    /// Sorts the list again if the player has topped up in the meantime.
    void RefreshState();
    void Sort();

    void OnStarted() override;

private:
    int32_t CurChargeHc = 0;
};

}  // namespace game
