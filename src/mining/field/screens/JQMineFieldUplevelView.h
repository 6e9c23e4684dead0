#pragma once

#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "mining/screens/MineScreen.h"

namespace game {

/// Shows the benefits of the mine's next level, and the tasks that it requires.
class JQMineFieldUplevelView : public MinePanel {
    DESCRIBE(JQMineFieldUplevelView, MinePanel)
public:
    Ref<Sprite> OldMineIcon;
    Ref<Sprite> NewMineIcon;
    Ref<Label> OldMineLevelLable;
    Ref<Label> NewMineLevelLable;
    Ref<Label> dorinReservesLabel;
    Ref<Label> NextDorinLabel;
    Ref<Label> goldReservesLabel;
    Ref<Label> NextGoldLabel;
    Ref<Label> conditionsLabel;
    /// Grey if a task isn't done, but always enabled, since the server decides.
    Ref<Button> UplevelBtn;

    static void ShowMineLevel(Sprite& icon, Label& name, int32_t level);

    /// Opens the panel.
    void Show();

private:
    /// Writes a line for each task. Returns true if all tasks are done.
    bool ShowConditions();
};

}  // namespace game
