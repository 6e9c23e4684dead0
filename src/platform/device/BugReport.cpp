/*
 * Turns the first fault of a run into one JSON report and posts it. Init sends what an earlier
 * crash left, then installs the terminate handler and the fault listener. A fault is deferred to
 * the frame's step, where a coroutine collects the data, posts it and shows an alert. A crash
 * can't wait for frames, so it writes its report to a file for the next Init. Both paths share the
 * report's data and its isStarted flag.
 */
#include "platform/device/BugReport.h"

#include "core/bytes/Encoding.h"
#include "core/json/JSON.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Deferred.h"
#include "core/util/JPGEncoder.h"
#include "core/util/Version.h"
#include "engine/base/Global.h"
#include "engine/base/system/Faults.h"
#include "engine/base/system/Files.h"
#include "engine/base/text/Text.h"
#include "engine/device/Desktop.h"
#include "engine/device/Folders.h"
#include "engine/device/Machine.h"
#include "engine/device/Phone.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/looks/Texture.h"
#include "engine/window/Screen.h"
#include "service/Config.h"
#include "service/Hooks.h"
#include "service/net/WebRequest.h"

#include <atomic>
#include <cstdlib>
#include <exception>
#include <filesystem>

namespace QZ::BugReport {

namespace {

struct Report {
    std::string url;
    Table data;
    // Whoever sets this first, a fault or a crash, makes the report. It isn't reset, so later
    // faults in the run are not reported.
    std::atomic<bool> isStarted = false;
    Action<> handlers;
    /// Faults also happen on other threads.
    Deferred deferred;
};
Global<Report> report;

void RunDeferredCalls() {
    if (report.Exists()) report->deferred.Dispatch();
}

const FramePart step{Phase::Step, "bug reports", RunDeferredCalls};
const Lumox::HubStart start{"BugReport", [](const Lumox::Config& config) { Init(config.ApiEndpoint + "/bugs"); }};
const Lumox::ReportData facts{AddData};

// The text is taken by value because the coroutine goes on after its caller has returned.
Task Post(std::string text) {
    const auto request =
        std::make_shared<Net::WebRequest>(report->url, text, Table{{"Content-Type", "application/json"}});
    request->Start();
    // The game's own requests wait behind this one, so don't wait for a reply that nobody needs. Closing the connection
    // at once could lose the end of the report.
    constexpr double kPatience = 3;
    // The deadline moves on for as long as no reply is being received. If receiving starts at
    // second 10, the wait ends just after second 13.
    double end = GetClock().RealTime() + kPatience;
    while (request->KeepWaiting()) {
        const double now = GetClock().RealTime();
        // If an old connection is dead, the request is sent again.
        if (request->State() != Net::WebRequest::eState::Receiving) end = now + kPatience;
        if (now > end) co_return request->IgnoreReply();
        co_await NextFrame();
    }
    if (!request->error().empty()) LogWarning("BugReport: the report can't be sent: " + request->error());
}

void AddDevice() {
    AddData("os", GetMachine().system);
    AddData("graphics", GetGraphics().name);
    AddData("sl", GetGraphics().shaderLevel);
    AddData("version", Version::GetVersion());
    // The engine is part of the program and changes with each build.
    AddData("engine", Version::GetFullVersion());
    AddData("changelist", Version::GetChangeList());
    AddData("locale", Version::GetLocale());
    AddData("device", GetMachine().model);
    AddData("processor", GetMachine().processor);
}

void AddScreen() {
    // Without a main camera the report goes out without a "screen" entry.
    if (!Camera::GetMain()) return;
    const auto screen = TakeScreenshot();
    // The last argument is 360 over the width: 0.25 for a screenshot 1440 wide, but above 1 for
    // one narrower than 360.
    const JPGEncoder picture(*screen, 25, 360.0f / screen->GetWidth());
    report->data.Set("screen", Encoding::ToBase64String(picture.GetBytes()));
}

Task Send(std::string alert) {
    AddDevice();
    Debug::Dump(report->data);
    // The screenshot has to wait until the frame is drawn.
    co_await EndOfFrame();
    // Each step is guarded, so a failing screenshot or handler doesn't keep the report from being
    // sent. Such a failure is a fault too, but isStarted is already set, so it starts no second
    // report.
    Guarded("The screen of a bug report", AddScreen);
    Guarded("A handler of bug reports", report->handlers);
    if (const auto text = JSON::Stringify(report->data)) co_await Post(*text);
    GetPhone().crashHelper.Alert(alert);
}

void OnFault(std::string_view where, std::string_view error) {
    if (report->isStarted.exchange(true)) return;
    // This may run on any thread. The strings are copied because the views needn't outlive the
    // call, and the report's data is left alone until the deferred call runs.
    report->deferred.Defer([where = std::string(where), error = std::string(error)] {
        AddData("type", "exception");
        AddData("condition", error);
        AddData("stack", where);
        Coroutines::Run(Send(error));
    });
}

// An exception that nobody catches ends the program before anything can be sent, so the next start sends the report.

std::filesystem::path GetCrashFile() {
    return GetFolders().persistent / "crash.json";
}

void WriteCrash(const std::string& name, const std::string& message) {
    // Once a report has been started in this run, no crash file is written.
    if (!report.Exists() || report->isStarted.exchange(true)) return;
    AddData("type", "crash");
    AddData("name", name);
    AddData("message", message);
    AddData("sender", "UnhandledExceptionCallback");
    AddData("stack", "");
    AddDevice();
    Debug::Dump(report->data);
    if (const auto text = JSON::Stringify(report->data)) WriteFile(GetCrashFile(), *text);
}

void WriteCaughtCrash() {
    try {
        // Rethrowing lets the catch clauses see the type. The check is needed because the program
        // can also be ended without an exception, and a bare throw would then call terminate
        // again.
        if (std::current_exception()) throw;
    } catch (const std::exception& error) {
        WriteCrash(NameOfType(typeid(error)), error.what());
    } catch (...) {
        WriteCrash("unknown", "");
    }
}

[[noreturn]] void OnTerminate();

/// Gives the handler that was there before, which prints the exception.
std::terminate_handler SetTerminateHandler() {
    // The static is set up once: the first call installs OnTerminate, and later calls just return
    // the earlier handler.
    static const std::terminate_handler before = std::set_terminate(OnTerminate);
    return before;
}

void OnTerminate() {
    const std::terminate_handler before = SetTerminateHandler();
    // A failure in this function must not call it again.
    std::set_terminate(before);
    WriteCaughtCrash();
    before();
    // Reached only if the earlier handler returns, which this function must not do.
    std::abort();
}

void SendLastCrash(const std::string& crash) {
    if (crash.empty()) return;
    LogWarning("BugReport.Init: last crash log was found: " + crash);
    Coroutines::Run(Post(crash));
}

}  // namespace

void Init(const std::string& url) {
    if (!report->url.empty()) return Debug::Log("BugReport.Init: inited, do nothing");
    // Must come before the crashes are sent, since Post reads the address from here. It also marks
    // Init as done.
    report->url = url;
    SendLastCrash(GetPhone().crashHelper.lastCrash);
    // Read before the file is removed below. The removal keeps the next start from sending the
    // same crash again.
    SendLastCrash(ReadFile(GetCrashFile()).value_or(""));
    std::error_code ignored;
    std::filesystem::remove(GetCrashFile(), ignored);
    SetTerminateHandler();
    FaultListeners().Add(OnFault);
}

void AddData(const std::string& key, const Value& value) {
    report->data.Set(key, value);
}

Action<>& OnBugReport() {
    return report->handlers;
}

bool DidCrash() {
    return report->isStarted;
}

}  // namespace QZ::BugReport
