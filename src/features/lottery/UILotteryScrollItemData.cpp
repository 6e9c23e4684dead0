/*
 * Describes a lottery pool's fields by name and copies them into a table, in which the enum
 * becomes a plain number.
 */
#include "features/lottery/UILotteryScrollItemData.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(UILotteryScrollItemData, type, lottery_num, one_cost, ten_cost, free_times, is_gold)

Table UILotteryScrollItemData::ToTable() const {
    return {{"type", type},
            {"lottery_num", int32_t(lottery_num)},
            {"one_cost", one_cost},
            {"ten_cost", ten_cost},
            {"free_times", free_times},
            {"is_gold", is_gold}};
}

}  // namespace game
