#pragma once

#include "core/Names.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class Label;
}  // namespace engine

namespace game {

class ItemRewardDynamicScroll;

/// "SweepView": shows the rewards of a sweep in the tower. The parameter is the list of rewards.
class SweepController : public UIController {
    DESCRIBE(SweepController, UIController)
public:
    Ref<ItemRewardDynamicScroll> m_ItemRewardDynamicScroll;
    Ref<Label> m_GoldReward;

    bool ShowUIBlocker() const override { return true; }
    Task OnRemoveFromStack() override;
    void OnStarted() override;

private:
    Task DoDropAnimation(Value awardArray);
};

}  // namespace game
