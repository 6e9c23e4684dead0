/*
 * Runs the cache against a test server and real files, moving frames on until the coroutines and
 * the worker have done their part. The number of requests the server received tells a cache hit
 * from a download. Files are checked on disk, and logged errors are taken out and compared where a
 * test provokes them.
 */
#include "core/bytes/Cache.h"

#include "engine/base/system/Files.h"
#include "engine/device/Folders.h"
#include "engine/testing/HttpServer.h"
#include "engine/testing/SceneTest.h"

using namespace QZ;
using testing::HasSubstr;

class CacheTest : public SceneTest {
protected:
    // The missing picture has a body too, so a test that expects it not to be cached depends on
    // the status alone.
    HttpServer server{[](const HttpServer::Request& request) {
        return HttpServer::Reply{.status = request.path == "/missing.png" ? 404 : 200, .body = "picture"};
    }};

    // Turns the callback into a return value. The callback writes to a local variable, so this
    // must not return before it has run; an empty result serves as the sign that it hasn't.
    std::string Precache(const std::string& url) {
        std::string result;
        Cache::Precache(url, Action<std::string>([&](std::string address) { result = address; }));
        RunFramesUntil([&] { return !result.empty(); });
        return result;
    }
};

TEST_F(CacheTest, NamesCopiesByHashAndExtension) {
    const std::filesystem::path folder = GetFolders().cache / "asset_cache";
    // The dot in "a.b" lies before the last slash and doesn't count. The hash is a signed number,
    // hence the minus.
    EXPECT_EQ(Cache::GetCacheFile("http://h/a.b/hero.png"), folder / "-1384131401.png");
    EXPECT_EQ(Cache::GetCacheFile("http://h/a.b/hero"), folder / "-1451757328");
    // The query belongs to the name here, so the last dot is the one in "1.5" and the extension
    // becomes ".5".
    EXPECT_EQ(Cache::GetCacheFile("http://h/hero.png?size=1.5"), folder / "-1816230268.5");
}

TEST_F(CacheTest, FetchesEachAddressOnce) {
    const std::string url = server.GetAddress() + "/hero.png";
    const std::string copy = "file://" + Cache::GetCacheFile(url).string();

    // Nobody keeps the download, and still it is saved.
    Cache::LoadFromCacheOrDownload(url);
    RunFramesUntil([&] { return std::filesystem::exists(Cache::GetCacheFile(url)); });
    EXPECT_EQ(ReadFile(Cache::GetCacheFile(url)), "picture");

    const auto again = Cache::LoadFromCacheOrDownload(url);
    RunFramesUntil([&] { return again->IsDone(); });
    EXPECT_EQ(again->GetBytes(), "picture");
    EXPECT_EQ(Precache(url), copy);
    // The address of a copy is a "file:" URL, which comes back unchanged and isn't cached a second
    // time.
    EXPECT_EQ(Precache(copy), copy);
    // Of the four loads only the first reached the server.
    EXPECT_EQ(server.TakeRequests().size(), 1);
}

TEST_F(CacheTest, KeepsNothingThatFailed) {
    const std::string url = server.GetAddress() + "/missing.png";
    EXPECT_EQ(Precache(url), url);
    EXPECT_EQ(Precache(url), url);
    // Both attempts reached the server: a failure isn't remembered.
    EXPECT_EQ(server.TakeRequests().size(), 2);
    EXPECT_FALSE(std::filesystem::exists(Cache::CacheFolder()));
}

TEST_F(CacheTest, ForgetsAFileThatIsStillBeingSaved) {
    const std::string url = server.GetAddress() + "/hero.png";
    const auto download = Cache::LoadFromCacheOrDownload(url);
    bool isForgotten = false;
    // Forgets the file as soon as the download is done, when its saving may not have begun or may
    // still be under way.
    StartTask([&]() -> Task {
        co_await download;
        Cache::Forget(url);
        isForgotten = true;
    });
    RunFramesUntil([&] { return isForgotten; });
    // The worker removes it before it saves the next one.
    RunFrames(2);
    Precache(server.GetAddress() + "/next.png");
    EXPECT_FALSE(std::filesystem::exists(Cache::GetCacheFile(url)));
}

TEST_F(CacheTest, RemovesWhatNobodyHasUsedForLong) {
    const std::filesystem::path unused = Cache::CacheFolder() / "1.png";
    const std::string used = server.GetAddress() + "/hero.png";
    for (const auto& file : {unused, Cache::GetCacheFile(used)}) {
        WriteFile(file, "picture");
        // One day more than the 30 that the cleanup allows.
        std::filesystem::last_write_time(file, std::filesystem::file_time_type::clock::now() - std::chrono::days(31));
    }
    // A hit marks the file as used but gives the worker nothing to do. The next call is a miss,
    // and its file is written only after the cleanup, so the cleanup is over when that call
    // returns.
    Precache(used);
    Precache(server.GetAddress() + "/next.png");
    EXPECT_FALSE(std::filesystem::exists(unused));
    EXPECT_TRUE(std::filesystem::exists(Cache::GetCacheFile(used)));
}

TEST_F(CacheTest, GoesOnWithoutAPlaceForCopies) {
    const std::string url = server.GetAddress() + "/hero.png";
    // A device can't contain a folder, so every write below it fails while the download itself
    // succeeds.
    GetFolders().cache = "/dev/null";

    EXPECT_EQ(Precache(url), url);

    EXPECT_THAT(TakeErrors(), testing::ElementsAre(HasSubstr("Failed to write to cache folder! url:" + url)));
}

TEST_F(CacheTest, RefusesWhatIsNoAddress) {
    EXPECT_EQ(Cache::LoadFromCacheOrDownload("hero.png"), nullptr);
    // The callback comes even for a refused address, or the helper would wait in vain.
    EXPECT_EQ(Precache("hero.png"), "hero.png");
    EXPECT_THAT(TakeErrors(), testing::Each("LoadFromCacheOrDownload Parse Failed hero.png"));
}
