/*
 * Checks how the manager hands the parts of a JSON reply to the data objects registered by path,
 * and which listeners it tells. Data notes its calls in the shared list calls, and the fixture's
 * listener notes the paths in told. A test first registers objects and listeners, then processes a
 * reply and takes both lists. Taking a list empties it, so the next expectation sees new entries
 * alone.
 */
#include "playerdata/typed/GameDataLumoxManager.h"

#include "core/json/JSON.h"
#include "engine/testing/SceneTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// The calls of the data objects, as "merge [1]".
std::vector<std::string> calls;

struct Data : INodeData {
    void OnUpdate(const Value& obj) override { Note("update", obj); }
    void OnMerge(const Value& obj) override { Note("merge", obj); }
    // Notes the last state, so that the entry shows which object was cleaned up: "clean [1]", or
    // "clean null" for one that never got data.
    void CleanUp() override { Note("clean", state); }

    void Note(const std::string& what, const Value& value) {
        state = value;
        calls.push_back(what + " " + QZ::JSON::Stringify(value).value());
        if (value == Value("bad")) throw std::runtime_error("no data for this feature");
    }
    Value state;
};

// Can't be copied, so it fits a single path but not the items of a list, which need copies.
struct Single : Data {
    Single() = default;
    Single(const Single&) = delete;
};

class GameDataTest : public SceneTest {
protected:
    GameDataTest() { calls.clear(); }

    void Process(std::string_view json, bool merge) { tree.ProcessIncomingData(QZ::JSON::Parse(json), merge); }
    void ListenTo(std::initializer_list<std::string> paths) {
        for (const std::string& path : paths) tree.RegisterListener(path, listener);
        // Registering can tell a listener at once, as TellsListeners shows. Those entries would
        // mix with the ones of the reply.
        told.clear();
    }
    static std::vector<std::string> TakeCalls() { return std::exchange(calls, {}); }
    std::vector<std::string> TakeTold() { return std::exchange(told, {}); }

    GameDataLumoxManager tree;
    std::vector<std::string> told;
    const UpdateDelegate listener = [this](const std::string& path, INodeData&) { told.push_back(path); };
};

TEST_F(GameDataTest, GivesEachObjectItsPartOfAReply) {
    const auto nation = tree.Register<Single>("nation");
    tree.Register<Data>("nation.list");
    tree.Register<Data>("nation.detail");
    ListenTo({"nation", "nation.list", "nation.detail"});

    // The parent is called before its child. nation.detail gets no call as the reply lacks it, and
    // nothing is registered for "other".
    Process(R"({"nation": {"list": [1]}, "other": 2})", true);
    EXPECT_THAT(TakeCalls(), ElementsAre(R"(merge {"list":[1]})", "merge [1]"));
    EXPECT_THAT(TakeTold(), ElementsAre("nation", "nation.list"));
    EXPECT_EQ(nation->state, QZ::JSON::Parse(R"({"list": [1]})"));

    // A null cleans up the whole branch, children before the parent, even nation.detail, which
    // never had data.
    Process(R"({"nation": null})", false);
    EXPECT_THAT(TakeCalls(), ElementsAre("clean [1]", "clean null", R"(clean {"list":[1]})"));
    EXPECT_THAT(TakeTold(), ElementsAre("nation.list", "nation.detail", "nation"));

    // As after a failed request.
    Process("", false);
    EXPECT_THAT(TakeCalls(), IsEmpty());
}

TEST_F(GameDataTest, GoesOnWhenAFeatureFails) {
    tree.Register<Data>("first");
    tree.Register<Data>("second");
    ListenTo({"first", "second"});
    // The first object throws, yet the second still gets its data and the listeners of both are
    // told.
    Process(R"({"first": "bad", "second": 2})", false);
    EXPECT_THAT(TakeCalls(), ElementsAre("update \"bad\"", "update 2"));
    EXPECT_THAT(TakeTold(), ElementsAre("first", "second"));
    EXPECT_EQ(TakeErrors().size(), 1);
}

TEST_F(GameDataTest, CopiesTheDataOfListsForEachItem) {
    tree.Register<Data>("arena.rivals[]");
    tree.Register<Data>("arena.rivals[].hero");
    ListenTo({"arena.rivals", "arena.rivals[0]", "arena.rivals[1]", "arena.rivals[1].hero"});

    Process(R"({"arena": {"rivals": [{"id": 7}, {"hero": 8}]}})", false);
    // The objects registered with [] act as templates. Item 0 has no hero, so just item 1 passes 8
    // to its copy. arena.rivals itself has no object, so its listener stays silent.
    EXPECT_THAT(TakeCalls(), ElementsAre(R"(update {"id":7})", R"(update {"hero":8})", "update 8"));
    EXPECT_THAT(TakeTold(), ElementsAre("arena.rivals[0]", "arena.rivals[1]", "arena.rivals[1].hero"));
    EXPECT_EQ(tree.Find<Data>("arena.rivals[1].hero")->state, Value(8.0));
    EXPECT_TRUE(tree.Find<Data>("arena.rivals[]")->state.IsNone());
    for (const char* path : {"arena.rivals[2]", "arena.rivals[x]", "arena.rivals", "arena.nobody[0]"})
        EXPECT_EQ(tree.Find<Data>(path), nullptr) << path;

    Process(R"({"arena": {"rivals": [1]}})", true);
    EXPECT_THAT(TakeTold(), ElementsAre("arena.rivals[0]"));
    TakeCalls();
    // The shorter list has dropped item 1, so the empty object finds only item 0 left to clean up,
    // after its hero, which never had data.
    Process(R"({"arena": {"rivals": {}}})", true);
    EXPECT_THAT(TakeCalls(), ElementsAre("clean null", "clean 1"));
    EXPECT_EQ(tree.FindNode("arena.rivals[0]"), nullptr);
}

TEST_F(GameDataTest, TellsListeners) {
    const auto data = tree.Register<Data>("mail");
    tree.RegisterListeners({{"mail", listener}, {"unknown", listener}});
    EXPECT_THAT(TakeTold(), ElementsAre("mail"));
    tree.SetDirty("mail");
    EXPECT_THAT(TakeTold(), ElementsAre("mail"));

    tree.Disconnect(true);
    EXPECT_THAT(calls, ElementsAre("clean null"));
    EXPECT_THAT(TakeTold(), IsEmpty());

    EXPECT_TRUE(tree.HasListener("mail"));
    tree.UnRegisterListeners({{"mail", listener}});
    EXPECT_FALSE(tree.HasListener("mail"));
    tree.SetDirty("unknown");
    EXPECT_THAT(TakeErrors(), ElementsAre("SetDirty: can't find data in path unknown"));
}

TEST_F(GameDataTest, RefusesPathsThatContradictEachOther) {
    tree.Register<Data>("nation.list");
    // nation.list already is a map node and can't become an array. The caller still gets an
    // object, but the tree doesn't hold it.
    EXPECT_NE(tree.Register<Data>("nation.list[]"), nullptr);
    EXPECT_THAT(TakeErrors(), ElementsAre("MapNode.AddChild: child type not match, path: nation.list current: MapNode "
                                          "input: ArrayNode"));
    EXPECT_EQ(tree.FindNode("nation.list[]"), nullptr);
    EXPECT_THROW(tree.Register<Single>("heroes[]"), std::logic_error);
    EXPECT_TRUE(tree.UnRegister("nation.list"));
    EXPECT_EQ(tree.Find<Data>("nation.list"), nullptr);
    EXPECT_FALSE(tree.UnRegister("heroes[]"));
}

}  // namespace
}  // namespace game
