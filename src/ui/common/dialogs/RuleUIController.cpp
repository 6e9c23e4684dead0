/*
 * Shows a text given as menu data, lets it scroll only if it is taller than its view, and destroys
 * itself after leaving the stack.
 */
#include "ui/common/dialogs/RuleUIController.h"

#include "engine/base/Describe.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/widgets/Label.h"
#include "ui/common/util/ZVUIUtil.h"

namespace game {

DESCRIBE_MEMBERS(RuleUIController, Context, ScrollView, OnSureClick)

void RuleUIController::SetMenuData(const Value& menuData) {
    // Data that isn't a string gives an empty text.
    const auto* text = menuData.As<std::string>();
    ScrollView->SetEnabled(true);
    ZVUIUtil::SetText(Context.Get(), text ? *text : "");
}

Task RuleUIController::OnAddToStack() {
    co_await Super::OnAddToStack();
    ScrollView->ResetPosition();
    // Measured only now, after the base class has added the view.
    ScrollView->SetEnabled(ScrollView->GetPanel().GetViewSize().y < float(Context->GetHeight()));
}

Task RuleUIController::OnRemoveFromStack() {
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

}  // namespace game
