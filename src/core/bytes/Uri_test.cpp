#include "core/bytes/Uri.h"

#include "engine/base/Global.h"
#include "engine/base/system/Log.h"

#include <gmock/gmock.h>
#include <stdexcept>

namespace QZ {
namespace {

TEST(Uri, TakesAddressesApart) {
    struct Case {
        std::string url, user, password, host;
        int port;
        std::string path, query, again;
    };
    const Case cases[] = {
        {"https://h.example/a/b?x=1&y=2", "", "", "h.example", 443, "/a/b", "x=1&y=2", "https://h.example/a/b?x=1&y=2"},
        {"ws://h:8080", "", "", "h", 8080, "/", "", "ws://h:8080/"},
        {"http://h:80/a", "", "", "h", 80, "/a", "", "http://h/a"},
        {"http://h?x=1", "", "", "h", 80, "/", "x=1", "http://h/?x=1"},
        {"http://h:0081?x=/", "", "", "h", 81, "/", "x=/", "http://h:81/?x=/"},
        {"http://u:p:w@h/", "u", "p:w", "h", 80, "/", "", "http://u:p:w@h/"},
        {"ftp://u@h", "u", "", "h", 21, "/", "", "ftp://u@h/"},
        {"http://h/a@b:c", "", "", "h", 80, "/a@b:c", "", "http://h/a@b:c"},
        {"http://h?mail=a@b", "", "", "h", 80, "/", "mail=a@b", "http://h/?mail=a@b"},
        {"file://C:/folder/x", "", "", "", 0, "/folder/x", "", "file:///folder/x"},
        {"private://1234", "", "", "1234", 0, "/", "", "private://1234/"},
    };
    for (const Case& c : cases) {
        Uri uri;
        EXPECT_TRUE(uri.Parse(c.url)) << c.url;
        EXPECT_EQ(uri.User(), c.user) << c.url;
        EXPECT_EQ(uri.Password(), c.password) << c.url;
        EXPECT_EQ(uri.Host(), c.host) << c.url;
        EXPECT_EQ(uri.Port(), c.port) << c.url;
        EXPECT_EQ(uri.Path(), c.path) << c.url;
        EXPECT_EQ(uri.Query(), c.query) << c.url;
        EXPECT_EQ(uri.ToString(), c.again);
    }
}

TEST(Uri, KeepsWhatCameBeforeAMistake) {
    for (const char* url : {"", "host", "://host", "http:/host", "http//:host"}) {
        Uri uri;
        EXPECT_FALSE(uri.Parse(url)) << url;
        EXPECT_EQ(uri.Host(), "") << url;
    }
    Uri uri;
    EXPECT_FALSE(uri.Parse("http://host:x/path"));
    EXPECT_EQ(uri.HostAndPort(), "host");
    EXPECT_EQ(uri.Path(), "/");
}

TEST(Uri, IsPutTogetherFromComponents) {
    Uri uri;
    uri.SetComponent(Uri::Component::Protocol, "https");
    uri.SetComponent(Uri::Component::Host, "h");
    uri.SetComponent(Uri::Component::Port, "8443");
    EXPECT_EQ(uri.ToString(), "https://h:8443/");
    EXPECT_EQ(uri.GetComponent(Uri::Component::Path, "none"), "none");

    uri.SetComponent(Uri::Component::Port, "x");
    EXPECT_THROW(uri.Port(), std::invalid_argument);
}

TEST(Uri, PrintsNoPassword) {
    ResetGlobals();
    std::string lines;
    LogListeners() += [&](LogLevel, std::string_view line) { lines += std::string(line) + "\n"; };
    Uri("https://u:secret@h").Print();
    ResetGlobals();
    EXPECT_THAT(lines, testing::StartsWith("Component Original:https://u:***@h\nComponent Protocol:https\n"));
    EXPECT_THAT(lines, testing::Not(testing::HasSubstr("secret")));
}

}  // namespace
}  // namespace QZ
