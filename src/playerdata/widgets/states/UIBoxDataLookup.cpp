/*
 * Writes the size of the list at the default path, or 0 if there is no value.
 */
#include "playerdata/widgets/states/UIBoxDataLookup.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/ui/widgets/TextWidget.h"

namespace game {

DESCRIBE_MEMBERS(UIBoxDataLookup, m_BoxNum)

void UIBoxDataLookup::OnTriggerUpdate() {
    const Value boxes = GetDefaultLookupData<Value>();
    auto* list = boxes.As<List>();
    // A value that is not a list leaves the old text.
    if (m_BoxNum && (list || !boxes)) m_BoxNum->SetText(list ? list->Size() : 0);
}

}  // namespace game
