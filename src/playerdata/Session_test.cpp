/*
 * Replays a recorded login and the pushes that followed it, and checks after each push that the
 * open widgets agree with the cached data. The first test compares labels and typed objects with
 * the cache, the second the slots of a bag with the keys of the inventory. The fixture creates the
 * hub with the managers that take the messages. The tests then load the login's data, create their
 * widgets and pass the pushes straight to PushManager, without a connection.
 */
#include "core/json/Dot.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/base/system/Files.h"
#include "platform/push/PushManager.h"
#include "playerdata/testing/DataTest.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "playerdata/widgets/labels/UILabelDataLookup.h"
#include "playerdata/widgets/lists/InventoryUIListDataLookup.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"
#include "practice/Server.h"
#include "service/Hub.h"

namespace game {
namespace {

using namespace QZ;

/// A screen of bound widgets; its template says to what.
class PlayerPage : public Component {
    DESCRIBE(PlayerPage, Component)
public:
    Ref<UILabelDataLookup> player;
    Ref<UILabelDataLookup> gold;
    Ref<UILabelDataLookup> vigor;
    Ref<UILabelDataLookup> selected;
    Ref<UILabelDataLookup> nation;
    std::vector<Ref<UILabelDataLookup>> items;
};
DESCRIBE_MEMBERS(PlayerPage, player, gold, vigor, selected, nation, items)

struct Nation : INodeData {
    // An update replaces the object and a merge adds to it. With a contribution of 5, data that
    // holds just a name leaves 0 after OnUpdate, because CleanUp runs first, but 5 after OnMerge,
    // where the current value is the fallback.
    void OnUpdate(const Value& obj) override { CleanUp(), OnMerge(obj); }
    void OnMerge(const Value& obj) override {
        name = Dot::String("name", obj, name);
        contribution = Dot::Integer("contribution", obj, contribution);
    }
    void CleanUp() override { *this = Nation(); }

    std::string name;
    int32_t contribution = 0;
};

struct Rival : INodeData {
    void OnUpdate(const Value& obj) override { uid = Dot::Integer("uid", obj, 0); }
    // With a single field, a merge is the same as an update: data without a uid sets it to 0 in
    // both cases.
    void OnMerge(const Value& obj) override { OnUpdate(obj); }
    void CleanUp() override { uid = 0; }

    int32_t uid = 0;
};

class SessionTest : public DataTest {
protected:
    SessionTest() {
        AddAssetFolder(TESTDATA "packaged");
        auto config = server.GetConfig();
        config.Managers = {"PushManager"};
        config.GameComponents = {"GameDataLumoxManager", "DataLookupLumoxManager", "ResourcesManager"};
        Lumox::Hub::Create(config);
    }

    static Value Recorded(const std::string& name) { return JSON::Parse(ReadFile(TESTDATA "session/" + name).value()); }

    // Being a member, the server exists before the constructor's body asks it for the config.
    practice::Server server;
};

TEST_F(SessionTest, ShowsWhatTheServerSaysWhileAScreenIsOpen) {
    auto& typed = GameDataLumoxManager::Instance();
    const auto nation = typed.Register<Nation>("nation.detail");
    typed.Register<Rival>("arena.challengeList[]");
    const Value login = Recorded("login.json");
    // The typed objects and the cache are separate stores, so both get the login's data here.
    // Later, each push has to reach both.
    typed.ProcessIncomingData(login, false);
    data.CacheData(*login.As<Table>());
    // The selection is itself a path, kept as text in the cache.
    data.CacheData("page.selected", "inventory.1003");

    auto& page = *Clone(*LoadAsset<SceneObject>("PlayerPage")).Get<PlayerPage>();
    // The first label gets "inventory.1001.num" and "inventory.1001", the next one 1002, and so
    // on. The ids are set before the first frame runs.
    for (size_t i = 0; i < page.items.size(); ++i) {
        const std::string item = "inventory." + ToText(1001 + i);
        page.items[i]->dataIDList = {item + ".num", item};
    }
    RunFrames(1);
    EXPECT_EQ(page.player->LabelText(), "Mira, level 34");
    EXPECT_EQ(page.gold->LabelText(), "182.34K");
    EXPECT_EQ(page.vigor->LabelText(), "[ffffff]84[-]/120");

    const auto labels = page.GetSceneObject().GetAllBelow<UILabelDataLookup>();
    ASSERT_EQ(labels.size(), 45);
    const Value pushes = Recorded("pushes.json");
    ASSERT_EQ(pushes.As<List>()->Size(), 200);
    for (const Value& push : *pushes.As<List>()) {
        Lumox::PushManager::Instance().HandleMessage(push);
        // A screen that is opened again must show the same.
        for (UILabelDataLookup* label : labels) {
            // The text is read before SeedLabel builds it anew from the cache. If the two differ,
            // the label missed a change in this push. No frame runs in this loop, so labels must
            // follow within HandleMessage.
            const std::string shown = label->LabelText();
            label->SeedLabel();
            ASSERT_EQ(shown, label->LabelText()) << label->GetLogName() << " after " << JSON::Stringify(push).value();
        }
        ASSERT_EQ(nation->name, DataLookup::GetLookupData<std::string>("nation.detail.name"));
        ASSERT_EQ(nation->contribution, DataLookup::GetLookupData<int32_t>("nation.detail.contribution"));
        // The rival is looked up again after each push, while the nation is the object that
        // Register gave at the start.
        auto* rival = typed.Find<Rival>("arena.challengeList[0]");
        ASSERT_EQ(rival->uid, DataLookup::GetLookupData<int32_t>("arena.challengeList[0].uid"));
    }
    // The recording has messages for managers that don't exist here.
    EXPECT_THAT(TakeErrors(), testing::Each(testing::StartsWith("Failed to find manager")));
    EXPECT_EQ(page.gold->LabelText(), "277.721K");
    // The number is green now because 135 exceeds the maximum of 120; the 84 above was white.
    EXPECT_EQ(page.vigor->LabelText(), "[00ff00]135[-]/120");
    EXPECT_EQ(page.selected->LabelText(), "1051 x 33");
    EXPECT_EQ(page.nation->LabelText(), "") << "left at last";

    // The end of the session empties the cache and also resets the typed object that the test
    // still holds.
    Lumox::Hub::Instance().Disconnect(true);
    EXPECT_EQ(Read(""), "{}");
    EXPECT_EQ(nation->name, "");
}

TEST_F(SessionTest, AnOpenBagAlwaysHoldsWhatThePlayerHas) {
    data.CacheData(*Recorded("login.json").As<Table>());
    auto& bag = *Clone(*LoadAsset<SceneObject>("InventoryUIListDataLookup")).Get<InventoryUIListDataLookup>();
    bag.PageSettings[0].DataID = "inventory";
    // The check below wants a slot for each key in the inventory, so the page gets twenty rows.
    bag.PageSettings[0].Size.y = 20;
    RunFrames(2);

    const Value pushes = Recorded("pushes.json");
    for (const Value& push : *pushes.As<List>()) {
        Lumox::PushManager::Instance().HandleMessage(push);
        std::vector<std::string> shown;
        for (const auto& slot : bag.Slots()) {
            if (!slot->ShowEmpty()) shown.push_back(bag.GetItemKeyFromDataID(slot->FinalDataID()));
        }
        std::vector<std::string> owned;
        for (const auto& [key, item] : DataLookup::GetLookupData<Table>("inventory")) owned.push_back(key);
        // The order of the slots doesn't matter, but the match is one to one: an item that is
        // missing, left over or shown twice fails.
        ASSERT_THAT(shown, testing::UnorderedElementsAreArray(owned)) << JSON::Stringify(push).value();
    }
    // The recording has messages for managers, and items, that don't exist here.
    EXPECT_THAT(TakeErrors(), testing::Each(testing::AnyOf(testing::StartsWith("Failed to find manager"),
                                                           testing::StartsWith("GetItem: item not found"))));
}

}  // namespace
}  // namespace game
