/*
 * Runs downloads against a small HTTP server inside the test and against local files, while frames
 * go on. Most tests start a download, wait for it frame by frame and compare error, status, bytes
 * and headers. SlowServer holds a reply back in the middle, so that the state of an unfinished
 * download can be looked at.
 */
#include "engine/device/Download.h"

#include "engine/base/system/Files.h"
#include "engine/device/Folders.h"
#include "engine/frame/Task.h"
#include "engine/stage/looks/Texture.h"
#include "engine/testing/HttpServer.h"
#include "engine/testing/SceneTest.h"

#include <future>

using namespace engine;
using namespace std::literals;
using testing::HasSubstr;
using Reply = HttpServer::Reply;
using Request = HttpServer::Request;

class DownloadTest : public SceneTest {
protected:
    static void Wait(const Download& download) {
        RunFramesUntil([&] { return download.IsDone(); });
    }
};

TEST_F(DownloadTest, BringsWhatTheServerAnswers) {
    HttpServer server([](const Request& request) {
        // The redirect has a body and headers of its own; neither may show up in the result.
        if (request.path == "/old") return Reply{.status = 302, .body = "moved", .headers = {"Location: /new?page=1"}};
        return Reply{.body = "Zoë\0🐉"s, .headers = {"ETag: \"17\""}};
    });

    const Download download(server.GetAddress() + "/old", {.headers = {"X-Player: Anna"}});
    Wait(download);

    EXPECT_EQ(download.GetError(), "");
    // The text has a zero byte in the middle, which would cut it short if it were handled as a C
    // string.
    EXPECT_EQ(download.GetBytes(), "Zoë\0🐉"s);
    EXPECT_EQ(download.GetStatus(), 200);
    EXPECT_EQ(download.GetHeaders()["etag"], Value("\"17\""));
    EXPECT_EQ(download.GetProgress(), 1);
    const auto requests = server.TakeRequests();
    ASSERT_EQ(requests.size(), 2);
    EXPECT_EQ(requests[1].path, "/new?page=1");
    // The headers of the download are sent again after the redirect.
    EXPECT_EQ(requests[1].headers.at("x-player"), "Anna");
}

TEST_F(DownloadTest, PostsItsBody) {
    HttpServer server([](const Request& request) { return Reply{.body = request.method + " " + request.body}; });
    // A zero byte near the start and half a megabyte behind it show that the body goes out by its
    // size and in full.
    const std::string body = "a\0b"s + std::string(500'000, 'c');

    const Download posted(server.GetAddress(), {.body = body, .headers = {"Content-Type: application/json"}});
    Wait(posted);
    // An empty body is still a body, so this is a POST and not a GET.
    const Download empty(server.GetAddress(), {.body = ""});
    Wait(empty);

    EXPECT_TRUE(posted.GetBytes() == "POST " + body);
    EXPECT_EQ(empty.GetBytes(), "POST ");
    EXPECT_EQ(server.TakeRequests()[0].headers["content-type"], "application/json");
}

TEST_F(DownloadTest, SaysWhatFailed) {
    HttpServer server([](const Request& request) {
        // The server breaks off halfway, so 2 of the 4 announced bytes arrive. The download keeps
        // them, and the status 200, beside its error.
        if (request.path == "/cut") return Reply{.body = "1234", .halfway = [] { return false; }};
        return Reply{.status = 404, .body = "no such page"};
    });
    // Nothing is expected to listen on port 1, so the connection is refused.
    const std::string closed = "http://127.0.0.1:1";
    struct Case {
        std::string address;
        std::string error;
        int status = 0;
        std::string bytes = "";
    };
    // Cases without a status or bytes expect 0 and "", since no server has answered. The fourth
    // address swaps "http" for "https" and so asks for encryption from a server that speaks plain
    // HTTP.
    for (const Case& c : std::vector<Case>{
             {server.GetAddress() + "/missing", "the server answered with status 404", 404, "no such page"},
             {server.GetAddress() + "/cut", "2 bytes remaining", 200, "12"},
             {closed, "Failed to connect to 127.0.0.1"},
             {"https" + server.GetAddress().substr(4), "SSL"},
             {"ftp://127.0.0.1/", "no known scheme"},
             {"no address", "no known scheme"},
             {"", "no known scheme"},
             {"file:///missing/file", "the file can't be read"},
         }) {
        SCOPED_TRACE(c.address);
        const Download download(c.address);
        Wait(download);
        EXPECT_THAT(download.GetError(), HasSubstr(c.error));
        EXPECT_EQ(download.GetStatus(), c.status);
        EXPECT_EQ(download.GetBytes(), c.bytes);
        // None of these contents is a picture, neither the error page nor the empty ones.
        EXPECT_EQ(download.MakeTexture(), nullptr);
    }
}

TEST_F(DownloadTest, AReplyThatIsTooLongFailsAlone) {
    // 1,000 letters in 29 bytes.
    const std::string packed =
        "\x1f\x8b\x08\0\0\0\0\0\x02\x03\x4b\x4c\x1c\x05\xa3\x60\x14\x0c\x77\0\0\x03\xda\x38\x9a\xe8\x03\0\0"s;
    HttpServer server([&](const Request&) { return Reply{.body = packed, .headers = {"Content-Encoding: gzip"}}; });

    // One byte below the unpacked size of 1,000. The 29 packed bytes alone would be far within the
    // limit, so this shows that unpacked bytes count.
    const Download tooLong(server.GetAddress(), {.acceptsGzip = true, .maxBytes = 999});
    Wait(tooLong);
    // Exactly at the limit, which is still allowed. It also shows that the download thread goes on
    // after a failure.
    const Download next(server.GetAddress(), {.acceptsGzip = true, .maxBytes = 1000});
    Wait(next);

    EXPECT_EQ(tooLong.GetError(), "the reply is too long");
    EXPECT_EQ(tooLong.GetBytes(), "");
    EXPECT_EQ(next.GetError(), "");
    EXPECT_EQ(next.GetBytes(), std::string(1000, 'a'));
}

TEST_F(DownloadTest, ReadsFilesAndMakesTextures) {
    // Spaces and a percent sign in the name would break if the path were decoded like a web
    // address.
    const auto file = GetFolders().cache / "50% of it.png";
    ASSERT_TRUE(WriteFile(file, Texture(3, 2).EncodePng()));

    const Download download("file://" + file.string());
    Wait(download);

    EXPECT_EQ(download.GetError(), "");
    ASSERT_NE(download.MakeTexture(), nullptr);
    EXPECT_EQ(download.MakeTexture()->GetWidth(), 3);
}

/// Sends half of each answer, and the rest when the test says so.
struct SlowServer {
    // The order matters: the future comes from the promise, and the server's handler uses the
    // future, so the server is made last and destroyed first. The future is shared because several
    // connections may wait for it.
    std::promise<void> rest;
    std::shared_future<void> mayGoOn = rest.get_future();
    HttpServer server{[this](const Request&) {
        return Reply{.body = "12345678", .halfway = [this] {
                         mayGoOn.wait();
                         return true;
                     }};
    }};
};

TEST_F(DownloadTest, LetsTheGameGoOnMeanwhile) {
    SlowServer slow;
    const Download download(slow.server.GetAddress());
    const TaskHandle task = StartTask([&]() -> Task { co_await download; });

    RunFramesUntil([&] { return download.GetProgress() > 0; });
    // 4 of the 8 bytes have arrived.
    EXPECT_EQ(download.GetProgress(), 0.5f);
    EXPECT_TRUE(task.IsRunning());
    // The results can't be read before the end, although half of the content is there.
    EXPECT_THROW(download.GetBytes(), std::logic_error);

    slow.rest.set_value();
    RunFramesUntil([&] { return !task.IsRunning(); });
    EXPECT_EQ(download.GetBytes(), "12345678");
}

TEST_F(DownloadTest, BreaksOffWithItsOwnerAndWithTheProgram) {
    SlowServer slow;
    const Download kept(slow.server.GetAddress());
    auto dropped = std::make_unique<Download>(slow.server.GetAddress());
    // Both transfers must be under way, or the test would just cover the queue.
    RunFramesUntil([&] { return kept.GetProgress() > 0 && dropped->GetProgress() > 0; });

    dropped.reset();
    EXPECT_FALSE(kept.IsDone());
    // Ends the download thread while the server still holds back the second half, so `kept` has to
    // be finished by the fetcher's own end.
    ResetGlobals();

    EXPECT_EQ(kept.GetError(), "the program ends");
    // Lets the server's handlers return; they would otherwise wait on while the server is being
    // destroyed.
    slow.rest.set_value();
}
