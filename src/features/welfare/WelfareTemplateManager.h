#pragma once

#include "gamedata/ShowItemData.h"

#include <map>
#include <vector>

namespace VQ::DataCache {
struct ConditionEvent;
}

namespace game {

/// A row of the daily gift list.
struct EverydayAward {
    int32_t Id = 0;
    std::string Type;
    std::string Title;
    /// For some types, has a placeholder "{0}".
    std::string Desc;
    ShowItemData AwardItem;
};

struct FirstChargeAward {
    std::string Type;
    std::string Title;
    std::string Desc;
    std::vector<ShowItemData> AwardItemList;
};

/// The rewards of the sign-in, the daily gifts and the first top-up.
class WelfareTemplateManager {
public:
    static WelfareTemplateManager& Instance();

    std::vector<EverydayAward> EverydayAwardList;
    FirstChargeAward FirstChargeAwardData;

    void InitTemplateFromCache(const VQ::DataCache::ConditionEvent& tables);
    /// The rewards for a month's sign-ins, in order; empty if the table lacks this month.
    std::vector<ShowItemData> GetTemplate(int32_t month) const;

private:
    std::map<int32_t, std::vector<ShowItemData>> SigninDic;
};

}  // namespace game
