/*
 * Passes an item's experience, and what the chosen materials would add, to the bar. Any update
 * reads all values again, once the bar and all seven paths are set.
 */
#include "playerdata/widgets/progress/CombineExpBarDataLookup.h"

#include "engine/base/Describe.h"
#include "playerdata/widgets/progress/ExpBarComponent.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(CombineExpBarDataLookup, m_ExpBarComponent)

static constexpr size_t kPaths = 7;

void CombineExpBarDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    if (dataIDList.size() != kPaths || !m_ExpBarComponent) return;
    m_ExpBarComponent->SetExpBarData(GetLookupData<int32_t>(dataIDList[0] + ".combine.need_exp"),
                                     GetLookupData<int32_t>(dataIDList[0] + ".combine.exp"), CalcCombineExp());
}

int32_t CombineExpBarDataLookup::CalcCombineExp() const {
    int64_t experience = 0;
    // Starts at 1 because path 0 is the item. The sum has 64 bits, so it can't overflow before it
    // is limited.
    for (size_t slot = 1; slot < dataIDList.size(); ++slot)
        experience += GetLookupData<int32_t>("{" + dataIDList[slot] + "}.combine.offer_exp");
    return int32_t(std::clamp<int64_t>(experience, 0, INT32_MAX));
}

}  // namespace game
