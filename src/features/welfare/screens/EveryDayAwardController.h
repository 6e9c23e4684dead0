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
    /// Cover the reward while the player has no such card.
    Ref<SceneObject> MonthCardIconT;
    Ref<SceneObject> AllianceMonthCardIconT;

    void Fill(const EverydayAward& award) override;
    void Clean() override {}
    void OnBtnClick();

    /// The vigor gift's button follows the clock.
    void OnFrame() override;

private:
    void UpdateDesc();
    void UpdateBtn();

    EverydayAward ItemData;
};

class EverydayDynamicScroll : public DynamicGridScroll<EverydayAwardCellController> {
    DESCRIBE(EverydayDynamicScroll, DynamicGridScroll<EverydayAwardCellController>)
};

/// The page of the daily gifts: the month card first, then what can be claimed.
class EveryDayAwardController : public Component {
    DESCRIBE(EveryDayAwardController, Component)
public:
    Ref<EverydayDynamicScroll> Scroll;

    /// Sorts anew if the player has topped up meanwhile.
    void RefreshState();
    void Sort();

    void OnStarted() override;

private:
    int32_t CurChargeHc = 0;
};

}  // namespace game
