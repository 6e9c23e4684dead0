/*
 * Compares masked JSON and addresses with the exact text expected, including what must stay
 * untouched.
 */
#include "service/Secrets.h"

#include <gtest/gtest.h>

namespace QZ::Lumox {

TEST(Secrets, AreMaskedInJsonWhateverTheyHold) {
    // First the input, then the result. The escaped quote in the first case and the brace within
    // "7}" mustn't end a value early. "token" as a value stays, since only a name makes the value
    // after it secret. A secret number becomes a quoted text.
    const std::pair<std::string, std::string> cases[] = {
        {R"({"stoken": "a\"b", "gold": 5})", R"({"stoken":"***", "gold": 5})"},
        {R"({"credentials":{"device":{"udid":"7}"},"list":[1,2]},"lang":"en"})",
         R"({"credentials":"***","lang":"en"})"},
        {R"([{"Password" : 123},{"name":"token"}])", R"([{"Password" :"***"},{"name":"token"}])"},
        {R"({"code":4,"errCode":5})", R"({"code":"***","errCode":5})"},
        {R"({"push":"ws://host/push?stoken=ab&id=7","gold":5})",
         R"({"push":"ws://host/push?stoken=***&id=7","gold":5})"},
        // Cut off or broken replies are logged, too.
        {R"({"stoken":"ab)", R"({"stoken":"***")"},
        {R"({"push":"ws://host/push?stoken=ab)", R"({"push":"ws://host/push?stoken=***)"},
        {R"({"stoken")", R"({"stoken")"},
        {R"("\)", R"("\)"},
        {"<html>", "<html>"},
    };
    for (const auto& [json, masked] : cases) EXPECT_EQ(MaskJson(json), masked);
}

TEST(Secrets, AreMaskedInAddresses) {
    EXPECT_EQ(MaskUrl("http://host/path?nostats=1&stoken=abc&ts=5&sig=x%3D"),
              "http://host/path?nostats=1&stoken=***&ts=5&sig=***");
    EXPECT_EQ(MaskUrl("http://host/path"), "http://host/path");
    // The field behind the "?" has an empty name, which isn't secret, so nothing is added.
    EXPECT_EQ(MaskUrl("http://host/path?"), "http://host/path?");
}

}  // namespace QZ::Lumox
