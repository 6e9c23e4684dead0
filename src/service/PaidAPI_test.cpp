/*
 * Buys from a local HTTP server to check that an equal request is refused while the first one
 * waits. A payment must end with the reply, with dropped requests and after its sender is gone.
 */
#include "service/PaidAPI.h"

#include "engine/testing/HttpServer.h"
#include "engine/testing/SceneTest.h"

namespace QZ::Lumox {

namespace {

class ShopAPI : public PaidAPI {
public:
    using PaidAPI::PaidAPI;
    using PaidAPI::PostOnce;
    bool Buy(int32_t item, const DataHandler& done) { return PostOnce("/shop/buy", {{"item", item}}, done); }
};

class PaidAPITest : public SceneTest {
protected:
    HttpServer server{[](const HttpServer::Request&) {
        return HttpServer::Reply{.body = R"({"result": {}})", .headers = {"Content-Type: application/json"}};
    }};
    std::unique_ptr<EndPoint> endPoint = EndPoint::Create(server.GetAddress());
};

TEST_F(PaidAPITest, IgnoresASecondPressUntilTheReplyIsThere) {
    ShopAPI shop(*endPoint);
    int bought = 0;
    const auto count = [&](const Value&) { ++bought; };
    EXPECT_TRUE(shop.Buy(1, count));
    EXPECT_FALSE(shop.Buy(1, count));
    EXPECT_TRUE(shop.Buy(2, count));
    // The reply's callback may send the same request again.
    shop.Buy(3, [&](const Value&) { shop.Buy(3, count); });
    RunFramesUntil([&] { return bought == 3; });
    shop.Buy(1, count);
    RunFramesUntil([&] { return bought == 4; });
    // The five are items 1, 2, 3, 3 again from the callback, and 1 again. The refused press never
    // got here.
    EXPECT_EQ(server.TakeRequests().size(), 5);
}

TEST_F(PaidAPITest, ForgetsWhatWasGivenUp) {
    // A successful probe leaves no mark, since the temporary payment ends with the expression.
    const auto isFree = [] { return Payment::Begin("/shop/buy", {{"item", 1}}) != nullptr; };
    auto shop = std::make_unique<ShopAPI>(*endPoint);
    shop->Buy(1, {});
    EXPECT_FALSE(isFree());
    endPoint->DropRequests();
    EXPECT_TRUE(isFree());

    // The screen that has asked is gone before the reply.
    shop->Buy(1, {});
    // The callbacks hold the payment, not the shop, so it still waits.
    shop.reset();
    EXPECT_FALSE(isFree());
    RunFramesUntil(isFree);
}

}  // namespace

}  // namespace QZ::Lumox
