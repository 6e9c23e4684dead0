/*
 * Recalculates the forging price whenever its list changes and passes it to the label, the forge
 * page and the colour widget.
 */
#include "features/equipment/refine/UICostDataLookup.h"

#include "engine/base/Describe.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Numbers.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/equipment/refine/UIForgeController.h"
#include "playerdata/widgets/states/UIColorSetDataLookup.h"

namespace game {

DESCRIBE_MEMBERS(UICostDataLookup, m_Text, originNum)

void UICostDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    constexpr int32_t kCostOfEntry = 15;
    List entries;
    // Without a list, the previous price and text remain.
    if (!DataLookupsCache::Instance().SearchDataByID(DefaultDataID(), entries)) return;
    // With the default originNum of 10, two entries cost 10 + 15 * 2 = 40, and an empty list costs
    // 10.
    costHcNum = originNum + kCostOfEntry * int32_t(entries.Size());

    auto* text = NamedOrBeside(m_Text);
    if (!text) return LogError("m_Text == null");
    text->SetText(costHcNum);
    if (const Ref page = UIForgeController::instance()) page->m_CurForgeCost = costHcNum;
    if (auto* colour = GetSceneObject().Get<UIColorSetDataLookup>()) colour->ExternalSetColorValue(costHcNum);
}

}  // namespace game
