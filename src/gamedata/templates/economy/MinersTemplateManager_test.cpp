/*
 * Checks the lookup of miners' parts and the arithmetic of roads and positions, with small tables
 * written in each test.
 */
#include "gamedata/templates/economy/MinersTemplateManager.h"

#include "engine/testing/SceneTest.h"
#include "gamedata/testing/DeliverTables.h"

namespace game {
namespace {

class Miners : public SceneTest {
protected:
    static MinersTemplateManager& Manager() { return MinersTemplateManager::Instance(); }
};

TEST_F(Miners, WearWhatTheirPartsSay) {
    // Hat and Pendant_2 share id 1, so the lookup must tell them apart by type. "Tail" is no
    // PartitionType and causes the one error.
    DeliverTables("Miners", R"({"miner_partition": [{"partition_Name": "Hat", "partition_Id": 1},
        {"partition_Name": "Tail", "partition_Id": 1},
        {"partition_Name": "Pendant_2", "partition_Id": 1, "partition_Asset": "Lamp"}]})");
    EXPECT_EQ(TakeErrors().size(), 1);
    EXPECT_EQ(Manager().GetMinerPartition(PartitionType::Pendant_2, 1)->PartitionAsset, "Lamp");
    EXPECT_EQ(Manager().GetMinerPartition(PartitionType::Pendant_2, 2), nullptr);
}

TEST_F(Miners, FindRoomFromALevelOn) {
    DeliverTables("Miners", R"({"mine_road_info": [{"level": 1, "road_info_0": 1}, {"level": 5, "road_info_0": 2},
        {"level": 10, "road_info_0": 3, "road_info_2": 2}, {"level": 10, "road_info_0": 4}]})");
    EXPECT_EQ(Manager().GetRoadOpenLevel(0), 1);
    // No row gives road 1 any room, so it never opens. Road 2 has room for 2 from level 10 on:
    // position 1 opens there and position 2 never does.
    EXPECT_EQ(Manager().GetRoadOpenLevel(1), 0);
    EXPECT_EQ(Manager().GetRoadOpenLevel(2), 10);
    EXPECT_EQ(Manager().GetPosOpenLevel(2, 1), 10);
    EXPECT_EQ(Manager().GetPosOpenLevel(2, 2), 0);

    // Of the two rows for level 10 the first counts here, while the total below adds both: 3 + 2 +
    // 4 = 9.
    EXPECT_EQ(Manager().GetRoadPosCountByLevel(0, 10), 3);
    EXPECT_EQ(Manager().GetRoadPosCountByLevel(0, 7), 0);
    EXPECT_EQ(Manager().GetVaildPosCount(10), 9);
    EXPECT_THROW(Manager().GetRoadOpenLevel(3), std::out_of_range);

    // The sum, 2147483648, is one more than an int32_t can hold, so it is clamped.
    DeliverTables("Miners", R"({"mine_road_info": [{"level": 1, "road_info_0": 2147483647, "road_info_1": 1}]})");
    EXPECT_EQ(Manager().GetVaildPosCount(1), INT32_MAX);
}

}  // namespace
}  // namespace game
