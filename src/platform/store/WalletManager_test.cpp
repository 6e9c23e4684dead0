/*
 * Runs the wallet manager against a practice game server and checks balances, credits, debits and
 * offers. The fixture hands the manager a listener that turns its calls into lines of text. Tests
 * script the server's answers, act, then read those lines, the requests and the errors. Taking a
 * list also empties it, so a check sees what came after the previous one.
 */
#include "platform/store/WalletManager.h"

#include "core/json/JSON.h"
#include "core/runtime/Time.h"
#include "platform/testing/PlatformTest.h"

namespace QZ::Lumox {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

class WalletTest : public PlatformTest {
protected:
    /// Notes what it is told.
    struct Listener : WalletListener {
        void OnBalanceUpdated(int balance) override { Note("balance", balance); }
        void OnCreditSuceeded(int id) override { Note("credit", id); }
        void OnDebitFailed(int id) override { Note("no debit", id); }
        void OnDebitSuceeded(int id) override { Note("debit", id); }
        void OnOffersFetched() override { heard.push_back("offers"); }
        void OnOffersFetchSuceeded() override {}
        void OnOfferPurchaseSuceeded(const IAP::Item&, const Value&) override {}
        void Note(const std::string& event, int number) { heard.push_back(event + " " + std::to_string(number)); }
        std::vector<std::string> heard;
    };

    // The manager is a single shared instance, so each test gives it a listener of its own. The
    // config entry must be written before Initialize gets the config.
    WalletTest() {
        hub.Config().GetConfig<WalletConfig>() = {.Listener = listener, .StorePlatform = "practice"};
        manager.Initialize(hub.Config());
    }

    // Runs frames until at least this many events were heard, then hands over the whole list,
    // which can be longer, and leaves an empty one.
    std::vector<std::string> Take(size_t count) {
        RunFramesUntil([&] { return listener->heard.size() >= count; });
        return std::exchange(listener->heard, {});
    }

    WalletManager& manager = WalletManager::Instance();
    std::shared_ptr<Listener> listener = std::make_shared<Listener>();
};

TEST_F(WalletTest, KnowsTheBalanceFromTheLoginOrAsks) {
    LogIn({{"wallet", Table{{"balance", 120}}}});
    EXPECT_THAT(TakePaths(), Not(Contains("/wallet/balance")));
    EXPECT_EQ(manager.Balance(), 120);
    // This login has no wallet entry, and the 120 from the session before must not live on. LogIn
    // returns once the hub is connected, so the new balance must be known by then.
    LogIn({});
    EXPECT_EQ(manager.Balance(), 100);
    hub.Disconnect(false);
    EXPECT_EQ(manager.Balance(), 0);
    // The failed request ends the session before it is connected, so the test waits for the error
    // line instead. The caret isn't part of that line.
    game.Fail("/wallet/balance", "^robbed");
    EXPECT_THAT(FailToLogIn({}), Contains("Lumox Fatal Error: robbed"));
}

TEST_F(WalletTest, ChangesTheBalance) {
    game.Answer("/wallet/credit", {{"balance", 105}});
    game.Fail("/wallet/debit", "nsf");
    const int credit = manager.Credit(5, "found");
    const int debit = manager.Debit(0, "");
    EXPECT_EQ(debit, credit + 1);
    // Both calls draw their ids from one sequence. The credit reports the new balance before its
    // id, while the failed debit reports no balance and leaves 105 standing.
    EXPECT_THAT(Take(3),
                ElementsAre("balance 105", "credit " + std::to_string(credit), "no debit " + std::to_string(debit)));
    EXPECT_EQ(manager.Balance(), 105);
    const auto requests = TakeRequests();
    EXPECT_EQ(requests[0].data["reason"], Value("found"));
    // A zero amount and an empty reason are left out of the request.
    EXPECT_EQ(requests[1].data.Size(), 1) << "the nonce alone";

    game.Fail("/wallet/credit", "^robbed");
    manager.Credit(5, "found");
    RunFramesUntil([&] { return hub.State() == HubState::Idle; });
    EXPECT_THAT(TakeErrors(), Contains("Lumox Fatal Error: robbed"));
}

TEST_F(WalletTest, AnswersNothingAfterTheSession) {
    manager.Credit(5, "found");
    manager.Fetch();
    hub.Disconnect(false);
    EXPECT_THAT(listener->heard, IsEmpty());
}

TEST_F(WalletTest, FetchesTheOffersSomeTimeAfterTheLogin) {
    LogIn({{"offer_delay", 5}, {"wallet", Table()}});
    TakeRequests();
    Take(1);
    // Three steps of 1 stay below the delay of 5 and ask for nothing; two more make 3 + 2 = 5.
    RunFrames(3, 1);
    EXPECT_THAT(TakePaths(), IsEmpty());
    RunFrames(2, 1);
    EXPECT_THAT(Take(1), ElementsAre("offers"));
    ASSERT_EQ(manager.Payouts().size(), 2);
    EXPECT_EQ(manager.Payouts()[1].localizedTitle, "A sack");
    EXPECT_TRUE(manager.Payouts()[1].valid);
    EXPECT_FALSE(manager.Sale());
    const int32_t fetched = manager.LastFetchTime();
    EXPECT_NEAR(fetched, Time::Now(), 2);

    game.Fail("/store/payouts", "^closed");
    game.Push("WalletManager", "payouts");
    EXPECT_THAT(Take(1), ElementsAre("offers"));
    EXPECT_THAT(TakeErrors(), ElementsAre("Failed to get payout: closed"));
    EXPECT_EQ(manager.Payouts().size(), 2);

    // The 7 is no table and yields no payout. The sale has neither a colour nor an end, which
    // leads to white and -1 below.
    game.Answer("/store/payouts", *JSON::Parse(R"({"data": {"payoutSets": [{
        "sale": {"title": "Spring", "banner": {"title": "Half"}}, "payouts": [7],
        "redeemers": [{"type": "res", "data": "gold", "quantity": 1}, {"type": "res"}]}]}})")
                                       .As<Table>());
    game.Push("WalletManager", "Offers");
    EXPECT_THAT(Take(1), ElementsAre("offers"));
    EXPECT_EQ(manager.Sale()->Banner.Title, "Half");
    EXPECT_EQ(manager.Sale()->Colour, Colour::white);
    EXPECT_EQ(manager.Sale()->SecondsRemaining(), -1);
    EXPECT_THAT(manager.Payouts(), IsEmpty());
    // The quantity isn't compared: 9 matches the redeemer with 1.
    EXPECT_TRUE(manager.PayoutsContainRedeemer({"res", "gold", 9}));
    EXPECT_FALSE(manager.PayoutsContainRedeemer({"res", "iron", 1}));
}

TEST_F(WalletTest, AsksForTheBalanceWhenThePlayerComesBackFromAnOffer) {
    game.Answer("/store/offerurl", [](const practice::ApiRequest&) { return "http://offer"; });
    std::string address;
    manager.GetOfferUrl("spring", [&](const std::string&, const std::string& page) { address = page; });
    RunFramesUntil([&] { return address == "http://offer"; });
    TakeRequests();
    // Both rounds ping the server, but just the first return after the offer's address was
    // requested asks for the balance.
    for (int i = 0; i < 2; ++i) {
        hub.OnPause(true);
        hub.OnPause(false);
        RunFramesUntil(practice::GameServer::IsIdle);
    }
    EXPECT_THAT(TakePaths(), ElementsAre("/util/ping", "/wallet/balance", "/util/ping"));
}

}  // namespace
}  // namespace QZ::Lumox
