/*
 * Checks that one report per run reaches the server, that a silent server doesn't hold up the
 * game, and that a crash is reported at the next start. A small HTTP server in the test takes the
 * reports. Fail produces a fault, and TakeReports runs frames until the reports have come, because
 * the sending is spread over several frames.
 */
#include "platform/device/BugReport.h"

#include "core/bytes/Encoding.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Debug.h"
#include "core/util/Version.h"
#include "engine/device/Phone.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/testing/HttpServer.h"
#include "engine/testing/SceneTest.h"
#include "practice/GameServer.h"
#include "service/net/WebRequest.h"

#include <atomic>
#include <thread>

namespace QZ {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;
using testing::StartsWith;

class BugReportTest : public SceneTest {
protected:
    // Guarded catches the exception and passes it on as a fault, so it doesn't reach the test.
    static void Fail(const std::string& error) {
        Guarded("The mine", [&] { throw std::runtime_error(error); });
    }
    // Requests are gathered over several frames, since taking them empties the server's list. The
    // result can hold more than count.
    std::vector<HttpServer::Request> TakeReports(size_t count) {
        std::vector<HttpServer::Request> reports;
        RunFramesUntil([&] {
            for (auto& request : server.TakeRequests()) reports.push_back(request);
            return reports.size() >= count;
        });
        return reports;
    }

    HttpServer server{[](const HttpServer::Request&) { return HttpServer::Reply{.body = "ok"}; }};
};

TEST_F(BugReportTest, TellsOfTheFirstFault) {
    practice::DeliverProgram();
    Debug::KeepLines();
    BugReport::Init(server.GetAddress() + "/bugs");
    // The second address must be ignored: the report below still arrives at "/bugs".
    BugReport::Init(server.GetAddress() + "/other");
    BugReport::AddData("uid", "7");
    // A handler that throws must not stop the report.
    BugReport::OnBugReport().Add([] { throw std::runtime_error("a handler fails"); });
    // The screenshot is skipped without a main camera.
    SceneObject& camera = SceneObject::Create("camera");
    camera.SetTag("MainCamera");
    camera.Add<Camera>();
    // A logged error alone is no fault, so it starts no report.
    LogError("only a line");
    EXPECT_FALSE(BugReport::DidCrash());
    // Joining the thread makes sure that "no light" comes before "no air" and is the one reported.
    std::thread([] { Fail("no light"); }).join();
    Fail("no air");
    EXPECT_TRUE(BugReport::DidCrash());

    const auto reports = TakeReports(1);
    EXPECT_EQ(reports[0].path, "/bugs");
    const Value report = JSON::Parse(reports[0].body);
    EXPECT_EQ(Dot::String("uid", report, ""), "7");
    EXPECT_EQ(Dot::String("graphics", report, ""), "software");
    EXPECT_EQ(Dot::Integer("sl", report, -1), 0);
    EXPECT_EQ(Dot::String("engine", report, ""), Version::GetFullVersion());
    EXPECT_EQ(Dot::String("condition", report, ""), "std::runtime_error: no light");
    EXPECT_EQ(Dot::String("stack", report, ""), "The mine");
    EXPECT_FALSE(Dot::Array("log", report).Empty());
    EXPECT_THAT(Encoding::FromBase64String(Dot::String("screen", report, "")), StartsWith("\xFF\xD8")) << "a JPEG";
    auto& alerts = GetPhone().crashHelper.alerts;
    // The alert follows only when Post has finished, which can be some frames after the server got
    // the request.
    RunFramesUntil([&] { return !alerts.empty(); });
    EXPECT_THAT(alerts, ElementsAre("std::runtime_error: no light"));
    // Neither "no air" nor the failing handler has led to a second report, though both are in the
    // log.
    EXPECT_THAT(server.TakeRequests(), IsEmpty());
    EXPECT_THAT(TakeErrors(), ElementsAre("only a line", "The mine: std::runtime_error: no light",
                                          "The mine: std::runtime_error: no air",
                                          "A handler of bug reports: std::runtime_error: a handler fails"));
}

TEST_F(BugReportTest, LetsTheGameGoOnIfTheServerDoesntAnswer) {
    practice::DeliverProgram();
    std::atomic<int> reports = 0;
    const HttpServer silent([&](const HttpServer::Request& request) {
        if (request.path != "/bugs") return HttpServer::Reply{.body = "pong"};
        ++reports;
        // The report is received but gets no answer: the connection is held until the other side
        // ends it.
        return HttpServer::Reply{.before = [](TcpServer::Connection& connection) {
            connection.WaitForEnd();
            return false;
        }};
    });
    BugReport::Init(silent.GetAddress() + "/bugs");
    Fail("no air");
    // The report must be under way before the ping starts, so that the ping has to wait behind it.
    RunFramesUntil([&] { return reports == 1; });
    const auto ping = std::make_shared<Net::WebRequest>(silent.GetAddress() + "/ping");
    ping->Start();
    RunFramesUntil([&] { return ping->isDone(); }, 0.1f);
    EXPECT_EQ(ping->text(), "pong");
    // Giving up on the reply logs no error; only the fault itself is there.
    EXPECT_THAT(TakeErrors(), ElementsAre("The mine: std::runtime_error: no air"));
}

TEST_F(BugReportTest, SendsWhatIsLeftOfTheLastCrash) {
    // This isn't JSON; the text is sent just as it was found.
    GetPhone().crashHelper.lastCrash = "SIGSEGV at 0";
    BugReport::Init(server.GetAddress() + "/bugs");
    EXPECT_EQ(TakeReports(1)[0].body, "SIGSEGV at 0");
    EXPECT_FALSE(BugReport::DidCrash());
}

TEST_F(BugReportTest, TellsAtTheNextStartWhatEndedTheProgram) {
    // Runs in the child process of the death test. What it changes in memory is lost to the
    // parent, and only the crash file remains.
    const auto crash = [this] {
        BugReport::Init(server.GetAddress() + "/bugs");
        BugReport::AddData("uid", "7");
        // An exception that leaves a thread's function calls std::terminate, so the join doesn't
        // return.
        std::thread([] { throw std::runtime_error("no water"); }).join();
    };
    // The pattern is matched against what the child prints, so the earlier terminate handler must
    // still run.
    EXPECT_DEATH(crash(), "no water");
    BugReport::Init(server.GetAddress() + "/bugs");
    const Value report = JSON::Parse(TakeReports(1)[0].body);
    EXPECT_EQ(Dot::String("type", report, ""), "crash");
    EXPECT_EQ(Dot::String("name", report, ""), "std::runtime_error");
    EXPECT_EQ(Dot::String("message", report, ""), "no water");
    // Was added in the child and has come back through the file.
    EXPECT_EQ(Dot::String("uid", report, ""), "7");
    EXPECT_FALSE(BugReport::DidCrash());
}

}  // namespace
}  // namespace QZ
