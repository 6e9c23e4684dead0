/*
 * Puts the text from the screen's parameter into a scrollable label, or an empty text if the
 * parameter holds no string.
 */
#include "account/worlds/NoticeUILogic.h"

#include "engine/base/Describe.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/widgets/Label.h"

namespace game {

DESCRIBE_MEMBERS(NoticeUILogic, container, scrollView, label, Close)

Task NoticeUILogic::OnAddToStack() {
    const auto* notice = mParam.As<std::string>();
    label->SetText(notice ? *notice : "");
    co_await Super::OnAddToStack();
    scrollView->ResetPosition();
    StartBootFlash();
}

}  // namespace game
