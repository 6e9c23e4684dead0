#pragma once

#include "playerdata/widgets/DataLookup.h"

namespace engine {
class Button;
class TextWidget;
}  // namespace engine

namespace game {

/// The button of a task, by the task's state: to accept it, to hand it in, or just to see that it goes on.
class TaskButtonDataLookup : public DataLookup {
    DESCRIBE(TaskButtonDataLookup, DataLookup)
public:
    Ref<TextWidget> TaskBtnTxt;
    Ref<Button> TaskBtn;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
