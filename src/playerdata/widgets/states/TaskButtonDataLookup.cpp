/*
 * Maps a task's state to the label and clickability of its button.
 */
#include "playerdata/widgets/states/TaskButtonDataLookup.h"

#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/TextWidget.h"
#include "playerdata/widgets/DataLocalizationLookup.h"

namespace game {

DESCRIBE_MEMBERS(TaskButtonDataLookup, TaskBtnTxt, TaskBtn)

static std::string TextOf(std::string_view state) {
    // Both states share the accept label; "unacceptable" differs just by the blocked click below.
    if (state == "acceptable" || state == "unacceptable") return "ID_DIALOG_BUTTON_ACCEPT";
    return state == "finished" ? "ID_TASK_COMMIT" : "ID_TASK_RUNNING";
}

void TaskButtonDataLookup::OnLookupUpdate(const std::string&, const Value& value) {
    // Without a value, the label and the button keep their last state.
    if (!value) return;
    const std::string state = value.ToText();
    if (TaskBtnTxt) TaskBtnTxt->SetText(DataLocalizationLookup::LocalizeString(TextOf(state)));
    if (!TaskBtn) return;
    TaskBtn->GetSceneObject().SetActive(true);
    TaskBtn->SetClickable(state != "unacceptable");
}

}  // namespace game
