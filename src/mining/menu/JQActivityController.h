#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/TextureWidget.h"
#include "mining/screens/MineScreen.h"
#include "ui/common/controls/ZVTurnPage.h"

namespace game {

struct ActivityTemplate;

/// The page of one activity.
class JQActivityItem : public Component {
    DESCRIBE(JQActivityItem, Component)
public:
    Ref<Label> titleLabel;
    /// Hidden until the banner is there.
    Ref<TextureWidget> ActivitySprite;
    Ref<Label> timeLabel;
    Ref<Label> contentLabel;

    void setData(const ActivityTemplate& activity);

private:
    void ShowBanner(Texture* banner);
};

/// The mine's current activities, a page each ("JQActivityUI").
class JQActivityController : public MineScreen {
    DESCRIBE(JQActivityController, MineScreen)
public:
    Ref<ZVTurnPage> pageview;
    Ref<SceneObject> leftBtn;
    Ref<SceneObject> rightBtn;
    /// The first page; the others are its copies.
    Ref<JQActivityItem> Item;

    void onLeftBtn() { pageview->PreviousPage(); }
    void onRightBtn() { pageview->NextPage(); }

    bool ShowUIBlocker() const override { return true; }
    Task OnAddToStack() override;
    /// A flick turns the page, too.
    void OnFrame() override { refreshBtnStuats(); }

private:
    void createActivityItem();
    void refreshBtnStuats();
};

}  // namespace game
