/*
 * Tests links with a script in place of xdg-open, and the clipboard with SDL's dummy video driver.
 * Links otherwise end up in the list that TakeLinks empties, so tests that need a real process
 * clear the opener first.
 */
#include "engine/device/Desktop.h"

#include "engine/base/system/Files.h"
#include "engine/device/Folders.h"
#include "engine/testing/Environment.h"
#include "engine/testing/SceneTest.h"

#include <SDL.h>

using namespace engine;

class DesktopTest : public SceneTest {};

TEST_F(DesktopTest, OpensPagesInTheBrowser) {
    // Stands in for the desktop's opener, and writes down what it is told to open.
    const auto folder = GetFolders().cache;
    // The script writes under another name and then renames the file, so the wait below can't find
    // it half written. The system folders stay in PATH because the script calls mv.
    ASSERT_TRUE(
        WriteFile(folder / "xdg-open", "#!/bin/sh\nprintf '%s|' \"$#\" \"$@\" >$0.said.new; mv $0.said.new $0.said\n"));
    std::filesystem::permissions(folder / "xdg-open", std::filesystem::perms::owner_all);
    const Environment path("PATH", (folder.string() + ":/usr/bin:/bin").c_str());
    SetLinkOpener({});

    const std::string address = "HTTPS://example.com/a?b='$(date)'&c;d#e";
    EXPECT_TRUE(OpenLink(address));

    RunFramesUntil([&] { return std::filesystem::exists(folder / "xdg-open.said"); });
    // The leading 1 is the number of arguments: quotes, "$(date)", "&" and ";" arrived as one
    // unchanged text.
    EXPECT_EQ(ReadFile(folder / "xdg-open.said"), "1|" + address + "|");
}

TEST_F(DesktopTest, OpensNothingElse) {
    for (std::string address :
         {"", "file:///etc/passwd", "--version", "httpsx://a", "https:/a", "http://a b", "http://a\n"}) {
        EXPECT_FALSE(OpenLink(address)) << address;
        // Taking the errors in each round shows that each address logs exactly one.
        EXPECT_EQ(TakeErrors().size(), 1);
    }
    EXPECT_THAT(TakeLinks(), testing::IsEmpty());
    EXPECT_TRUE(OpenLink("http://a"));
    EXPECT_THAT(TakeLinks(), testing::ElementsAre("http://a"));
}

TEST_F(DesktopTest, SaysWhenThereIsNoBrowser) {
    const Environment path("PATH", "/missing");
    SetLinkOpener({});
    EXPECT_FALSE(OpenLink("https://example.com"));
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("no browser")));
}

TEST_F(DesktopTest, HasAClipboardWithAndWithoutWindows) {
    SetClipboard("Zoë");
    EXPECT_EQ(GetClipboard(), "Zoë");

    const Environment driver("SDL_VIDEODRIVER", "dummy");
    ASSERT_EQ(SDL_Init(SDL_INIT_VIDEO), 0);
    // What was copied before SDL started stays in the program's own clipboard.
    EXPECT_EQ(GetClipboard(), "");
    SetClipboard("🐉");
    EXPECT_EQ(GetClipboard(), "🐉");
    SDL_Quit();
}
