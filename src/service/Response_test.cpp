/*
 * Checks how replies, requests, ids, nonces and the device's identifier are read or written as
 * text. The response tests use string tables and a translator of their own, so that each step of
 * the search for an error's text can be reached. The other tests compare with fixed results, and
 * the nonce test sets the clock for that.
 */
#include "service/Response.h"

#include "core/runtime/Time.h"
#include "engine/device/Settings.h"
#include "engine/testing/SceneTest.h"
#include "service/Hooks.h"
#include "service/Id.h"
#include "service/Nonce.h"
#include "service/login/Device.h"

namespace QZ::Lumox {

namespace {

// ID_TEST_EMPTY is found but has no text, which differs from an id that isn't found.
const StringTables tables([](const std::string& id, std::string& text) {
    if (id == "ID_TEST_FULL") text = "No room for {0} in {1}";
    if (id == "ID_TEST_PLAIN") text = "Plain";
    if (id == "ID_TEST_EMPTY") text = "";
    return id.starts_with("ID_TEST_");
});

using ResponseTest = SceneTest;

TEST_F(ResponseTest, SaysItsErrorInThePlayersWords) {
    // Unknown errors come back unchanged, which counts as not translated.
    Response::SetErrorTranslatorHandler(
        [](const std::string& error) { return error == "12" ? "No such dungeon" : error; });
    Response response(std::make_shared<Request>("http://host/path", true));
    response.result = Table{{"errArgs", List{"a sword", "the bag"}}};
    // First the error, then the text expected for it. The number 12.0 must reach the translator as
    // "12".
    const std::pair<Value, std::string> cases[] = {
        {{}, ""},
        {"ID_TEST_FULL", "No room for a sword in the bag"},
        {"Error: ID_TEST_PLAIN", "Plain"},
        {"^As it is", "As it is"},
        {"^", "ID_LUMOX_ERROR_UNKNOWN"},
        {"ID_TEST_EMPTY", "ID_LUMOX_ERROR_UNKNOWN"},
        {12.0, "No such dungeon"},
        {"unheard of", "ID_LUMOX_ERROR_UNKNOWN"},
    };
    for (const auto& [error, text] : cases) {
        response.error = error;
        EXPECT_EQ(response.localizedError(), text);
    }
    // Too few arguments from the server mustn't throw away the text.
    response.error = "ID_TEST_FULL";
    // One argument for two places makes the formatting fail, so the text stays with its places
    // unfilled.
    response.result = Table{{"errArgs", List{"a sword"}}};
    EXPECT_EQ(response.localizedError(), "No room for {0} in {1}");
}

TEST_F(ResponseTest, IsEmptyWithoutContent) {
    Response response(std::make_shared<Request>("http://host/path", true));
    // 0.0 and false are content, while an empty list, table or text isn't.
    const std::pair<Value, bool> cases[] = {{{}, true},   {List(), true}, {Table(), true},    {"", true},
                                            {0.0, false}, {false, false}, {List{1.0}, false}, {"a", false}};
    for (const auto& [result, empty] : cases) {
        response.result = result;
        EXPECT_EQ(response.empty(), empty) << result.ToText();
    }
}

using RequestTest = SceneTest;

TEST_F(RequestTest, PutsDataWhereTheServerLooksForIt) {
    Request post("http://host:81/path?a=1", true);
    post.AddData({{"b", 2}});
    // The query keeps only what the address had, since b goes into the body.
    EXPECT_EQ(post.url(), "http://host:81/path?a=1");
    EXPECT_EQ(post.data()["b"], Value(2));
    Request get("http://host/path", false);
    get.AddData("b", "x y");
    EXPECT_EQ(get.url(), "http://host/path?b=x%20y");
    // Without a body the field goes to the query, which refuses a missing value.
    EXPECT_THROW(get.AddData("c", nullptr), std::invalid_argument);
}

using IdTest = SceneTest;

TEST_F(IdTest, ReadsWhateverTheServerSends) {
    for (const Value& value : {Value(42), Value(42.0), Value("42"), Value(" 42 ")}) EXPECT_EQ(Id(value), Id(42));
    for (const Value& value : {Value(), Value("4.2"), Value(4.2), Value("me"), Value(true)})
        EXPECT_FALSE(Id(value).Valid());
    EXPECT_EQ(Id(Value("-1")), Id::Offline);
    // This is 2^53 + 1, which a double can't hold, so the text mustn't be read by way of one.
    EXPECT_EQ(Id(Value("9007199254740993")).ToString(), "9007199254740993");
    EXPECT_EQ(Id(Value(1234567890123456.0)).ToString(), "1234567890123456");
}

using NonceTest = SceneTest;

TEST_F(NonceTest, TellsTheRequestsOfARunApart) {
    Time::SetNow(0x65000000);
    const std::string first = Nonce::Generate();
    const std::string second = Nonce::Generate();
    // The digits are 8 for the time, 8 for the device, 4 for the run and 4 for the count, which
    // begins at 0.
    EXPECT_THAT(first, testing::MatchesRegex("65000000[0-9a-f]+0000"));
    // The first 20 digits stay the same while the clock does, so only the count tells the two
    // apart.
    EXPECT_EQ(second, first.substr(0, 20) + "0001");
}

using DeviceIdTest = SceneTest;

TEST_F(DeviceIdTest, StaysUntilItsSettingIsCleared) {
    const std::string own = Device::UniqueIdentifier();
    EXPECT_FALSE(own.empty());
    EXPECT_EQ(Device::UniqueIdentifier(), own);
    const std::string made = Device::NewUniqueIdentifier();
    // The form of a random UUID: the third group begins with the version 4, the fourth with 8, 9,
    // a or b.
    EXPECT_THAT(made, testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
    EXPECT_EQ(Device::UniqueIdentifier(), made);
    Device::SetUniqueIdentifier("given");
    EXPECT_EQ(GetSettings().GetText("udid"), "given");
}

}  // namespace

}  // namespace QZ::Lumox
