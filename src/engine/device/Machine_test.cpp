/*
 * Checks Machine against the real system, with bounds loose enough for different computers, and
 * then its choice of locale with environment variables set by the test.
 */
#include "engine/device/Machine.h"

#include "engine/testing/Environment.h"

#include <gmock/gmock.h>

using namespace engine;

TEST(Machine, DescribesThisMachine) {
    const Machine device;
    EXPECT_THAT(device.system, testing::HasSubstr("Linux"));
    EXPECT_NE(device.model, "");
    EXPECT_GE(device.processorCount, 1);
    EXPECT_GT(device.memory, 500);
}

TEST(Machine, ReadsThePersonsLocale) {
    struct Case {
        const char* all;
        const char* messages;
        const char* lang;
        const char* locale;
    };
    // The first variable with a text wins, in the order of the columns: "nl" beats "zh_TW" and
    // "de_DE", while "" is passed over.
    for (const Case& c : {Case{nullptr, nullptr, "de_DE.UTF-8@euro", "de_DE"},
                          {nullptr, "zh_TW.UTF-8", "de_DE", "zh_TW"},
                          {"nl", "zh_TW", "de_DE", "nl"},
                          {"", "", "C.UTF-8", "en_US"},
                          {nullptr, nullptr, nullptr, "en_US"}}) {
        // The variables must be set before Machine() is constructed below, as the locale is read
        // there.
        const Environment all("LC_ALL", c.all);
        const Environment messages("LC_MESSAGES", c.messages);
        const Environment lang("LANG", c.lang);
        EXPECT_EQ(Machine().locale, c.locale);
    }
}
