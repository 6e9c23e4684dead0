/*
 * Copies a boolean from the default path into a toggle, and back to that path when the toggle
 * changes.
 */
#include "playerdata/widgets/states/UIToggleDataLookup.h"

#include "engine/base/Describe.h"
#include "engine/ui/controls/Toggle.h"

namespace game {

DESCRIBE_MEMBERS(UIToggleDataLookup)

Toggle& UIToggleDataLookup::GetToggle() const {
    // Adds a missing toggle, so that callers need no null check.
    return GetSceneObject().GetOrAdd<Toggle>();
}

void UIToggleDataLookup::OnStarted() {
    DataLookup::OnStarted();
    GetToggle().onChange.Add(this, &UIToggleDataLookup::SaveToggleValueToCache);
}

void UIToggleDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    GetToggle().SetValue(GetDefaultLookupData<bool>());
}

void UIToggleDataLookup::SaveToggleValueToCache() {
    // Without a path there is nowhere to store the state.
    if (!DefaultDataID().empty()) DataLookupsCache::Instance().CacheData(DefaultDataID(), GetToggle().GetValue());
}

}  // namespace game
