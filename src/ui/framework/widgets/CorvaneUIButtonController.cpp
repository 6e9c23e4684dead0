/*
 * The object that a click loads is kept in instance, and while that is set, further clicks load
 * nothing.
 */
#include "ui/framework/widgets/CorvaneUIButtonController.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(CorvaneUIButtonController, UITemplate, uiType, uiSide, OnButtonClick)

void CorvaneUIButtonController::OnButtonClick() {
    auto* ui = UIHierarchyHelper::Instance();
    if (!instance && ui) instance = ui->LoadAndPlace(UITemplate, uiType, uiSide);
}

}  // namespace game
