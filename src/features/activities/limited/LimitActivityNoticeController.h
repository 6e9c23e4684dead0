#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "core/runtime/Time.h"
#include "gamedata/ShowItemData.h"
#include "ui/framework/lists/DynamicGridScroll.h"
#include "ui/framework/stack/UIController.h"

#include <string>
#include <vector>

namespace engine {
class Label;
}  // namespace engine

namespace game {

class UIShowItem;

struct ActivityNoticeData {
    int32_t SortOrder = 0;
    std::string Title;
    std::string Time;
    std::string Content;
    std::vector<ShowItemData> Awards;
};

class ActivityNoticeCellController : public DynamicCellController<ActivityNoticeData> {
    DESCRIBE(ActivityNoticeCellController, DynamicCellController<ActivityNoticeData>)
public:
    Ref<Label> TitleLabel;
    Ref<Label> TimeLabel;
    Ref<Label> ContentLabel;
    Ref<Label> AwardTitleLabel;
    std::vector<Ref<UIShowItem>> Items;

    void Fill(const ActivityNoticeData& data) override;
    void Clean() override {}
};

class ActivityNoticeDynamicScroll : public DynamicGridScroll<ActivityNoticeCellController> {
    DESCRIBE(ActivityNoticeDynamicScroll, DynamicGridScroll<ActivityNoticeCellController>)
};

/// "LimitActivityNoticeUI": lists the running time-limited activities. The player can hide the notice for the rest of
/// the day.
class LimitActivityNoticeController : public UIController {
    DESCRIBE(LimitActivityNoticeController, UIController)
public:
    Ref<ActivityNoticeDynamicScroll> Scroll;
    /// The check mark of "don't show again".
    Ref<SceneObject> CloseNoticeBtn;

    /// Opens the notice if there is anything to show. The callback runs when the notice has been closed, or immediately
    /// if it isn't opened.
    static void Pop(const QZ::Action<>& closeCallback = {});
    /// True if the player hasn't hidden the notice today. Also stores the time of this call.
    static bool ActivityNoticeEnabled();

    void OnCloseHintBtnClick();

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& param) override;
    void OnCancelButtonClick() override;
    Task OnRemoveFromStack() override;

private:
    bool m_ActivityNoticeEnabled = true;
    QZ::Action<> m_CloseCallback;
};

}  // namespace game
