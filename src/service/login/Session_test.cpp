/*
 * Runs a practice game server and the real hub against each other, once over plain HTTP and once
 * over TLS, and disturbs the connection between them. Each test sends numbered requests with Dig,
 * causes trouble before, between or after them, and runs frames in AwaitAnswers until each request
 * has an answer. TearDown then compares what the server did with what the callers were told.
 */
#include "core/json/Dot.h"
#include "engine/testing/SceneTest.h"
#include "engine/testing/TestCertificate.h"
#include "practice/GameServer.h"
#include "service/EndPoint.h"
#include "service/Hub.h"
#include "service/net/TcpClientFactory.h"
#include "service/testing/NetworkErrors.h"

using namespace std::literals;
using testing::ElementsAre;

namespace QZ::Lumox {

namespace {

/// A player's session over HTTP and over TLS. Whatever happens on the way, the server does each request once, and each
/// caller is answered once.
class SessionTest : public SceneTest, public testing::WithParamInterface<bool> {
protected:
    // The reply returns the request's place as its gold, so an answer that reaches the wrong
    // caller is noticed.
    SessionTest() { game.Answer("/mine/dig", {{"gold", "${request.place}"}}); }

    void TearDown() override {
        EXPECT_THAT(TakeErrors(), testing::Each(IsNetworkError()));
        EXPECT_EQ(hub.State(), HubState::Connected);
        std::vector<double> done;
        for (const auto& request : game.TakeRequests()) {
            if (request.path == "/mine/dig") done.push_back(request.data["place"].ToNumber());
        }
        // The loop below reads both lists by the same index, so their sizes must agree first. A
        // request done twice already fails here.
        ASSERT_EQ(done.size(), answers.size());
        for (size_t place = 0; place < answers.size(); ++place) {
            EXPECT_EQ(done[place], place);
            EXPECT_THAT(answers[place], ElementsAre(place));
        }
        SceneTest::TearDown();
    }

    /// Sends requests as screens do, without waiting for the answers.
    void Dig(int times) {
        for (int i = 0; i < times; ++i) {
            auto request = hub.ApiEndPoint().Post("/mine/dig");
            const size_t place = answers.size();
            // An empty list means no answer yet. A second answer would make the list two long and
            // fail the ElementsAre check.
            answers.emplace_back();
            request->AddData("place", place);
            request->numRetries = 3;
            // Captures the place and not a reference to the list, because later requests may move
            // the elements of answers. A reply without gold gives -1, which is no request's place.
            hub.ApiEndPoint().Service(request, [this, place](Response& response) {
                answers[place].push_back(Dot::Double("gold", response.result, -1));
            });
        }
    }

    /// The client's time may run faster than the server's.
    void AwaitAnswers(float secondsPerFrame = 0.1f) {
        RunFramesUntil([&] {
            // Each check of the condition also runs one frame of the chosen length.
            RunFrame(secondsPerFrame);
            return std::ranges::none_of(answers, &std::vector<double>::empty);
        });
    }

    static TlsContext MakeTlsContext() {
        const TestCertificate certificate({.name = "game"});
        Net::TcpClientFactory::AddCertificate(certificate.GetDer());
        return certificate.MakeTlsContext();
    }

    // Declared before hub, so the certificate is added and the server made before the hub is
    // fetched below.
    practice::GameServer game{{}, {.tls = GetParam() ? MakeTlsContext() : nullptr}};
    Hub& hub = Hub::Instance();
    /// What each request was told.
    std::vector<std::vector<double>> answers;
};

INSTANTIATE_TEST_SUITE_P(, SessionTest, testing::Bool(),
                         [](const auto& test) { return test.param ? "OverTls" : "OverHttp"; });

TEST_P(SessionTest, OutlastsLostConnections) {
    game.Drop("/mine/dig");
    game.CutOff("/mine/dig");
    game.SendStatus("/mine/dig", 502);
    Dig(5);
    AwaitAnswers();
}

// Places 0 to 4 are sent before the stop and 5 to 9 while the server is down.
TEST_P(SessionTest, OutlastsARestartOfTheServer) {
    Dig(5);
    RunFrame(0.01f);
    game.Stop();
    Dig(5);
    RunFrames(10, 0.01f);
    game.Start();
    AwaitAnswers();
}

TEST_P(SessionTest, OutlastsASlowNetwork) {
    game.Delay("", 2s);
    Dig(2);
    // At 0.1 s a frame the client's clock could run far past the server's delay of 2 s; tiny
    // frames keep it from racing ahead.
    AwaitAnswers(0.001f);
}

TEST_P(SessionTest, OutlastsAPause) {
    Dig(5);
    hub.OnPause(true);
    game.Stop();
    RunFrames(10, 0.01f);
    game.Start();
    hub.OnPause(false);
    Dig(5);
    AwaitAnswers();
}

}  // namespace

}  // namespace QZ::Lumox
