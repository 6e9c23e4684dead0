/*
 * Checks reading, replacing and cleaning up files on the real file system, below the test's
 * temporary folder. Content goes in through WriteFile or piece by piece through FileReplacement,
 * and ReadFile shows what arrived. Counting folder entries reveals temporary files that stayed
 * behind. The last test kills writing processes at different moments to see that a reader finds
 * one whole content.
 */
#include "engine/base/system/Files.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

namespace engine {

class Files : public testing::Test {
protected:
    const std::filesystem::path folder = testing::TempDir() + "Files";
};

TEST_F(Files, ReadsBackWhatWasWritten) {
    // The length is given because a plain literal would end at the zero byte; all 18 bytes must
    // come back, line ends included.
    const std::string bytes("zero \0 and \r\n stay", 18);

    ASSERT_TRUE(WriteFile(folder / "new" / "file", bytes));
    EXPECT_EQ(ReadFile(folder / "new" / "file"), bytes);

    ASSERT_TRUE(WriteFile(folder / "new" / "file", ""));
    EXPECT_EQ(ReadFile(folder / "new" / "file"), "");
}

TEST_F(Files, SaysWhatFails) {
    std::filesystem::create_directories(folder / "folder" / "full");

    EXPECT_EQ(ReadFile(folder / "missing"), std::nullopt);
    // A folder can be opened for reading, but read() fails on it, so this takes another way out of
    // ReadFile than the missing file.
    EXPECT_EQ(ReadFile(folder / "folder"), std::nullopt);
    // Here the content is written and named, and only the rename onto a folder fails. The
    // destructor must then remove the temporary name.
    EXPECT_FALSE(WriteFile(folder / "folder", "x"));
    EXPECT_FALSE(WriteFile("/dev/null/file", "x"));
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder), {}), 1) << "a temporary file was left";
}

TEST_F(Files, TakesPiecesOverOnlyWhenAllAreThere) {
    ASSERT_TRUE(WriteFile(folder / "file", "old"));
    {
        FileReplacement half(folder / "file");
        // The scope ends without Finish(), so the destructor throws "ha" away.
        EXPECT_TRUE(half.Write("ha"));
    }
    EXPECT_EQ(ReadFile(folder / "file"), "old");
    FileReplacement whole(folder / "file");
    EXPECT_TRUE(whole.Write("ne") && whole.Write("w") && whole.Finish());
    EXPECT_EQ(ReadFile(folder / "file"), "new");
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder), {}), 1) << "a temporary file was left";
}

TEST_F(Files, TellsPathsThatLeaveTheirFolder) {
    // Only a part that is exactly ".." counts, so "..file" and "a/..." pass.
    for (const char* path : {"file", "a/b.c", "..file", "a/...", "./a"}) EXPECT_TRUE(StaysBelow(path)) << path;
    // "a/.." is refused too, although it leads no further up than the folder itself.
    for (const char* path : {"/file", "..", "../file", "a/../../b", "a/.."}) EXPECT_FALSE(StaysBelow(path)) << path;
}

TEST_F(Files, AKilledWriterLeavesOldOrNewContent) {
    // Big enough that a kill can hit the middle of a write, with different letters so that a
    // mixture would show.
    const std::string contents[] = {std::string(3'000'000, 'a'), std::string(3'000'000, 'b')};
    const std::filesystem::path path = folder / "file";
    ASSERT_TRUE(WriteFile(path, contents[0]));

    for (int round = 0; round < 20; round++) {
        const pid_t writer = fork();
        if (writer == 0) {
            // The child never leaves this loop and so never returns into the test framework; only
            // the signal ends it.
            for (int i = 0;; i++) WriteFile(path, contents[i % 2]);
        }
        // Waits 0 to 19 ms, so that the kill hits the writer at different stages.
        usleep(1000 * round);
        kill(writer, SIGKILL);
        waitpid(writer, nullptr, 0);

        const auto found = ReadFile(path);
        ASSERT_TRUE(found == contents[0] || found == contents[1]) << "after " << round << " ms";
    }
    // In the moment before a new file takes its place it has a name of its own.
    WriteFile(folder / "below/file.1-2.unfinished", "x");
    RemoveUnfinishedFiles(folder);
    EXPECT_EQ(std::distance(std::filesystem::recursive_directory_iterator(folder), {}), 2) << "the file and a folder";
}

}  // namespace engine
