#pragma once

#include "playerdata/widgets/lists/ListViewDataLookup.h"

namespace engine {
class TextWidget;
}

namespace game {

class UIGameItem;
class UIShowItem;

/// Shows the button for the task state at its path.
class NormalTaskListItemState : public DataLookup {
    DESCRIBE(NormalTaskListItemState, DataLookup)
public:
    Ref<SceneObject> m_BtnGo;
    Ref<SceneObject> m_BtnReceive;
    Ref<SceneObject> m_CompleteFlag;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// A row of the task screen, bound to a task.
class NormalTaskListItem : public ListItemDataLookup {
    DESCRIBE(NormalTaskListItem, ListItemDataLookup)
public:
    Ref<TextWidget> m_NameLabel;
    Ref<TextWidget> m_TipsLabel;
    /// Optional: the progress.
    Ref<TextWidget> m_NeedTimesLabel;
    Ref<TextWidget> m_GetPointLabel;
    Ref<NormalTaskListItemState> m_TaskState;
    Ref<UIGameItem> m_Gold;
    Ref<UIGameItem> m_Exp;
    Ref<UIGameItem> m_Hc;
    Ref<UIShowItem> m_RewardItem1;

    void OnGoBtnClick();
    void OnCompleteBtnClick();

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    int32_t m_taskid = 0;
};

}  // namespace game
