#pragma once

#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "mining/screens/MineScreen.h"
#include "ui/common/controls/ZVTurnPage.h"

namespace game {

struct ActivityTemplate;

/// The page for one activity.
class JQActivityItem : public Component {
    DESCRIBE(JQActivityItem, Component)
public:
    Ref<Label> titleLabel;
    /// Hidden until the banner is loaded.
    Ref<TextureWidget> ActivitySprite;
    Ref<Label> timeLabel;
    Ref<Label> contentLabel;

    void setData(const ActivityTemplate& activity);

private:
    void ShowBanner(Texture* banner);
};

/// Shows the mine's current activities, each on its own page ("JQActivityUI").
class JQActivityController : public MineScreen {
    DESCRIBE(JQActivityController, MineScreen)
public:
    Ref<ZVTurnPage> pageview;
    Ref<SceneObject> leftBtn;
    Ref<SceneObject> rightBtn;
    /// The first page. The others are copies of it.
    Ref<JQActivityItem> Item;

    void onLeftBtn() { pageview->PreviousPage(); }
    void onRightBtn() { pageview->NextPage(); }

    /// The screen doesn't fill the window, and presses beside it must not reach the menu.
    bool ShowUIBlocker() const override { return true; }
    Task OnAddToStack() override;
    /// Updates the buttons every frame, since the player can also swipe to another page.
    void OnFrame() override { refreshBtnStuats(); }

private:
    void createActivityItem();
    void refreshBtnStuats();
};

}  // namespace game
