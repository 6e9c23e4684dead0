/*
 * Declares a view that gets its text through SetMenuData and whose button only closes it; the
 * cleanup follows in OnRemoveFromStack.
 */
#pragma once

#include "ui/framework/stack/UIController.h"

namespace engine {
class Label;
class ScrollView;
}  // namespace engine

namespace game {

/// Explains a feature's rules: GlobalMenuManager::Instance()->Open("RuleUIView",
/// Localizer::GetString("ID_ARENA_RULES")).
class RuleUIController : public UIController {
    DESCRIBE(RuleUIController, UIController)
public:
    Ref<Label> Context;
    // Needs the namespace, since the member has the same name as its type.
    Ref<engine::ScrollView> ScrollView;

    void OnSureClick() { Close(); }

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& menuData) override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
};

}  // namespace game
