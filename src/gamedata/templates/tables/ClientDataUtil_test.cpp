/*
 * Follows the server's tables from a download or a login through ClientDataUtil to the managers
 * that read them, and looks at shop 1 as the sample of what has arrived. The fixture plays the
 * data cache: it hands each unpacked entity back for reading and notes the accepted names. Apart
 * from complete deliveries, the tests cover replaced tables and damaged ones, which must be
 * refused with one error each while the old templates stay.
 */
#include "gamedata/templates/tables/ClientDataUtil.h"

#include "content/data/DataCacheManager.h"
#include "engine/base/maths/Random.h"
#include "engine/testing/SceneTest.h"
#include "gamedata/templates/economy/ShopTemplateManager.h"
#include "gamedata/testing/DeliverTables.h"
#include "practice/GameServer.h"

namespace game {
namespace {

using practice::MakeTables;
using practice::PackTables;
using practice::ReadTables;
using testing::ElementsAre;

class GameTables : public SceneTest {
protected:
    static auto GetShop(int id) { return ShopTemplateManager::Instance().GetShop(id); }

    /// Downloads them as the data cache does.
    void Download(const std::string& container) {
        ClientDataUtil::OnFlatBuffersUpdated(
            container, [this](const std::string& name, const std::string& version, std::string_view bytes) {
                EXPECT_EQ(version.size(), 32);
                // Only accepted tables count as stored, so a refused entity leaves no trace in the
                // list.
                if (ClientDataUtil::OnFlatBuffersEntityUpdated(name, bytes)) stored.push_back(name);
            });
    }

    std::vector<std::string> stored;
};

TEST_F(GameTables, ComeTogetherInOneDownload) {
    std::vector<practice::DeliveredTables> delivery;
    for (const std::string& entity : ClientDataUtil::GetEntityNames()) delivery.push_back({entity, ReadTables(entity)});
    Download(PackTables(delivery));
    // Equal lists mean that no entity was refused and that the order of the container was kept.
    EXPECT_EQ(stored, ClientDataUtil::GetEntityNames());
    EXPECT_EQ(GetShop(1)->name, "Market");
}

TEST_F(GameTables, ComeWithALogin) {
    practice::GameServer game;
    auto& cache = QZ::Lumox::DataCacheManager::Instance();
    // This has to come before the login, because the cache delivers the tables at logins that
    // follow the registration.
    ClientDataUtil::RegisterEntities(cache);
    game.LogInAgain();
    EXPECT_EQ(GetShop(1)->name, "Market");
    EXPECT_EQ(cache.GetVersions().Size(), ClientDataUtil::GetEntityNames().size());
}

// A delivery replaces the whole table instead of merging rows, so shop 2 disappears with the
// second one. The template in held is a separate object that the new delivery doesn't touch.
TEST_F(GameTables, ReplaceTheOldOnesAndLeaveHeldTemplatesAlone) {
    DeliverTables("Shop", R"({"shop": [{"id": 1, "name": "Old"}, {"id": 2}]})");
    const auto held = GetShop(1);
    DeliverTables("Shop", R"({"shop": [{"id": 1, "name": "New"}]})");
    EXPECT_EQ(held->name, "Old");
    EXPECT_EQ(GetShop(1)->name, "New");
    EXPECT_EQ(GetShop(2), nullptr);

    // A valid buffer without a shop table is not damage: it empties the manager, where a damaged
    // one would leave shop 1 in place.
    DeliverTables("Shop", "{}");
    EXPECT_EQ(GetShop(1), nullptr);
}

TEST_F(GameTables, StayWhenADownloadIsDamaged) {
    const std::string shops = MakeTables("Shop", R"({"shop": [{"id": 1}]})");
    Download(PackTables({{"Shop", shops}}));
    Download(PackTables({{"Task", ReadTables("Task")},
                         {"Shop", shops.substr(0, 40)},
                         {"Shop", MakeTables("Shop", "")},
                         {"Vip", ReadTables("Vip")}}));
    // The first Shop is from the intact download. Both bad ones are missing, and Vip shows that a
    // refusal doesn't stop the entities behind it.
    EXPECT_THAT(stored, ElementsAre("Shop", "Task", "Vip"));
    EXPECT_THAT(TakeErrors(), ElementsAre("Shop: the tables are damaged or missing, so the old ones stay",
                                          "Shop: the tables are damaged or missing, so the old ones stay"));

    // Together these two downloads are expected to log a single error, and the shop from the first
    // download must survive both.
    Download(MakeTables("Config", R"({"name": "Shop"})"));
    Download(PackTables({{"Shop", shops}}).substr(0, 50));
    EXPECT_EQ(TakeErrors().size(), 1);
    EXPECT_NE(GetShop(1), nullptr);
}

TEST_F(GameTables, AreReadOrRefusedHoweverTheyAreDamaged) {
    Random random(1);
    int refused = 0;
    // Behind a vector's end, unlike a text's, there is nothing that may be read.
    const auto deliver = [&](const std::string& entity, const std::vector<char>& bytes) {
        if (!ClientDataUtil::OnFlatBuffersEntityUpdated(entity, {bytes.data(), bytes.size()})) ++refused;
    };
    for (const std::string& entity : ClientDataUtil::GetEntityNames()) {
        const std::string tables = ReadTables(entity);
        // Cuts the buffer to 0, 3, 6 and so on bytes, always short of the full length.
        for (size_t length = 0; length < tables.size(); length += 3) deliver(entity, {&tables[0], &tables[length]});
        for (int i = 0; i < 2000; ++i) {
            // Each round starts from an intact copy, so damage doesn't add up over the rounds.
            std::vector<char> damaged(tables.begin(), tables.end());
            // Flips may hit harmless bytes or undo each other, so a damaged copy can still be
            // accepted. That is why the refusals are counted instead of expected every time.
            for (int flips = random.Range(1, 4); flips > 0; --flips)
                damaged[random.Range(0, static_cast<int>(damaged.size()))] ^= 1 << random.Range(0, 8);
            deliver(entity, damaged);
        }
    }
    // Where the damage only changes what a row says, its reader may complain, too.
    EXPECT_EQ(
        std::ranges::count_if(TakeErrors(), [](const std::string& line) { return line.ends_with("old ones stay"); }),
        refused);
    // Without this, the comparison above would also hold if nothing were ever refused.
    EXPECT_GT(refused, 10'000);
}

}  // namespace
}  // namespace game
