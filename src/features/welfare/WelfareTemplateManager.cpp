/*
 * Converts the server's tables for sign-in and daily rewards into lists for the welfare screens.
 * The static reader ties InitTemplateFromCache to the table loading, and each run rebuilds both
 * lists. Sign-in rewards are grouped by month, where the position in the list stands for the
 * number of sign-ins. Daily rows become list entries, except for the first top-up, which has its
 * own record, and the share reward.
 */
#include "features/welfare/WelfareTemplateManager.h"

#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "gamedata/schema/Event.h"
#include "gamedata/templates/tables/Rows.h"
#include "gamedata/templates/tables/TableReader.h"

namespace game {

using namespace QZ;

static const TableReader reader(Reader::WelfareTemplateManager, &WelfareTemplateManager::InitTemplateFromCache);

/// The rows of a table, or an empty list if the server hasn't sent the table.
template <class Row>
static std::vector<const Row*> RowsOf(const Rows<Row>* rows) {
    return rows ? std::vector<const Row*>(rows->begin(), rows->end()) : std::vector<const Row*>();
}

static ShowItemData MakeItem(const flatbuffers::String* type, const flatbuffers::String* id, int32_t count) {
    return {.type = GetString(type), .id = GetString(id), .count = double(count)};
}

static FirstChargeAward ReadFirstCharge(const VQ::DataCache::DailyReward& row) {
    std::vector<ShowItemData> items{MakeItem(row.ItemType(), row.ItemId(), row.ItemNum()),
                                    MakeItem(row.ItemType2(), row.ItemId2(), row.ItemNum2()),
                                    MakeItem(row.ItemType3(), row.ItemId3(), row.ItemNum3()),
                                    MakeItem(row.ItemType4(), row.ItemId4(), row.ItemNum4())};
    // A row has four item slots, and a slot without an id is unused. A row with two filled slots
    // gives a list of two items.
    std::erase_if(items, [](const ShowItemData& item) { return item.id.empty(); });
    return {GetString(row.Type()), GetString(row.Title()), GetString(row.Desc()), items};
}

WelfareTemplateManager& WelfareTemplateManager::Instance() {
    static Global<WelfareTemplateManager> instance;
    return *instance;
}

void WelfareTemplateManager::InitTemplateFromCache(const VQ::DataCache::ConditionEvent& tables) {
    // The tables may be read again, and without clearing, the new rows would be added behind the
    // old ones.
    SigninDic.clear();
    for (const auto* row : RowsOf(tables.SignInReward())) {
        std::vector<ShowItemData>& month = SigninDic[row->Month()];
        // A month's rows must come with sign counts 1, 2, 3 and so on. After two rows the next
        // must have 3; a 4 is logged, yet the row is still added as the third reward, so later
        // positions no longer match their counts.
        if (month.empty() && row->SignCount() != 1) Debug::LogError("InitTemplateFromCache: signCount != 1");
        else if (row->SignCount() != std::ssize(month) + 1)
            Debug::LogError("InitTemplateFromCache: signCount!= SigninDic[month].Count+1");
        month.push_back(MakeItem(row->ItemType(), row->ItemId(), row->ItemNum()));
    }
    EverydayAwardList.clear();
    for (const auto* row : RowsOf(tables.DailyReward())) {
        const std::string type = GetString(row->Type());
        if (type == "first_charge") FirstChargeAwardData = ReadFirstCharge(*row);
        if (type == "first_charge" || type == "share_reward") continue;
        EverydayAwardList.push_back({row->Id(), type, GetString(row->Title()), GetString(row->Desc()),
                                     MakeItem(row->ItemType(), row->ItemId(), row->ItemNum())});
    }
}

std::vector<ShowItemData> WelfareTemplateManager::GetTemplate(int32_t month) const {
    // A lookup with find leaves the map as it is for an unknown month, where operator[] would add
    // an empty one.
    const auto found = SigninDic.find(month);
    return found == SigninDic.end() ? std::vector<ShowItemData>() : found->second;
}

}  // namespace game
