#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "mining/screens/MineScreen.h"

namespace game {

/// What the mine's next level brings, and the tasks that it asks for.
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
    /// Looks dull while a task is open, but can always be pressed: the server decides.
    Ref<Button> UplevelBtn;

    static void ShowMineLevel(Sprite& icon, Label& name, int32_t level);

    /// Opens the panel.
    void Show();

private:
    /// Writes a line for each task; true if all are done.
    bool ShowConditions();
};

}  // namespace game
