/*
 * Holds the enabled toggles in one shared list, through which a toggle that goes on finds the
 * others of its group. OnEnabled and OnDisabled maintain the list, so GetActive doesn't see a
 * disabled toggle and its group doesn't switch it off.
 */
#include "engine/ui/controls/Toggle.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/ui/controls/Reporter.h"
#include "engine/ui/widgets/Widget.h"

namespace engine {

DESCRIBE_MEMBERS(Toggle, value, group, canBeNone, activeMark, onChange)

static Global<std::vector<Ref<Toggle>>> shown;

Toggle* Toggle::GetActive(int group) {
    for (auto& toggle : *shown) {
        if (toggle && toggle->value && toggle->group == group) return toggle.Get();
    }
    return nullptr;
}

Toggle* Toggle::Current() {
    return Reporter<Toggle>::Current();
}

void Toggle::OnEnabled() {
    shown->push_back(this);
    if (activeMark) activeMark->SetAlpha(value ? 1 : 0);
}

void Toggle::OnDisabled() {
    std::erase(*shown, Ref<Toggle>(this));
}

void Toggle::SetValue(bool newValue, bool notify) {
    if (value == newValue) return;
    value = newValue;
    if (activeMark) activeMark->SetAlpha(value ? 1 : 0);
    if (value && group != 0) {
        // Loops over a copy, since handlers run by the nested calls may enable or disable toggles
        // and so change the list. Those calls pass false, so they don't spread further.
        for (auto& other : std::vector(*shown)) {
            if (other && other != this && other->group == group) other->SetValue(false, notify);
        }
    }
    if (notify) Reporter<Toggle>::Run(*this, onChange);
}

void Toggle::OnClick() {
    if (!IsActiveAndEnabled()) return;
    if (value && group != 0 && !canBeNone) return;
    SetValue(!value);
}

}  // namespace engine
