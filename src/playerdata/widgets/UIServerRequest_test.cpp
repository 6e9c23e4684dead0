/*
 * Sends requests of the widget to a practice server, then checks what has arrived there, what was
 * merged into the player's data, and whether input and spinner are back to normal. All tests but
 * the one for a lost reply share a fixture that starts the hub, answers "/shop/buy" with 5 gold
 * and counts input blocks. Checks before Finish see a request that still waits; those after it see
 * the handled reply. TakeRequests empties the server's record, so each check counts only new
 * requests.
 */
#include "playerdata/widgets/UIServerRequest.h"

#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/testing/TestUser.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/UIRoot.h"
#include "gamedata/Messages.h"
#include "playerdata/testing/DataTest.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "practice/GameServer.h"
#include "service/EndPoint.h"
#include "service/Hub.h"
#include "service/LumoxAPI.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

/// A screen whose template binds its method to a request.
class ShopPage : public Component {
    DESCRIBE(ShopPage, Component)
public:
    void OnBought(const QZ::Lumox::Response& response) { answers.push_back(response.sucessful); }
    std::vector<bool> answers;
};
// The method must be described here, or FindMethod and the template couldn't find it by name.
DESCRIBE_MEMBERS(ShopPage, OnBought)

class ServerRequestTest : public DataTest {
protected:
    ServerRequestTest() {
        auto config = server.GetConfig();
        config.Managers = {"PushManager"};
        config.GameComponents = {"DataLookupLumoxManager"};
        QZ::Lumox::Hub::Create(config);
        server.Answer("/shop/buy", {{"gold", 5}});
        // Each block adds one but an unblock resets the count to 0, so a final 0 shows that input
        // was released, not that the calls were balanced.
        GetWidgetHooks().blockInput = [this](InputBlockReason, float) { ++blocks; };
        GetWidgetHooks().unblockInput = [this](InputBlockReason) { blocks = 0; };
    }
    void Finish() {
        RunFramesUntil(practice::GameServer::IsIdle);
        RunFrames(2);
    }

    practice::Server server;
    int blocks = 0;
};

TEST_F(ServerRequestTest, SendsWhatItsTemplateSays) {
    Merge(R"({"selected": {"id": 7}, "serverError": "old"})");
    auto& page = SceneObject::Create("page").Add<ShopPage>();
    // Covers the four sources of a field: a path with a value, a constant text, a path without a
    // value, and neither. The last two must arrive as null, since a POST doesn't leave them out.
    const List parameters{Table{{"name", "id"}, {"dataIDParameter", "selected.id"}},
                          Table{{"name", "count"}, {"parameter", "2"}},
                          Table{{"name", "coupon"}, {"dataIDParameter", "selected.coupon"}}, Table{{"name", "note"}}};
    auto& request = Add<UIServerRequest>({}, {{"API", "shop/buy"}, {"parameters", parameters}});
    const Method* method = page.GetClass().FindMethod("OnBought");
    // Binds onResponse through the type's description, as a template does.
    request.GetClass().FindField("onResponse")->type->bind(&request.onResponse, &page, *method, {});

    request.SendRequest();
    // Input is blocked within SendRequest, before any frame has run.
    EXPECT_EQ(blocks, 1);
    Finish();
    EXPECT_EQ(blocks, 0);
    EXPECT_THAT(page.answers, ElementsAre(true));
    EXPECT_EQ(Read("gold"), "5");
    // The successful reply has removed the error that was merged at the beginning.
    EXPECT_EQ(Read("serverError"), "missing");
    const auto requests = server.TakeRequests();
    ASSERT_THAT(requests, SizeIs(1));
    // A value from a path keeps its type, while a constant stays a text, even "2".
    EXPECT_EQ(requests[0].data["id"], Value(7.0));
    EXPECT_EQ(requests[0].data["count"], Value("2"));
    for (const char* name : {"coupon", "note"}) {
        EXPECT_TRUE(requests[0].data.Contains(name)) << name;
        EXPECT_EQ(requests[0].data[name], Value()) << name;
    }

    server.Fail("/shop/buy", "ID_NO_GOLD");
    request.Method = MethodValue::GET;
    request.SendRequest();
    // The input comes back though the screen has closed.
    DestroyNow(&request.GetSceneObject());
    EXPECT_EQ(blocks, 1);
    Finish();
    EXPECT_EQ(blocks, 0);
    // Still the one answer from before: onResponse isn't called for a destroyed widget.
    EXPECT_THAT(page.answers, SizeIs(1));
    // The error reaches the player's data without the widget.
    EXPECT_EQ(Read("serverError"), "\"ID_NO_GOLD\"");
    EXPECT_EQ(server.TakeRequests()[0].method, "GET");
}

TEST_F(ServerRequestTest, AResultIsntLostWithTheScreenThatWantedToMergeIt) {
    auto& request = Add<UIServerRequest>({}, {{"API", "shop/buy"}, {"cacheData", false}});
    request.SendRequest();
    // Destroyed while the reply is under way, so no onResponse can merge it. As cacheData is off,
    // the gold arrives only if the reply's handler merges it.
    DestroyNow(&request.GetSceneObject());
    Finish();
    EXPECT_EQ(Read("gold"), "5");
}

TEST_F(ServerRequestTest, ASecondPressBuysNothingWhileTheFirstWaits) {
    const Table fields{{"API", "shop/buy"}, {"parameters", List{Table{{"name", "id"}}}}};
    auto& request = Add<UIServerRequest>({}, fields);
    int replies = 0;
    request.onResponse = [&](const QZ::Lumox::Response&) { ++replies; };
    // The second 7 equals a request that still waits and isn't sent; 8 has other fields and is.
    for (const int id : {7, 7, 8}) request.SendWith({id});
    Add<UIServerRequest>({}, fields).SendWith({7});
    Finish();
    // The first reply has ended the payment, so the same id can be sent again.
    request.SendWith({7});
    Finish();
    std::string ids;
    for (const auto& sent : server.TakeRequests()) ids += sent.data["id"].ToText();
    EXPECT_EQ(ids, "7877") << "the other widget waits for a reply of its own";
    // The first widget gets replies for 7, 8 and the later 7. The other widget has no handler that
    // counts.
    EXPECT_EQ(replies, 3);
    EXPECT_EQ(blocks, 0);
}

class LostReplyTest : public DataTest {
protected:
    practice::GameServer game{{"DataLookupLumoxManager"}};
};

TEST_F(LostReplyTest, EndsTheSessionWhateverTheScreenDoes) {
    game.Drop("/shop/buy");
    // onResponse stays unset, so no screen calls CheckResponse and the widget has to end the
    // session by itself.
    auto& request = SceneObject::Create("buy").Add<UIServerRequest>();
    request.API = "shop/buy";
    request.SendRequest();
    RunFramesUntil([] { return QZ::Lumox::Hub::Instance().State() == QZ::Lumox::HubState::Idle; });
    EXPECT_THAT(TakeErrors(), testing::Contains(testing::HasSubstr("Lumox Fatal Error")));
}

TEST_F(ServerRequestTest, SendsByItselfWhenItIsTold) {
    data.CacheData("selected", "a");
    const Table onText{{"API", "shop/buy"}, {"SendOnLookupDataUpdated", Table{{"NotEmpty", true}}}};
    const Table onNone{{"API", "shop/buy"}, {"SendOnLookupDataUpdated", Table{{"Empty", true}}}};
    // Both requests watch the same path, one for a new text and one for its removal, so each count
    // below shows which of them has reacted.
    Add<UIServerRequest>({"selected"}, onText);
    Add<UIServerRequest>({"selected"}, onNone);
    const auto countFor = [&](const Value& selected) {
        data.CacheData("selected", selected);
        Finish();
        return server.TakeRequests().size();
    };
    // Also proves that the text found at the start didn't send anything.
    EXPECT_EQ(countFor("a"), 0);
    EXPECT_EQ(countFor("b"), 1);
    EXPECT_EQ(countFor("b"), 0);
    // A table isn't a text, so this counts as a removal, and the request with Empty is sent.
    EXPECT_EQ(countFor(Table{{"no", "text"}}), 1);
    // The remembered text is empty already, so going from a table to null changes nothing.
    EXPECT_EQ(countFor(nullptr), 0);

    auto& request = Add<UIServerRequest>({}, {{"API", "shop/buy"}, {"SendOnStart", true}});
    // SendOnClick is still off, so the one request counted below comes from SendOnStart.
    request.OnClick();
    Finish();
    EXPECT_EQ(server.TakeRequests().size(), 1);
    request.SendOnClick = true;
    request.OnClick();
    // The click before this one is sent, as there is no button yet; the click after it isn't,
    // because the button can't be clicked.
    request.GetSceneObject().Add<Button>().SetClickable(false);
    request.OnClick();
    Finish();
    EXPECT_EQ(server.TakeRequests().size(), 1);
}

TEST_F(ServerRequestTest, CanBeSentAgainWhenItHasFailed) {
    std::vector<bool> busy;
    QZ::Lumox::LumoxAPI::BusyHandler().Add([&](bool isBusy) { busy.push_back(isBusy); });
    // Keeps the dialog's callback, so that the test can press the buttons itself.
    OnMessageClosed closeMessage;
    GetMessageScreen() = [&](int32_t, const Table&, const OnMessageClosed& onClosed) { closeMessage = onClosed; };
    const List parameters{Table{{"name", "shop"}}, Table{{"name", "index"}}};
    auto& request = Add<UIServerRequest>({}, {{"API", "shop/buy"}, {"parameters", parameters}});
    bool hasWorked = false;
    request.onResponse = [&](const QZ::Lumox::Response& response) { hasWorked = request.CheckResponse(response); };

    server.Fail("/shop/buy", "ID_TRY_LATER");
    request.SendWith({"arena", 3});
    // The spinner appears at once and goes away with the reply.
    EXPECT_THAT(busy, ElementsAre(true));
    Finish();
    EXPECT_THAT(busy, ElementsAre(true, false));
    EXPECT_FALSE(hasWorked);
    server.Answer("/shop/buy", {{"gold", 5}});
    // Button 1 sends nothing and button 0 sends again, which makes two requests with the first
    // attempt. The second carries "arena" and "3" from the stored parameters.
    closeMessage(1);
    closeMessage(0);
    Finish();
    EXPECT_TRUE(hasWorked);
    const auto requests = server.TakeRequests();
    ASSERT_THAT(requests, SizeIs(2));
    EXPECT_EQ(requests[1].data["shop"], Value("arena"));
    EXPECT_EQ(requests[1].data["index"], Value("3"));

    // An empty text isn't a missing one.
    request.SendWith({"", 3});
    Finish();
    EXPECT_EQ(server.TakeRequests().at(0).data["shop"], Value(""));

    // Three values for two parameters are refused with an error before anything is sent.
    request.SendWith({"arena", 3, 500});
    EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr("names 2 parameters, but there are 3 values")));
}

TEST_F(ServerRequestTest, IsSentByTheButtonItStandsOn) {
    AddAssetFolder(TESTDATA);
    data.CacheData("shop.selected", 7);
    auto& root = SceneObject::Create("root");
    root.Add<UIRoot>();
    // Nothing is bound in code here: the template connects the button's request to OnBought.
    const auto* page = Clone(*LoadAsset<SceneObject>("ShopPage"), &root).Get<ShopPage>();
    RunFrames(1);
    EXPECT_THAT(TestUser::Find("Buy").GetAllBelow<Button>(), SizeIs(1));
    TestUser().Click("Buy");
    Finish();
    EXPECT_EQ(server.TakeRequests().at(0).data["id"], Value(7.0));
    EXPECT_THAT(page->answers, ElementsAre(true));
}

}  // namespace
}  // namespace game
