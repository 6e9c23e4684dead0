/*
 * Checks the copying against real zip files, which the tests pack into the persistent folder. Each
 * test starts the work through a public function and runs frames until the result is there. The
 * files on disk then show what was copied, and the number of logged errors shows which attempts
 * failed.
 */
#include "content/assets/JarExtractor.h"

#include "content/assets/Loader.h"
#include "content/packs/Utf8Locale.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/TextAsset.h"
#include "engine/base/system/Files.h"
#include "engine/device/Folders.h"
#include "engine/testing/SceneTest.h"

#include <archive.h>
#include <archive_entry.h>

namespace game {
namespace {

class JarExtractorTest : public SceneTest {
protected:
    /// Packs the files into the game's archive.
    void Pack(const std::map<std::string, std::string>& files) const {
        const QZ::Utf8Locale writesUtf8;
        archive* writer = archive_write_new();
        archive_write_set_format_zip(writer);
        archive_write_open_filename(writer, package.c_str());
        for (const auto& [name, bytes] : files) {
            archive_entry* entry = archive_entry_new();
            archive_entry_set_pathname(entry, name.c_str());
            archive_entry_set_size(entry, static_cast<int64_t>(bytes.size()));
            archive_entry_set_filetype(entry, AE_IFREG);
            archive_write_header(writer, entry);
            archive_write_data(writer, bytes.data(), bytes.size());
            archive_entry_free(entry);
        }
        archive_write_free(writer);
    }
    JarExtractorTest() { std::filesystem::create_directories(folder); }

    bool Copy(const std::string& entry, int32_t version) const {
        // All entries go to the same output, so a version is compared with that of whatever was
        // copied before.
        const Answer<bool> answer = JarExtractor::SyncLoadFromJar(package, entry, folder / "copy", version);
        RunFramesUntil([&] { return !answer.KeepWaiting(); });
        return answer.Result();
    }
    std::string Read(const char* name) const { return ReadFile(folder / name).value_or("missing"); }

    // Has to be declared before package, which is built from it.
    const std::filesystem::path folder = GetFolders().persistent;
    const std::string package = folder / "game.zip";
};

TEST_F(JarExtractorTest, CopiesEachVersionOnce) {
    const std::string large(200'000, 'x');
    // The map sorts names by their bytes, so "Ärger/图标" comes last and the search has to read the
    // three other names first.
    Pack({{"assets/Ärger", "a"}, {"Ärger/图标", "b"}, {"assets/hero", large}, {"assets/other", "o"}});
    EXPECT_TRUE(Copy("Ärger/图标", 1));
    EXPECT_TRUE(Copy("assets/hero", 5));
    EXPECT_EQ(Read("copy"), large);
    // The content changes but the version doesn't, so the old bytes must stay.
    Pack({{"assets/hero", "new"}});
    EXPECT_TRUE(Copy("assets/hero", 5));
    EXPECT_EQ(Read("copy"), large);
    EXPECT_TRUE(Copy("assets/hero", -6));
    EXPECT_EQ(Read("copy"), "new");
    EXPECT_EQ(Read("copy.hash"), "-6");
    // The hash file still matches, so the missing copy alone must cause a new one.
    std::filesystem::remove(folder / "copy");
    EXPECT_TRUE(Copy("assets/hero", -6));
    EXPECT_EQ(Read("copy"), "new");

    EXPECT_FALSE(Copy("assets/missing", 1));
    // Opening this fails before a copy is begun, so the previous file stays. Together with the
    // missing entry that makes two errors.
    WriteFile(package, "no archive");
    EXPECT_FALSE(Copy("assets/hero", 7));
    EXPECT_EQ(TakeErrors().size(), 2);
    EXPECT_EQ(Read("copy"), "new");
}

TEST_F(JarExtractorTest, CopiesAllBundlesThatAreNamed) {
    Pack({{"a/Hero.assetbundle", "hero"}, {"b/Door.assetbundle", "door"}, {"c/Hero.txt", "text"}});
    // The second path names no file, so that pass must report false and log the one error.
    for (const auto& [file, isWhole] : {std::pair(package, true), std::pair(package + "?", false)}) {
        // Atomic because the callback runs on the worker's thread; -1 means that it hasn't come
        // yet. Waiting for it also keeps the captured reference valid.
        std::atomic<int> result = -1;
        JarExtractor::ExtractAssetBundles(file, {{"Hero", 3}}, [&](bool done) { result = done; });
        RunFramesUntil([&] { return result >= 0; });
        EXPECT_EQ(result, isWhole);
    }
    EXPECT_EQ(Read("Hero.assetbundle"), "hero");
    EXPECT_EQ(Read("Hero.assetbundle.hash"), "3");
    // Door is a bundle but isn't in the table.
    EXPECT_EQ(Read("Door.assetbundle"), "missing");
    EXPECT_EQ(TakeErrors().size(), 1);
}

TEST_F(JarExtractorTest, OpensBundlesOfThePackage) {
    Pack({{"assets/hero.assetbundle", MakeBundle({{"Greeting.txt", "Hello"}})}});
    const auto open = [&](const std::string& entry) {
        const auto answer = QZ::Loader::OpenBundle("jar:file://" + package + entry);
        RunFramesUntil([&] { return !answer.KeepWaiting(); });
        return answer.Result();
    };
    ASSERT_TRUE(open("!/assets/hero.assetbundle"));
    // Without "!/" there is no entry name, so nothing can be copied.
    EXPECT_FALSE(open(""));
    EXPECT_EQ(TakeErrors().size(), 1);
}

}  // namespace
}  // namespace game
