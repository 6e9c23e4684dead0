/*
 * Runs ReadRows and both forms of GetList on a small scene table built from JSON, with one
 * complete row, one without lists and one without an id.
 */
#include "gamedata/templates/tables/Rows.h"

#include "gamedata/schema/Scene.h"
#include "practice/Tables.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(Rows, ReadListsAndLeaveOutWhatTheParserRefuses) {
    const std::string bytes = practice::MakeTables("Scene", R"({"orvik_main_campaigns": [
        {"id": "101", "next_campaigns": ["102", "103"], "campaign_pos": [100, -20]}, {"id": "102"}, {"name": "nowhere"}]})");
    // The tables point into bytes, which must therefore outlive them; GetList copies what it
    // reads.
    const auto* tables = VQ::DataCache::GetScene(bytes.data())->Array()->Get(0);
    // The row named "nowhere" has no id, so the parser gives nothing for it.
    const auto nodes = ReadRows(tables->OrvikMainCampaigns(), [](const VQ::DataCache::OrvikMainCampaigns& row) {
        return row.Id() ? std::optional(std::pair(GetList(row.NextCampaigns()), GetList(row.CampaignPos())))
                        : std::nullopt;
    });
    // Stops the test here on a wrong count, since the lines below index both nodes.
    ASSERT_EQ(nodes.size(), 2);
    EXPECT_THAT(nodes[0]->first, ElementsAre("102", "103"));
    EXPECT_THAT(nodes[0]->second, ElementsAre(100, -20));
    EXPECT_THAT(nodes[1]->first, IsEmpty());
    EXPECT_THAT(nodes[1]->second, IsEmpty());
}

}  // namespace
}  // namespace game
