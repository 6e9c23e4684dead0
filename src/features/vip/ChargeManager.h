#pragma once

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

/// An offer in a price list.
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

/// Top-ups that don't use the device's store. Currently not in the game's list of managers.
class ChargeManager : public QZ::Lumox::Manager {
    MANAGER(ChargeManager, QZ::Lumox::Manager)
public:
    void Charge(int32_t index, int32_t price);
    // These store a reply: as a full update, or merged into the player's data. An empty one changes nothing.
    static void FetchDataHandler(const Value& data);
    static void MergeDataHandler(const Value& data);

private:
    ChargeAPI API;
};

}  // namespace game
