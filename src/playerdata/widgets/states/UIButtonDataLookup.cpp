/*
 * Works out afresh at each update whether the button may be clicked, from the VIP privilege and
 * all bound paths, whichever path changed.
 */
#include "playerdata/widgets/states/UIButtonDataLookup.h"

#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "playerdata/vip/VIPTemplateManager.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(UIButtonDataLookup, DisableIfAnyDataIsNullOrEmpty, IsVipOpenJust)

void UIButtonDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    auto* button = GetSceneObject().Get<Button>();
    if (!button) return;
    const bool isOpen = !IsVipOpenJust || VIPTemplateManager::Instance().GetIsOpen(VIPPrivilegeKey::IsCanQuickRefining);
    button->SetClickable(isOpen && !(DisableIfAnyDataIsNullOrEmpty && IsAnyDataEmpty()));
}

bool UIButtonDataLookup::IsAnyDataEmpty() const {
    // Without bound paths this is false, so the button is not disabled for lack of data.
    return std::ranges::any_of(dataIDList, [](const std::string& dataID) {
        const Value value = GetLookupData<Value>(dataID);
        // A value that is present but not a list counts as filled.
        return !value || (value.As<List>() && value.As<List>()->Empty());
    });
}

}  // namespace game
