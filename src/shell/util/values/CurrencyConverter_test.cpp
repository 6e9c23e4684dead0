/*
 * Runs conversions against a local HTTP server whose table holds good, zero and cut-off rates. The
 * helper turns the callback's two results into one text, so that each case is a single comparison.
 * The rates outlive a conversion, so the order of the cases matters.
 */
#include "shell/util/values/CurrencyConverter.h"

#include "core/BuildConfig.h"
#include "engine/testing/HttpServer.h"
#include "engine/testing/SceneTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

class CurrencyConverterTest : public engine::SceneTest {
protected:
    CurrencyConverterTest() { QZ::GetBuildConfig().Set("exchangeRates", server.GetAddress() + "/rates.csv"); }

    /// The dollars, or the error.
    static std::string Convert(double amount, const std::string& currency) {
        std::string answer;
        CurrencyConverter::ConvertToUSD(amount, currency, [&](const std::string& error, double dollars) {
            answer = error.empty() ? ToText(dollars) : error;
        });
        // The answer arrives in a later frame, after the download. The lambda above writes to a
        // local variable, so this must not return earlier.
        RunFramesUntil([&] { return !answer.empty(); });
        return answer;
    }

    // Declared before the server, whose handler reads it.
    std::atomic<int> status = 200;
    HttpServer server{[this](const HttpServer::Request&) {
        // The "\r" after the euro's rate checks that the field is trimmed.
        return HttpServer::Reply{.status = status,
                                 .body =
                                     "from,to,name,date,rate\n"
                                     "USD,EUR,Euro,2026-12-27,0.8\r\n"
                                     "USD,THB,Baht,2026-12-27,33\n"
                                     "USD,IDR,Rupiah,2026-12-27,0\n"
                                     "USD,JPY"};
    }};
};

TEST_F(CurrencyConverterTest, ConvertsByTheRatesOfTheDay) {
    // The failure has to come first: after a success the table is kept and the server isn't asked
    // again.
    status = 500;
    EXPECT_THAT(Convert(4, "EUR"), HasSubstr("500"));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("no exchange rates")));
    // Drops the failed request, so that the count at the end covers only the later ones.
    server.TakeRequests();

    status = 200;
    EXPECT_EQ(Convert(4, "EUR"), "5") << "a failed download is repeated";
    // 10000 / 33 is 303.03, rounded to 303 cents.
    EXPECT_EQ(Convert(100, "THB"), "3.03");
    EXPECT_EQ(Convert(1, "IDR"), "conversion could not be found") << "a rate of 0 is none";
    EXPECT_EQ(Convert(1, "JPY"), "conversion could not be found") << "its line is cut off";
    EXPECT_EQ(Convert(1, "KRW"), "conversion could not be found") << "it isn't in the table";
    EXPECT_EQ(Convert(1e300, "EUR"), "the amount is too large");
    EXPECT_EQ(Convert(1, "EURO"), "bad three digit currency code");
    EXPECT_THAT(server.TakeRequests(), SizeIs(1)) << "the rates are kept";
}

}  // namespace
}  // namespace game
