#include "service/net/DNS.h"

#include "engine/assets/Resources.h"
#include "engine/base/system/Thread.h"
#include "engine/testing/SceneTest.h"

#include <atomic>
#include <future>

using testing::ElementsAre;
using testing::HasSubstr;

namespace QZ::Net {
namespace {

class DNSTest : public SceneTest {
protected:
    DNSTest() {
        LogListeners().Add([this](LogLevel level, std::string_view line) {
            if (level == LogLevel::Warning) warnings.emplace_back(line);
        });
    }

    /// Counts the questions. The resolver's thread may outlive the test.
    void Answer(const DNS::Addresses& addresses) {
        DNS::SetResolver([questions = questions, addresses](const std::string&) { return ++*questions, addresses; });
    }

    const std::shared_ptr<std::atomic<int>> questions = std::make_shared<std::atomic<int>>(0);
    std::vector<std::string> warnings;
};

TEST_F(DNSTest, AsksTheSystem) {
    EXPECT_THAT(DNS::Lookup("localhost"), testing::Contains("127.0.0.1"));
    EXPECT_THAT(DNS::Lookup("no-such-host.invalid"), testing::IsEmpty());
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("failed to lookup no-such-host.invalid "),
                                          "failed to lookup no-such-host.invalid"));
}

TEST_F(DNSTest, TakesAddressesAsTheyAre) {
    Answer({"10.0.0.1"});
    EXPECT_THAT(DNS::Lookup("10.7.8.9"), ElementsAre("10.7.8.9"));
    EXPECT_THAT(DNS::Lookup("fd00:0::7"), ElementsAre("fd00::7"));
    EXPECT_EQ(*questions, 0);
}

TEST_F(DNSTest, RemembersTheAnswerAndWhatWorked) {
    Answer({"10.0.0.1", "fd00::1"});
    EXPECT_THAT(DNS::Lookup("host"), ElementsAre("fd00::1", "10.0.0.1"));
    DNS::StoreLast("host", "10.0.0.1");
    DNS::StoreLast("host", "10.0.0.99");
    EXPECT_THAT(DNS::Lookup("host"), ElementsAre("10.0.0.1", "fd00::1"));
    EXPECT_EQ(*questions, 1);

    Answer({"10.0.0.2"});
    DNS::Clear("host");
    EXPECT_THAT(DNS::Lookup("host"), ElementsAre("10.0.0.2"));
}

TEST_F(DNSTest, FallsBackOnTheTableOfHosts) {
    AddAssetFolder(TESTDATA "packaged");
    DNS::LoadHosts("hosts");
    EXPECT_THAT(warnings, ElementsAre("LoadHosts: invalid host only.example.com",
                                      "LoadHosts: invalid host wrong.example.com 10.0.0.256"));
    warnings.clear();

    Answer({});
    EXPECT_THAT(DNS::Lookup("api.example.com"), ElementsAre("10.0.0.1", "10.0.0.2", "fd00::7"));
    EXPECT_THAT(warnings, ElementsAre("failed to lookup api.example.com, use fall back dns"));
    EXPECT_THAT(DNS::Lookup("older.example.com"), testing::IsEmpty());
    EXPECT_THAT(TakeErrors(), ElementsAre("failed to lookup older.example.com"));

    Answer({"10.0.0.5"});
    EXPECT_THAT(DNS::Lookup("api.example.com"), ElementsAre("10.0.0.5")) << "the table isn't kept as an answer";
}

TEST_F(DNSTest, MissingTableChangesNothing) {
    DNS::LoadHosts("hosts");
    EXPECT_THAT(warnings, ElementsAre("LoadHosts: asset not exists hosts"));
}

TEST_F(DNSTest, AResolverWithoutAnswerKeepsNoThreadFromEnding) {
    auto never = std::make_shared<std::promise<DNS::Addresses>>();
    std::promise<void> asked;
    DNS::SetResolver([never, &asked](const std::string&) {
        asked.set_value();
        return never->get_future().get();
    });
    const auto start = std::chrono::steady_clock::now();
    {
        const Thread thread("test", [] { DNS::Lookup("host"); });
        asked.get_future().wait();
    }
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(2));
    EXPECT_THAT(TakeErrors(), ElementsAre("failed to lookup host"));
    never->set_value({});
}

}  // namespace
}  // namespace QZ::Net
