#include "platform/relay/Parlix.h"

#include "core/bytes/SignedRequest.h"
#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/testing/SceneTest.h"
#include "engine/testing/TcpServer.h"
#include "service/net/testing/WebSocketPeer.h"

namespace QZ::Parlix {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

using ParlixTest = SceneTest;

class Digger : public Component {
    DESCRIBE(Digger, Component)
public:
    static constexpr std::string_view kPeerMethods = "Dig";
    void Dig(const Manager::Call& call) { call.reply("", call.arguments[0]); }
    void Sell(const Manager::Call& call) { call.reply("", "not for peers"); }
};
DESCRIBE_MEMBERS(Digger, Dig, Sell)

TEST_F(ParlixTest, CallsAndIsCalled) {
    // The test reads it when the last answer has come.
    std::vector<std::string> heard;
    const TcpServer relay([&](TcpServer::Connection& connection) {
        Net::WebSocketPeer peer(connection);
        const std::string request = peer.Accept();
        const size_t start = request.find("access_token=") + 13;
        Hmac hmac = Hmac::Sha1("key");
        const auto client = SignedRequest::Parse(request.substr(start, request.find(' ', start) - start), hmac);
        peer.Take();
        peer.Send(R"([0, 1, "Unknown", []])");
        peer.Send(R"([0, 2, "RegisterName", ["Mira"]])");
        const auto answer = peer.Take();
        peer.Send(R"([0, 3, "Mine.Sell", []])");
        peer.Send(R"([0, 4, "Mine.Dig", ["gold"]])");
        const auto dug = peer.Take();
        heard = {client.value_or("not signed"), answer ? answer->payload : "", dug ? dug->payload : ""};
        peer.Send(R"([1, 1, null, "pong"])");
        connection.WaitForEnd();
    });
    Manager manager({.serverUrl = "ws://127.0.0.1:" + std::to_string(relay.GetPort()) + "/",
                     .serverKey = "key",
                     .game = "mines",
                     .Enabled = true});
    manager.Bind("Mine", SceneObject::Create("digger").Add<Digger>());
    std::string pong;
    manager.RPC("ping", {}, [&](const std::string& error, const Value& result) { pong = error + result.ToText(); });
    RunFramesUntil([&] { return !pong.empty(); });
    EXPECT_EQ(pong, "pong");
    EXPECT_THAT(heard, ElementsAre(HasSubstr(R"("type":"Android","game":"mines")"), R"([1,2,null,"This is a test"])",
                                   R"([1,4,null,"gold"])"));
}

TEST_F(ParlixTest, DoesNothingUnlessItIsSwitchedOn) {
    Manager manager({.serverUrl = "ws://127.0.0.1:1/"});
    std::string error;
    manager.RPC("ping", {}, [&](const std::string& text, const Value&) { error = text; });
    EXPECT_EQ(error, "the relay is switched off");
}

}  // namespace
}  // namespace QZ::Parlix
