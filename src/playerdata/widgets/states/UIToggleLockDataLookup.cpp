/*
 * Adds a lock mark and a button text to the toggle's binding, both set from the same boolean.
 */
#include "playerdata/widgets/states/UIToggleLockDataLookup.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/TextWidget.h"

namespace game {

DESCRIBE_MEMBERS(UIToggleLockDataLookup, m_LockT, m_ButtonText)

void UIToggleLockDataLookup::OnLookupUpdate(const std::string& dataID, const Value& value) {
    // Keeps the toggle itself in step with the data.
    UIToggleDataLookup::OnLookupUpdate(dataID, value);
    const bool isLocked = GetDefaultLookupData<bool>();
    if (m_LockT) m_LockT->SetActive(isLocked);
    if (m_ButtonText) m_ButtonText->SetText(isLocked ? "解 锁" : "锁 定");
}

}  // namespace game
