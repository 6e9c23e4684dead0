#pragma once

#include "playerdata/widgets/DataLookup.h"

namespace engine {
class Button;
class TextWidget;
}  // namespace engine

namespace game {

/// The button of a task. Depending on the task's state, it accepts the task, hands it in, or only shows that it is in
/// progress.
class TaskButtonDataLookup : public DataLookup {
    DESCRIBE(TaskButtonDataLookup, DataLookup)
public:
    Ref<TextWidget> TaskBtnTxt;
    Ref<Button> TaskBtn;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
