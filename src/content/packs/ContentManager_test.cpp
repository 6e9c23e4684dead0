/*
 * Runs the ContentManager against a small HTTP server in the test, and looks at what it asks for,
 * what lands on the disk and what the player reads meanwhile. Offer sets the server's description
 * and archives, Install puts a version on the disk without a manager, Check runs a new manager to
 * its end, and GetFiles shows the folder afterwards. The description in info links them: the
 * server sends it, and Install saves it as the version's info.txt. So a test first offers or
 * installs, and checks after that.
 */
#include "content/packs/ContentManager.h"

#include "content/assets/Loader.h"
#include "content/packs/AssetPacks.h"
#include "content/packs/Utf8Locale.h"
#include "content/texts/Localizer.h"
#include "core/bytes/Digest.h"
#include "core/bytes/Encoding.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/base/system/Files.h"
#include "engine/device/Folders.h"
#include "engine/testing/HttpServer.h"
#include "engine/testing/SceneTest.h"
#include "practice/GameServer.h"

#include <archive.h>
#include <archive_entry.h>

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace QZ::Lumox {
namespace {

// Builds a gzipped tar in memory. A name that ends with "/" becomes a folder. The map sorts the
// names, so "a/" is written before "a/b.txt".
std::string MakeArchive(const std::map<std::string, std::string>& files) {
    // This is the room for the compressed archive, which is cut to its real size at the end.
    std::string bytes(100'000, '\0');
    size_t size = 0;
    archive* writer = archive_write_new();
    archive_write_add_filter_gzip(writer);
    archive_write_set_format_pax_restricted(writer);
    archive_write_open_memory(writer, bytes.data(), bytes.size(), &size);
    for (const auto& [name, content] : files) {
        archive_entry* entry = archive_entry_new();
        archive_entry_set_pathname(entry, name.c_str());
        archive_entry_set_filetype(entry, name.ends_with('/') ? AE_IFDIR : AE_IFREG);
        // In a tar the size stands in the header, so it has to be set before the header and the
        // data are written.
        archive_entry_set_size(entry, static_cast<la_int64_t>(content.size()));
        archive_write_header(writer, entry);
        archive_write_data(writer, content.data(), content.size());
        archive_entry_free(entry);
    }
    // Freeing the writer also closes it, which writes out what the gzip filter still holds. Only
    // then is size final, so the resize must come after it.
    archive_write_free(writer);
    bytes.resize(size);
    return bytes;
}

/// A server with content, which is also the one that holds the archives.
class ContentTest : public SceneTest {
protected:
    // The tests compare the progress with English sentences, so these texts must be loaded before
    // a check.
    ContentTest() {
        practice::DeliverProgram();
        Localizer::LoadAllFromResources(Language::English, true);
    }

    // Serves the description at "/content" and the archives by their path, without the query. The
    // ETag is the MD5 of the body, unless a test puts another one in tags to feign a damaged
    // download.
    HttpServer::Reply Answer(const HttpServer::Request& request) {
        const std::string path = request.path.substr(0, request.path.find('?'));
        if (path == "/content") {
            return {.body = JSON::Stringify(Table{{"result", info}}).value(),
                    .headers = {"Content-Type: application/json"}};
        }
        const auto found = files.find(path);
        if (found == files.end()) return {.status = 404};
        const std::string tag = Encoding::ToHexString(Digest::MD5().Hash(found->second));
        return {.body = found->second, .headers = {"ETag: \"" + (tags.contains(path) ? tags[path] : tag) + "\""}};
    }

    /// Offers a version with these packs.
    void Offer(int version, const std::map<std::string, std::string>& archives) {
        // The description is replaced with each call, but archives of earlier calls stay in files
        // unless a pack has the same name. The sizes are those of the given bytes, so even a
        // broken archive is described correctly.
        List list;
        for (const auto& [pack, bytes] : archives) {
            const std::string path = "/packs/" + pack + ".tar.gz";
            files[path] = bytes;
            list.Add(Table{{"url", path}, {"size", bytes.size()}, {"pack", pack}});
        }
        info = Table{{"cl", version}, {"cdn", server.GetAddress()}, {"files", list}};
    }

    /// Brings the content up to date, and gives the paths that were asked for.
    std::vector<std::string> Check() {
        ContentManager manager(server.GetAddress());
        manager.ProgessCallback = [this](const std::string& text) { progress.push_back(text); };
        // Drops the requests of earlier checks, so that the result holds only those of this one.
        server.TakeRequests();
        const TaskHandle check = manager.Check();
        RunFramesUntil([&] { return !check.IsRunning(); });
        std::vector<std::string> paths;
        for (const auto& request : server.TakeRequests())
            paths.push_back(request.path.substr(0, request.path.find('?')));
        return paths;
    }
    /// Puts a version on the device, as an earlier start would have left it.
    void Install(int version) {
        // The offer stays in place afterwards: the server then names the version that was
        // installed last as the current one.
        Offer(version, {{"icons", MakeArchive({{"a.txt", "A"}})}});
        const ContentPack pack(folder / std::to_string(version), info);
        // Extract reads the archives from the disk, so they have to be written before it.
        WriteFile(pack.folder / "info.txt", JSON::Stringify(info).value());
        WriteFile(pack.GetArchive("icons"), files["/packs/icons.tar.gz"]);
        EXPECT_TRUE(pack.Extract());
    }
    // Lists only files, not folders, and sorts them since the order of a directory iterator is
    // unspecified. If the folder doesn't exist, the error code keeps the iterator from throwing
    // and the list is empty.
    std::vector<std::string> GetFiles() const {
        std::vector<std::string> found;
        std::error_code error;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, error)) {
            if (entry.is_regular_file()) found.push_back(entry.path().lexically_relative(folder));
        }
        std::ranges::sort(found);
        return found;
    }

    const std::filesystem::path folder = GetFolders().persistent / "Content";
    Value info;
    std::map<std::string, std::string> files;
    std::map<std::string, std::string> tags;
    std::vector<std::string> progress;
    // Stands last because its callback uses the members above: they are created before the server
    // and destroyed after it.
    HttpServer server{[this](const HttpServer::Request& request) { return Answer(request); }};
};

// An empty archive is a valid pack too: "maps" leaves only its files.txt. In the sorted list
// "7/icons.tar.gz" comes before "7/icons/…", as "." is the character before "/".
TEST_F(ContentTest, FetchesAndMountsANewVersion) {
    Offer(7, {{"icons", MakeArchive({{"a/", ""}, {"a/b.txt", "B"}, {"图标.txt", "C"}})}, {"maps", MakeArchive({})}});
    EXPECT_THAT(Check(), ElementsAre("/content", "/packs/icons.tar.gz", "/packs/maps.tar.gz"));
    EXPECT_TRUE(ContentManager::IsMounted());
    EXPECT_THAT(GetFiles(), ElementsAre("7/icons.tar.gz", "7/icons/a/b.txt", "7/icons/files.txt", "7/icons/图标.txt",
                                        "7/info.txt", "7/maps.tar.gz", "7/maps/files.txt"));
    EXPECT_EQ(ReadFile(Loader::GetBaseURL("icons") + "a/b.txt"), "B");
    EXPECT_TRUE(Assets::HasDlcPack("maps"));
    EXPECT_EQ(progress.front(), "Checking for new content …");
    EXPECT_THAT(progress, Contains("Downloading file 1 of 2: 0%"));
    EXPECT_EQ(progress.back(), "");
}

// Version 7 is installed last and so is the one on offer. It wins over the newer 8, nothing is
// downloaded, and 6 and 8 are removed. When 9 arrives later, 7 must stay, as its assets are in
// use.
TEST_F(ContentTest, MountsWhatTheDeviceHas) {
    Install(6);
    Install(8);
    Install(7);
    EXPECT_THAT(Check(), ElementsAre("/content"));
    EXPECT_THAT(GetFiles(), ElementsAre("7/icons.tar.gz", "7/icons/a.txt", "7/icons/files.txt", "7/info.txt"));
    Offer(9, {{"icons", MakeArchive({})}});
    Check();
    EXPECT_TRUE(std::filesystem::exists(folder / "7")) << "mounted until the end";
}

// On a carrier network without permission to download, not even "/content" is requested. The flag
// has to be set before the check starts, so this test creates its own manager.
TEST_F(ContentTest, MountsTheNewestWithoutAServer) {
    Install(7);
    Install(8);
    PretendNetwork(NetworkKind::Carrier);
    ContentManager manager(server.GetAddress());
    manager.DownloadOverCarrierDataNetwork = false;
    const TaskHandle check = manager.Check();
    RunFramesUntil([&] { return !check.IsRunning(); });
    EXPECT_THAT(server.TakeRequests(), IsEmpty());
    EXPECT_TRUE(ContentManager::IsMounted());
    EXPECT_TRUE(std::filesystem::exists(folder / "8") && !std::filesystem::exists(folder / "7"));
}

TEST_F(ContentTest, FetchesOnlyWhatIsNotWhole) {
    Install(7);
    // Verification compares sizes, so the change must alter the length: 6 bytes here against the
    // recorded 1.
    WriteFile(folder / "7/icons/a.txt", "longer");
    EXPECT_THAT(Check(), ElementsAre("/content", "/packs/icons.tar.gz"));
    EXPECT_EQ(ReadFile(folder / "7/icons/a.txt"), "A");
    EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr("failed verification on file")));
}

TEST_F(ContentTest, KeepsArchivesOfAnInterruptedDownload) {
    Offer(7, {{"icons", MakeArchive({{"a.txt", "A"}})}, {"maps", MakeArchive({{"b.txt", "B"}})}});
    // The empty body gets a matching ETag, but the description still states the full size. The
    // first check thus keeps the archive of "icons" and fails at "maps", and the second asks for
    // "maps" alone.
    const std::string maps = std::exchange(files["/packs/maps.tar.gz"], "");
    EXPECT_THAT(Check(), ElementsAre("/content", "/packs/icons.tar.gz", "/packs/maps.tar.gz"));
    EXPECT_FALSE(ContentManager::IsMounted());
    EXPECT_FALSE(TakeErrors().empty());
    files["/packs/maps.tar.gz"] = maps;
    EXPECT_THAT(Check(), ElementsAre("/content", "/packs/maps.tar.gz"));
    EXPECT_TRUE(ContentManager::IsMounted());
}

// Each case breaks one thing in an otherwise good offer, and must end with nothing mounted and its
// own error.
TEST_F(ContentTest, RefusesWhatIsDamagedOrLeavesItsFolder) {
    const std::string good = MakeArchive({{"a.txt", "A"}});
    const auto refuse = [&](const std::string& reason) {
        Check();
        EXPECT_FALSE(ContentManager::IsMounted()) << reason;
        EXPECT_THAT(TakeErrors(), Contains(testing::HasSubstr(reason)));
    };
    Offer(7, {{"icons", good}});
    tags["/packs/icons.tar.gz"] = "0123";
    refuse("md5 failure");
    EXPECT_THAT(GetFiles(), ElementsAre("7/info.txt"));
    tags.clear();
    // From "Content/7/icons" three steps up lead to the parent of "Content", which is where the
    // last line of the test looks for the file.
    Offer(7, {{"icons", MakeArchive({{"../../../evil.txt", "E"}})}});
    refuse("../../../evil.txt can't be unpacked");
    EXPECT_EQ(progress[progress.size() - 2], "The content can't be saved. Is there enough space on the device?");
    // The size and the ETag are made from the shortened bytes, so the download succeeds and the
    // fault shows up only when unpacking.
    Offer(7, {{"icons", good.substr(0, 60)}});
    refuse("extraction failed");
    Offer(7, {{"..", good}});
    refuse("outside of its folder");
    Offer(7, {{"icons", good}});
    info.As<Table>()->Set("cdn", "nowhere");
    refuse("Unknown scheme");
    EXPECT_FALSE(std::filesystem::exists(folder / "../evil.txt"));
}

TEST_F(ContentTest, TellsOfAnArchiveThatCannotBeFinished) {
    Offer(7, {{"icons", MakeArchive({})}});
    // Makes a folder where the archive should go, so the download can't put its file there.
    WriteFile(folder / "7/icons.tar.gz/in the way", "");
    Check();
    EXPECT_THAT(progress, Contains(Localizer::GetString("ID_LUMOX_CONTENT_FAILED_EXTRACT")));
    EXPECT_THAT(TakeErrors(), Contains(testing::HasSubstr("Write Failed!!")));
}

TEST_F(ContentTest, ExtractsNamesThatTheArchiveDeclaresAsUtf8) {
    {
        // The locale lasts only while the archive is written, so that the name is declared as
        // UTF-8. The check runs without it and depends on the locale that the extraction sets
        // itself.
        const Utf8Locale writesUtf8;
        Offer(7, {{"icons", MakeArchive({{"图标.txt", "C"}})}});
    }
    Check();
    EXPECT_EQ(ReadFile(folder / "7/icons/图标.txt"), "C");
}

TEST_F(ContentTest, AsksTheGameServerForOtherContent) {
    practice::GameServer game;
    // The callback writes to a local variable, so the frames run until the answer is there.
    // Version 0 doesn't count as new content even when nothing is mounted; otherwise the answer
    // depends on whether the version differs from the mounted one.
    const auto isThereNew = [&](int version) {
        game.Answer("/content", {{"cl", version}});
        std::optional<bool> isNew;
        ContentManager::CheckForNewContent([&](bool answer) { isNew = answer; });
        RunFramesUntil([&] { return isNew.has_value(); });
        return isNew.value_or(false);
    };
    EXPECT_FALSE(isThereNew(0));
    EXPECT_TRUE(isThereNew(7));
    Install(7);
    Check();
    EXPECT_FALSE(isThereNew(7));
    EXPECT_TRUE(isThereNew(8));
}

}  // namespace
}  // namespace QZ::Lumox
