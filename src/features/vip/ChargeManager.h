#pragma once

#include "engine/frame/Task.h"
#include "service/Manager.h"
#include "service/PaidAPI.h"

#include <string>

namespace game {

class ChargeAPI : public QZ::Lumox::PaidAPI {
public:
    void Charge(int32_t index, int32_t price, const DataHandler& done) {
        PostOnce("/charge", {{"index", index}, {"price", price}}, done);
    }
};

/// A row of a price list.
struct ChargeGoods {
    std::string Price;
    int32_t Diamond = 0;
    int32_t GiveNum = 0;
    int32_t LimitNum = 0;
    int32_t GiveDay = 0;
    std::string Title;
    std::string Desc;
    bool IsRecommend = false;
};

/// Top-ups that go past the device's store. The game's list of managers doesn't have this one at present.
class ChargeManager : public QZ::Lumox::Manager {
    MANAGER(ChargeManager, QZ::Lumox::Manager)
public:
    void Charge(int32_t index, int32_t price);

private:
    ChargeAPI API;
};

}  // namespace game
