/*
 * Tests how the game's data gets from the server to the device and on to the receivers that
 * registered for it. The first fixture logs in against a practice server and notes whose receivers
 * took data and which entities were requested; the tests spoil files or replies and check which
 * copy is used and which version is kept. The second fixture forks processes, to see what survives
 * a restart or a kill. The last test checks the file formats without any server.
 */
#include "content/data/DataCacheManager.h"

#include "core/json/Dot.h"
#include "engine/base/system/Files.h"
#include "engine/device/Folders.h"
#include "engine/testing/SceneTest.h"
#include "gamedata/schema/Config.h"
#include "gamedata/schema/Shop.h"
#include "gamedata/schema/Vip.h"
#include "practice/GameServer.h"
#include "practice/Tables.h"

#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace QZ::Lumox {
namespace {

// Checks the offsets in the buffer against its size before anything reads through them. An empty
// or cut buffer gives false.
template <class Root>
bool IsSound(std::string_view buffer) {
    flatbuffers::Verifier verifier(reinterpret_cast<const uint8_t*>(buffer.data()), buffer.size());
    return verifier.VerifyBuffer<Root>();
}

class DataCacheTest : public SceneTest {
protected:
    DataCacheTest() {
        // One reply packs several entities into a single container, so it is split here, and each
        // goes back to the manager with its own name and version.
        cache.OnBufferHandler.Add([this](std::string_view buffer) {
            for (const auto* entity : *VQ::DataCache::GetConfig(buffer.data())->Array()) {
                const auto* bytes = reinterpret_cast<const char*>(entity->Buffer()->data());
                cache.ProcessCache(entity->Name()->str(), entity->Version()->str(), {bytes, entity->Buffer()->size()});
            }
        });
        cache.RegisterJsonEntity("GuideCombat",
                                 [this](const std::string& name, const Value&) { taken.push_back(name); });
        Register<VQ::DataCache::Vip>("Vip");
        Register<VQ::DataCache::Shop>("Shop");
    }

    template <class Root>
    void Register(const std::string& entity) {
        // Returning false tells the manager that the data is unusable. The name is noted only
        // after the check, so cut tables followed by whole ones leave one "Shop" in `taken`, not
        // two.
        cache.RegisterFlatBuffersEntity(entity, [this](const std::string& name, std::string_view buffer) {
            if (!IsSound<Root>(buffer)) return false;
            taken.push_back(name);
            return true;
        });
    }

    /// Logs in again. Returns the entities whose handlers were called; `fetched` then has those that were downloaded.
    std::vector<std::string> LogIn() {
        taken.clear();
        game.LogInAgain();
        fetched.clear();
        // A name is added for each request that asked for it, so a second attempt shows: a request
        // for Vip and Shop and then one for Shop alone give Vip, Shop, Shop.
        for (const auto& request : game.TakeRequests()) {
            if (request.path != "/config/fetch") continue;
            for (const Value& name : Dot::Array("configs", request.data)) fetched.push_back(name.ToText());
        }
        return taken;
    }

    practice::GameServer game;
    DataCacheManager& cache = DataCacheManager::Instance();
    const std::filesystem::path folder = GetFolders().persistent / "Caches";
    std::vector<std::string> taken;
    std::vector<std::string> fetched;
};

TEST_F(DataCacheTest, FetchesOnlyWhatTheDeviceLacks) {
    EXPECT_THAT(LogIn(), ElementsAre("Vip", "Shop"));
    EXPECT_THAT(fetched, ElementsAre("Vip", "Shop"));
    const std::string version = cache.GetVersions()["Shop"].ToText();
    // The version is directly followed by the tables only because the server's version fills all
    // 32 bytes; a shorter one would be padded with zeros.
    EXPECT_EQ(ReadFile(folder / "Shop"), version + practice::ReadTables("Shop"));
    EXPECT_TRUE(cache.CompareVersions({{"Shop", version}}));
    EXPECT_FALSE(cache.CompareVersions({{"Shop", version}, {"Combat", version}}));

    EXPECT_THAT(LogIn(), ElementsAre("Vip", "Shop")) << "from the device";
    EXPECT_THAT(fetched, IsEmpty());

    // This version fills the field but isn't the server's, so the file is stale although its
    // tables are sound.
    WriteFile(folder / "Shop", std::string(32, '1') + practice::ReadTables("Shop"));
    EXPECT_THAT(LogIn(), ElementsAre("Vip", "Shop"));
    EXPECT_THAT(fetched, ElementsAre("Shop"));
}

TEST_F(DataCacheTest, FetchesDamagedFilesAnew) {
    LogIn();
    const std::string whole = ReadFile(folder / "Shop").value();
    // At 32 bytes the version is complete and the data empty, so comparing versions alone would
    // take the file for current. Only the receiver's refusal shows that it must be fetched.
    for (const size_t length : {whole.size() / 2, size_t(32)}) {
        WriteFile(folder / "Shop", whole.substr(0, length));
        EXPECT_THAT(LogIn(), ElementsAre("Vip", "Shop")) << length;
        EXPECT_THAT(fetched, ElementsAre("Shop"));
        EXPECT_EQ(ReadFile(folder / "Shop"), whole);
    }
}

TEST_F(DataCacheTest, AsksOnceMoreForWhatArrivesDamaged) {
    // How many replies still carry Shop cut to 20 bytes. With 1, the first reply has Vip whole and
    // Shop cut; the second request asks for Shop alone and gets it whole.
    int damaged = 1;
    game.Answer("/config/fetch", [&](const practice::ApiRequest& request) {
        std::vector<practice::DeliveredTables> delivery;
        for (const Value& name : Dot::Array("configs", request.data)) {
            const std::string tables = practice::ReadTables(name.ToText());
            delivery.push_back({name.ToText(), name == Value("Shop") && damaged > 0 ? tables.substr(0, 20) : tables});
        }
        --damaged;
        return Table{{"@bytes", practice::PackTables(delivery)}};
    });
    EXPECT_THAT(LogIn(), ElementsAre("Vip", "Shop"));
    EXPECT_THAT(fetched, ElementsAre("Vip", "Shop", "Shop"));

    const std::string old(32, '1');
    WriteFile(folder / "Shop", old + practice::ReadTables("Shop"));
    // Two replies have brought the counter down to -1, so it is set anew. Now both attempts fail,
    // and the stale file with its whole tables has to serve.
    damaged = 2;
    EXPECT_THAT(LogIn(), ElementsAre("Vip", "Shop")) << "the old ones";
    EXPECT_THAT(fetched, ElementsAre("Shop", "Shop"));
    EXPECT_EQ(cache.GetVersions()["Shop"], Value(old)) << "so that the next login fetches them";
}

TEST_F(DataCacheTest, UsesTheOldCopiesWhenTheReplyIsNoData) {
    LogIn();
    const std::string old(32, '1');
    WriteFile(folder / "Shop", old + practice::ReadTables("Shop"));
    // Without "@bytes" there is no container in the reply. It is asked for twice, like damaged
    // data, before the stale file is used.
    game.Answer("/config/fetch", Table{{"configs", 1}});
    EXPECT_THAT(LogIn(), ElementsAre("Vip", "Shop"));
    EXPECT_THAT(fetched, ElementsAre("Shop", "Shop"));
    EXPECT_THAT(TakeErrors(), testing::Each(testing::HasSubstr("the server has sent no data")));
    EXPECT_EQ(cache.GetVersions()["Shop"], Value(old)) << "so that the next login fetches them";
}

TEST_F(DataCacheTest, TakesTablesWithoutAVersion) {
    // The container is built by hand, so that the entity's version can be empty. Offsets are valid
    // only within the builder that made them, and Finish must come before the buffer is read.
    flatbuffers::FlatBufferBuilder builder;
    const std::string shop = practice::ReadTables("Shop");
    const std::vector<int8_t> bytes(shop.begin(), shop.end());
    const std::vector entities{VQ::DataCache::CreateConfigEntityDirect(builder, "Shop", "", &bytes)};
    builder.Finish(VQ::DataCache::CreateConfigDirect(builder, &entities));
    const std::string container(reinterpret_cast<const char*>(builder.GetBufferPointer()), builder.GetSize());
    game.Answer("/config/fetch", Table{{"@bytes", container}});
    // The second round starts with what the first has stored. An empty version is written as 32
    // zero bytes and reads back as "", and each round must end without an error and call the
    // receiver once.
    for (int login = 0; login < 2; ++login) {
        Answer<std::string> error;
        cache.LoadAll();
        cache.ProcessCaches(Table{{"Shop", Table{{"version", ""}}}}, error.Callback());
        RunFramesUntil([&] { return !error.KeepWaiting(); });
        EXPECT_EQ(error.Result(), "");
    }
    EXPECT_THAT(taken, ElementsAre("Shop", "Shop"));
}

TEST_F(DataCacheTest, FailsTheFirstLoginWhenTablesArriveDamagedOrNotAtAll) {
    // No entity at all, one without bytes, and one whose bytes aren't tables. There is no older
    // copy to fall back on, so each has to end in an error.
    const std::vector<practice::DeliveredTables> deliveries[] = {{}, {{"Shop", ""}}, {{"Shop", "damaged"}}};
    for (const auto& delivery : deliveries) {
        game.Answer("/config/fetch", Table{{"@bytes", practice::PackTables(delivery)}});
        Answer<std::string> error;
        cache.ProcessCaches(Table{{"Shop", Table{{"version", "1"}}}}, error.Callback());
        RunFramesUntil([&] { return !error.KeepWaiting(); });
        EXPECT_NE(error.Result(), "");
        EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr("Shop")));
    }
    // The last answer is still in force, so Shop arrives damaged here too; only its being optional
    // turns the failure into a success.
    cache.MakeOptional("Shop");
    Answer<std::string> error;
    cache.ProcessCaches(Table{{"Shop", Table{{"version", "1"}}}}, error.Callback());
    RunFramesUntil([&] { return !error.KeepWaiting(); });
    EXPECT_EQ(error.Result(), "") << "the game can do without";
}

TEST_F(DataCacheTest, FailsTheLoginWhenTheServerSendsSomethingElse) {
    const std::string half = practice::PackTables({{"Shop", practice::ReadTables("Shop")}}).substr(0, 100);
    const Table refusal{{"@error", "ID_FULL"}, {"retry", false}};
    for (const Table& answer : {Table{{"configs", 1}}, Table{{"@bytes", half}}, refusal}) {
        game.Answer("/config/fetch", answer);
        EXPECT_THROW(game.LogInAgain(), std::runtime_error);
        EXPECT_FALSE(std::filesystem::exists(folder));
    }
    EXPECT_THAT(TakeErrors(), testing::Contains("LoginManager: Login Failed!: ID_LUMOX_ERROR_UNKNOWN").Times(3));
}

TEST_F(DataCacheTest, TakesWhatComesWithTheLogin) {
    // The same content comes under three names, but only GuideCombat is taken from it: "../Shop"
    // isn't registered, and Shop is registered for tables, so it is downloaded.
    const Table sent{{"version", 7}, {"payload", List{1, 2}}};
    game.Answer("/auth/accountData", {{"user", Table{{"uid", 1}, {"wid", 1}}},
                                      {"configs", Table{{"GuideCombat", sent}, {"../Shop", sent}, {"Shop", sent}}}});
    EXPECT_THAT(LogIn(), ElementsAre("GuideCombat", "Shop"));
    EXPECT_THAT(fetched, ElementsAre("Shop")) << "tables don't come as JSON";
    EXPECT_EQ(cache.LoadJsonData("GuideCombat"), Value(List{1.0, 2.0}));
    EXPECT_EQ(cache.GetVersions()["GuideCombat"], Value("7"));

    game.Answer("/auth/accountData", {{"user", Table{{"uid", 1}, {"wid", 1}}}});
    EXPECT_THAT(LogIn(), IsEmpty()) << "there are no configs";
    game.Answer("/auth/accountData", {{"user", Table{{"uid", 1}, {"wid", 1}}}, {"configs", Table()}});
    // This is valid JSON, but no object with a payload, so it can't be read as a cache. The login
    // has to remove the file without calling the receiver.
    WriteFile(folder / "GuideCombat", "[]");
    EXPECT_THAT(LogIn(), ElementsAre("Shop"));
    EXPECT_FALSE(std::filesystem::exists(folder / "GuideCombat"));
}

TEST_F(DataCacheTest, FetchesAndKeepsDataOnRequest) {
    LogIn();
    taken.clear();
    std::optional<std::string> answer;
    cache.GetConfig({"Shop"}, [&](const std::string& error) { answer = error; });
    RunFramesUntil([&] { return answer.has_value(); });
    EXPECT_EQ(answer, "");
    EXPECT_THAT(taken, ElementsAre("Shop"));

    // Cache only stores. The data and its version can be read back at once, but no receiver hears
    // of it.
    cache.Cache("GuideCombat", JsonDataCache("7", "fight"));
    EXPECT_EQ(cache.LoadJsonData("GuideCombat"), Value("fight"));
    EXPECT_TRUE(cache.CompareVersions({{"GuideCombat", "7"}}));
    EXPECT_THAT(taken, ElementsAre("Shop")) << "the handlers weren't called";
}

TEST_F(DataCacheTest, StoresNothingThatNobodyHasRegistered) {
    // An unregistered name must not become a path, or this one would lead out of the folder.
    // GuideCombat is registered, but as JSON, and so isn't stored as tables either.
    cache.ProcessCache("../evil", "1", "data");
    cache.ProcessCache("GuideCombat", "1", "data");
    EXPECT_FALSE(std::filesystem::exists(folder / "../evil"));
    EXPECT_FALSE(std::filesystem::exists(folder / "GuideCombat"));
}

TEST_F(DataCacheTest, AFailingReceiverSparesTheOthers) {
    // Joins the fixture's own receiver for Vip and doesn't replace it, so Vip is still noted
    // although this one throws.
    cache.RegisterEntity<FlatBuffersDataCache>("Vip", [](const std::string&, const IVersionedDataCache&) -> bool {
        throw std::runtime_error("no such level");
    });
    EXPECT_THAT(LogIn(), ElementsAre("Vip", "Shop"));
    EXPECT_EQ(TakeErrors().size(), 1);
}

/// Runs the client in a process of its own.
class DataCacheStart : public testing::Test {
protected:
    class Client : public DataCacheTest {
    public:
        using DataCacheTest::fetched;
        using DataCacheTest::game;
        using DataCacheTest::LogIn;
        void TestBody() override {}
    };

    template <class Run>
    static pid_t Start(Run run) {
        // The parent returns with the child's id, while the child never returns from here: _exit
        // ends it without destructors or exit handlers, and before it could go on with the
        // parent's tests.
        const pid_t process = fork();
        if (process != 0) return process;
        Client client;
        run(client);
        _exit(0);
    }
    /// How many entities a start fetches.
    static int CountFetched() {
        int status = 0;
        // The processes share no variables, so the count travels as the exit code, which holds 0
        // to 255. 99 stands for a login that didn't hand out exactly two entities, and -1 for a
        // child that was ended by a signal.
        waitpid(Start([](Client& client) { _exit(client.LogIn().size() == 2 ? client.fetched.size() : 99); }), &status,
                0);
        return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
    }
};

TEST_F(DataCacheStart, FetchesNothingTheSecondTime) {
    EXPECT_EQ(CountFetched(), 2);
    EXPECT_EQ(CountFetched(), 0);
}

TEST_F(DataCacheStart, FindsWholeFilesAfterItWasKilled) {
    // So large that most of the time goes into writing it.
    const std::string shop = practice::MakeTables("Shop", R"({"_id": ")" + std::string(5'000'000, 'x') + R"("})");
    const std::filesystem::path folder = GetFolders().persistent / "Caches";
    for (int round = 0; round < 15; ++round) {
        const pid_t process = Start([&](Client& client) {
            client.game.Answer("/config/fetch", {{"@bytes", practice::PackTables({{"Shop", shop}})}});
            while (true) client.LogIn();
        });
        // The kill comes after 80 ms in the first round and after 178 ms in the last, to hit
        // different moments of the writing. SIGKILL can't be handled, so the client gets no chance
        // to tidy up.
        usleep(80'000 + 7'000 * round);
        kill(process, SIGKILL);
        waitpid(process, nullptr, 0);
        const auto file = ReadFile(folder / "Shop");
        EXPECT_TRUE(!file || std::string_view(*file).substr(32) == shop) << "in round " << round;
    }
    // This start may fetch what the killed ones left unfinished, so its count is ignored; the next
    // one has to find everything in place.
    CountFetched();
    EXPECT_EQ(CountFetched(), 0);
}

TEST(DataCaches, KeepVersionAndData) {
    const std::string zeros(29, '\0');
    EXPECT_EQ(FlatBuffersDataCache("abc", "data").Serialize(), "abc" + zeros + "data");
    // The field takes the first 32 bytes, so 40 bytes leave 8 of data, and a file of 32 or fewer
    // is all version.
    const std::tuple<std::string, std::string, std::string> files[] = {
        {"abc" + zeros + "data", "abc", "data"},
        {std::string(40, 'v'), std::string(32, 'v'), std::string(8, 'v')},
        {std::string(32, 'v'), std::string(32, 'v'), ""},
        {"0123456789", "0123456789", ""},
        {"", "", ""},
    };
    for (const auto& [file, version, data] : files) {
        const auto cache = FlatBuffersDataCache::Deserialize(file);
        EXPECT_EQ(cache->Version, version);
        EXPECT_EQ(static_cast<FlatBuffersDataCache&>(*cache).Buffer, data);
    }

    const auto json = JsonDataCache::Deserialize(JsonDataCache("5", Table{{"id", "x"}}).Serialize());
    EXPECT_EQ(json->Version, "5");
    EXPECT_EQ(static_cast<JsonDataCache&>(*json).Payload, Value(Table{{"id", "x"}}));
    for (const char* file : {"", "text", "[1]", R"({"version":"5","payload":null})", R"({"payload":1.2.3})"})
        EXPECT_FALSE(JsonDataCache::Deserialize(file)) << file;

    // Only the first line break ends the version, and "\r\n" counts as one. The break between a
    // and b belongs to the content.
    for (const char* lineBreak : {"\n", "\r\n", "\r"}) {
        const auto cache = DefaultDataCache::Deserialize("5" + std::string(lineBreak) + "a\nb");
        EXPECT_EQ(cache->Version + "|" + static_cast<DefaultDataCache&>(*cache).Content, "5|a\nb");
    }
    EXPECT_EQ(DefaultDataCache("5", "a\nb").Serialize(), "5\na\nb");
}

}  // namespace
}  // namespace QZ::Lumox
