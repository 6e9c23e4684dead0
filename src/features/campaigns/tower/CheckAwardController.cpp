/*
 * Turns a JSON list of rewards into items for a scrolling table, fills the table when the menu
 * receives its parameter, and destroys the screen once it has left the stack.
 */
#include "features/campaigns/tower/CheckAwardController.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(AwardRowController, cellCtrls)
DESCRIBE_MEMBERS(AwardDynamicScroll)
DESCRIBE_MEMBERS(CheckAwardController, DynamicScroll)

std::vector<ShowItemData> CheckAwardController::ReadAwards(const Value& list) {
    std::vector<ShowItemData> awards;
    for (const Value& entry : Dot::Array("", list)) {
        awards.push_back({.type = Dot::String("type", entry, ""),
                          .id = Dot::String("data", entry, ""),
                          .count = double(Dot::Integer("quantity", entry, 1))});
    }
    return awards;
}

void CheckAwardController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    DynamicScroll->SetItemDatas(ReadAwards(param));
}

Task CheckAwardController::OnRemoveFromStack() {
    // The base class must finish its removal first, because DestroySelf ends the object it works
    // on.
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

}  // namespace game
