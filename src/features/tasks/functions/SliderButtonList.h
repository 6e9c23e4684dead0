#pragma once

#include "features/common/sliders/SliderBarV1.h"
#include "features/tasks/functions/FuncEnterButtonController.h"

namespace game {

/// One menu of the slide bar. No screen has it yet: it only raises the entries that are available from the first level
/// on, and hides all others, whatever the player's level is.
class SliderButtonList : public Component, public ISliderMenu {
    DESCRIBE(SliderButtonList, Component)
public:
    std::vector<Ref<FuncEnterButtonController>> m_BtnList;
    /// The required level of each entry. An entry without a level is never raised here.
    std::vector<int32_t> m_LevelCondition;

    void InitBtns() override;
    void ShowInCondition();
    static bool IsLevelOK(int32_t level) { return level <= 1; }
    void ExcuteGuideSpecial() override;

    void OnStarted() override { InitBtns(); }
};

}  // namespace game
