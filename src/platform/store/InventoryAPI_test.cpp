/*
 * Checks that inventory requests wait for one another, that their ids and answers match, and that
 * optional fields are left out of what is sent. One request is set to succeed and the next to
 * fail, which also shows that a failure arrives through the same callback.
 */
#include "platform/store/InventoryAPI.h"

#include "platform/testing/PlatformTest.h"

namespace QZ::Lumox {
namespace {

using testing::ElementsAre;

TEST_F(PlatformTest, InventorySendsOneRequestAfterTheOther) {
    InventoryAPI api;
    std::vector<std::string> answers;
    const ServiceAPI::IdCallback note = [&](int id, const std::string& error, const Value& result) {
        // Id, error and result are joined into one string; in this test either the error or the
        // result is empty.
        answers.push_back(std::to_string(id) + error + result.ToText());
    };
    game.Answer("/inventory/add", [](const practice::ApiRequest&) { return "added"; });
    game.Fail("/inventory/purchase", "nsf");
    const int first = api.Add(Table{{"sword", 1}}, note);
    const int second = api.Purchase({}, 0, note);
    EXPECT_EQ(second, first + 1);
    RunFramesUntil([&] { return api.IsDone(first); });
    // Both were asked for at once, yet the second must still be open when the first is done.
    EXPECT_FALSE(api.IsDone(second));
    RunFramesUntil([&] { return api.IsDone(second); });
    EXPECT_THAT(answers, ElementsAre(std::to_string(first) + "added", std::to_string(second) + "nsf"));

    const auto requests = TakeRequests();
    ASSERT_EQ(requests.size(), 2);
    EXPECT_EQ(requests[0].data["items"], Value(Table{{"sword", 1.0}}));
    EXPECT_FALSE(requests[0].data.Contains("cost"));
    // A cost of 0 is sent, unlike a negative one. The fallback of -1 makes a missing cost fail
    // here.
    EXPECT_EQ(requests[1].data["cost"].ToNumber(-1), 0);
    EXPECT_FALSE(requests[1].data.Contains("items"));
}

}  // namespace
}  // namespace QZ::Lumox
