#pragma once

#include "features/common/items/UIShowItem.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class Grid;
}

namespace game {

/// "ZVRewardShowUI": shows the contents of a chest that can't be claimed now, and the reason. The parameter is a table
/// with "data", a std::vector<ShowItemData>, and "tip", a text.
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
