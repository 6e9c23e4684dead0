#pragma once

#include "features/common/items/UIShowItem.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class Grid;
}

namespace game {

/// The view "ZVRewardShowUI": what a chest holds that can't be claimed now, and a line that says why. Its parameter is
/// a table of "data", a std::vector<ShowItemData>, and "tip".
class GenericRewardShowController : public UIController {
    DESCRIBE(GenericRewardShowController, UIController)
public:
    Ref<Grid> RewardsGrid;
    Ref<Button> SureBtn;
    Ref<Label> TipLabel;
    Ref<UIShowItem> ShowItemTemplate;

    static void Show(const std::vector<ShowItemData>& rewards, const std::string& tip);
    using UIController::Show;
    void ShowReward();

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& param) override;
    Task OnRemoveFromStack() override;

private:
    std::vector<ShowItemData> m_AwardDatas;
};

}  // namespace game
