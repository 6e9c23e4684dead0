/*
 * Chooses one of the Attributes by the number at the data path and writes it on the text widget of
 * the same object, localized if it is a known id. Whatever gives no usable index leaves the
 * label's text as it was.
 */
#include "ui/common/labels/SwitchDataLookup.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/ui/widgets/TextWidget.h"
#include "ui/common/labels/UILabelLocalization.h"

namespace game {

DESCRIBE_MEMBERS(SwitchDataLookup, Attributes)

std::string SwitchDataLookup::LabelText() const {
    const auto* label = GetSceneObject().Get<TextWidget>();
    return label ? label->GetText() : "";
}

void SwitchDataLookup::SetLabelText(const std::string& text) {
    if (auto* label = GetSceneObject().Get<TextWidget>()) label->SetText(text);
}

void SwitchDataLookup::OnLookupUpdate(const std::string& dataID, const Value& value) {
    const auto text = GetDefaultLookupData<std::string>();
    // A missing or empty value is passed over silently; only a text that is no number is logged.
    if (dataID.empty() || !value || text.empty()) return;
    const auto index = ParseInt32(text);
    if (!index)
        return QZ::Debug::LogError("SwitchDataLookup: {0} keeps its text, since {1} is no index", GetName(), text);
    // The index counts from 0: with three texts, 0 to 2 write one, while -1 and 3 do nothing and
    // log nothing.
    if (*index >= 0 && *index < std::ssize(Attributes)) SetLabelText(LocalizeIfKnown(Attributes[*index]));
}

}  // namespace game
