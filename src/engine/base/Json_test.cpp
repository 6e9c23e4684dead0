/*
 * Checks JSON mostly as a round trip: Rewrite parses a text and writes the tree again, so a case
 * compares two texts and covers both directions. Other tests look at one side alone, such as where
 * reading gives none and where it throws. JsonErrors collects log lines, because a refused tree
 * shows both in the log and as an empty result.
 */
#include "engine/base/Json.h"

#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/base/system/Thread.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

using testing::ElementsAre;

// None is written as null, so a text that can't be read gives "null" here, too. A tree that the
// writer refuses makes value() throw, which fails the test.
std::string Rewrite(std::string_view text) {
    return WriteJson(ParseJson(text)).value();
}

std::string Repeat(std::string_view text, int times) {
    std::string repeated;
    while (times-- > 0) repeated += text;
    return repeated;
}

TEST(Json, ReadsWhatItIsGiven) {
    // A repeated name keeps its first place but takes its last value. Numbers pass through a
    // double, so 1234567890123456789 loses its last digits. A byte that isn't valid UTF-8 becomes
    // U+FFFD.
    const std::pair<std::string_view, std::string_view> cases[] = {
        {R"(  {"a" : [1, 2.5, "x", true, false, null]}  )", R"({"a":[1,2.5,"x",true,false,null]})"},
        {R"({"a":1,"b":3,"a":2})", R"({"a":2,"b":3})"},
        {"[12,12.50,1e2,-0,0.00001,1234567890123456789]", "[12,12.5,100,0,1E-05,1.23456789012346E+18]"},
        {R"(["caf\u00e9","café","中","\ud83d\ude00"])", R"(["caf\u00E9","caf\u00E9","\u4E2D","\uD83D\uDE00"])"},
        {"[\"\xD6\", {\"\xD6\": 1, \"\xD6\xD6\": 2}]", R"(["\uFFFD",{"\uFFFD":1,"\uFFFD\uFFFD":2}])"},
        {R"(["a\/b","\"\\\b\f\n\r\t","\u007f"])", R"(["a/b","\"\\\b\f\n\r\t","\u007F"])"},

        // Lenient where servers are careless.
        {"[1,2]xyz", "[1,2]"},
        {"truex", "true"},
        {"[,1,,2 3,]", "[1,2,3]"},
        {R"({,"a":1 "b":2,,})", R"({"a":1,"b":2})"},
        {R"(["a\qb","a\éb","\u00zg"])", R"(["ab","ab","\u0000"])"},
        {R"(["\ude00","\ud83d","\ud83dA\ude00","\ud83d\u0041\ude00"])", R"(["","","A\uD83D\uDE00","A"])"},

        // What breaks off inside reads as none, and its holder goes on from there.
        {R"({"a":[1:],"b":2})", "null"},
        {R"([{"a" 1 2])", "[null,2]"},
        {R"([{"a"}])", "[null]"},
        {R"(["\u])", "[null]"},
        {R"({a":1})", "null"},
        {R"({1a":1})", R"({"a":1})"},
    };
    for (const auto& [text, written] : cases) EXPECT_EQ(Rewrite(text), written) << text;
}

TEST(Json, InvalidTextReadsAsNone) {
    // The valid text null belongs here because none is its value. Neither a form feed nor a
    // no-break space counts as white space before the 1.
    for (std::string_view text :
         {"",        " \t\r\n", "nul", "null",    "}",          ":",         ",1",  ".5",    "+5",        "\f1",
          "\u00A01", "[1,2",    "{",   R"({"a")", R"({"a" 1})", R"({"a":})", "\"a", "\"a\\", R"("\u12")", "[1 x]"}) {
        EXPECT_TRUE(ParseJson(text).IsNone()) << text;
    }
}

TEST(Json, ThrowsAtMalformedNumbers) {
    // [1-2] is one bad number, not two items that lack a comma. 1e999 is well formed but beyond
    // the range of a double.
    for (std::string_view text : {"-", "1.2.3", "[1-2]", R"({"a":1e})", "1e999"}) {
        EXPECT_THROW(ParseJson(text), JsonError) << text;
    }
}

TEST(Json, KeepsControlCharactersAndNumbersAsDoubles) {
    const Value value = ParseJson("[\"a\nb\\u0000\", 12]");
    const List& list = *value.As<List>();
    // Without the length, the string would end before the null character.
    EXPECT_EQ(*list[0].As<std::string>(), std::string("a\nb\0", 4));
    EXPECT_EQ(*list[1].As<double>(), 12);
}

TEST(Json, WritesWhatGameCodeBuilds) {
    // Unlike parsed numbers, integers keep their kind here, so 2^60 comes out with all its digits.
    const Table table{{"int", -7},
                      {"long", int64_t{1} << 60},
                      {"float", 0.1f},
                      {"infinite", -std::numeric_limits<double>::infinity()},
                      {"ready", Value::Of(JsonFragment{"{\"a\": 1}"})},
                      {"empty", List{Table(), List(), ""}}};
    EXPECT_EQ(WriteJson(table),
              R"({"int":-7,"long":1152921504606846976,"float":0.1,"infinite":-Infinity,"ready":{"a": 1},)"
              R"("empty":[{},[],""]})");
}

class JsonErrors : public testing::Test {
protected:
    JsonErrors() {
        ResetGlobals();
        LogListeners().Add([this](LogLevel, std::string_view line) { lines.emplace_back(line); });
    }
    // The listener writes to lines through this, so it must go before lines does.
    ~JsonErrors() override { ResetGlobals(); }

    std::vector<std::string> lines;
};

TEST_F(JsonErrors, RefusesValuesThatAreNoData) {
    EXPECT_EQ(WriteJson(List{1, Value::Of(std::pair(1, 2)), 3}), std::nullopt);
    EXPECT_THAT(lines, ElementsAre("Failed to serialize type: std::pair<int, int>"));
}

TEST_F(JsonErrors, LimitsHowDeepTreesMayBe) {
    // 127 pairs around a last one make 127 * 2 + 2 = 256 levels, exactly the limit; one more list
    // makes 257.
    const int pairs = kMaxJsonDepth / 2;
    const std::string deep = Repeat("[{\"a\":", pairs - 1) + "[{}]" + Repeat("}]", pairs - 1);
    Thread("small stack", [&] {
        EXPECT_EQ(Rewrite(deep), deep);
        EXPECT_THROW(ParseJson("[" + deep + "]"), JsonError);
        EXPECT_THROW(ParseJson(Repeat("{\"a\":", 1'000'000)), JsonError);

        Value tree;
        // Wraps the previous tree each time, so that 100,000 levels are destroyed when tree goes
        // out of scope.
        for (int i = 0; i < 100'000; ++i) tree = i % 2 == 0 ? Value(List{tree}) : Value(Table{{"a", tree}});
    });

    List circle;
    circle.Add(circle);
    EXPECT_EQ(WriteJson(circle), std::nullopt);
    EXPECT_EQ(lines.size(), 1);
    // Breaks the cycle of shared pointers, or the list would never be freed.
    circle.Clear();
}

}  // namespace
}  // namespace engine
