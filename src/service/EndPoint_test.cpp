/*
 * Checks which addresses and calls an end point accepts, and that a simulated one answers through
 * its listener for just as long as that listener lives. No request goes over the network.
 */
#include "service/EndPoint.h"

#include "engine/testing/SceneTest.h"
#include "service/EndPointSimulator.h"

namespace QZ::Lumox {

namespace {

using testing::ElementsAre;
using EndPointTest = SceneTest;

TEST_F(EndPointTest, IsMadeForItsScheme) {
    EXPECT_THROW(EndPoint::Create("http://127.0.0.1")->RPC("join", {}, {}), std::logic_error);
    EXPECT_THROW(EndPoint::Create("ftp://127.0.0.1"), std::invalid_argument);
}

class Arena : public Tracked, public SimulatorListener {
public:
    // Sends the hero back, so each answer shows which question it belongs to.
    void HandleRequest(Response& response) override {
        response.result = response.request->data()["hero"];
        response.sucessful = true;
    }
    void HandleRPC(SimulatedRPCData& data) override { data.obj = data.args[0]; }
};

TEST_F(EndPointTest, CanBeSimulated) {
    EndPointSimulator endPoint("", {});
    std::vector<std::string> answers;
    const auto ask = [&](const std::string& hero) {
        auto request = endPoint.Post("/fight");
        request->AddData("hero", hero);
        endPoint.Service(request, [&](Response& response) { answers.push_back(response.str()); });
        endPoint.RPC("fight", {hero + " again"},
                     [&](const std::string&, const Value& result) { answers.push_back(result.ToText()); });
    };
    ask("a");
    {
        // The arena is gone at the end of this block, without being unregistered. The end point's
        // Ref is empty then, so "c" gets no answers, just as "a" got none before.
        Arena arena;
        endPoint.RegisterListener(&arena);
        ask("b");
    }
    ask("c");
    EXPECT_THAT(answers, ElementsAre("b", "b again"));
}

}  // namespace

}  // namespace QZ::Lumox
