#pragma once

#include "core/Names.h"
#include "engine/base/Class.h"
#include "engine/base/Enum.h"
#include "engine/base/Value.h"

#include <string>

namespace game {

/// The draw buttons of a pool.
ENUM(eLotteryNum, One = 0, Ten, Both)

/// A pool of the lottery.
struct UILotteryScrollItemData {
    DESCRIBE_RECORD(UILotteryScrollItemData)
    std::string type;
    eLotteryNum lottery_num = eLotteryNum::One;
    int32_t one_cost = 0;
    int32_t ten_cost = 0;
    int32_t free_times = 0;
    /// True if draws cost gold, false if they cost diamonds.
    bool is_gold = false;

    /// The fields, indexed by their names. lottery_num is stored as a number.
    Table ToTable() const;
};

/// The component that shows a pool on a card of the lottery's carousel.
class ILotteryPanel {
public:
    virtual ~ILotteryPanel() = default;
    virtual void Init(const Table& drawParameters) = 0;
};

}  // namespace game
