/*
 * Sets the bar beside it to the first bound value divided by the second, and gives it a thumb
 * effect when created.
 */
#include "ui/common/progress/UIProgressbarDataLookup.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/ui/controls/ProgressBar.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

DESCRIBE_MEMBERS(UIProgressbarDataLookup, ThumbFx, ThumbFxInstance)

void UIProgressbarDataLookup::OnCreated() {
    auto* bar = GetSceneObject().Get<ProgressBar>();
    // An instance that is already set is kept, so no second copy is made.
    if (!bar || !ThumbFx || ThumbFxInstance) return;
    ThumbFxInstance = &UIStack::AddVFX(GetSceneObject(), *ThumbFx);
    bar->thumb = ThumbFxInstance;
}

void UIProgressbarDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    auto* bar = GetSceneObject().Get<ProgressBar>();
    if (!bar || dataIDList.size() < 2) return;
    // Either path may have changed, so both are read again. Going through text lets numbers and
    // numeric strings both count.
    const float current = ParseFloat(GetBoundData<std::string>(0)).value_or(0);
    const float maximum = ParseFloat(GetBoundData<std::string>(1)).value_or(0);
    bar->SetValue(current > 0 && maximum > 0 ? current / maximum : 0);
}

}  // namespace game
