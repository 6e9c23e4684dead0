/*
 * Sends the requests of a feature through the endpoint and turns a reply into a table for the
 * caller after a success, or an empty Value after a failure. The caller's filter sees an error
 * first and can end the matter there; otherwise ProcessResponse asks this object's handlers, then
 * those shared by all objects, and Finish calls the caller back. Send goes past the filter and the
 * handlers. The shared handlers lie in one global, which also reports the busy state.
 */
#include "service/LumoxAPI.h"

#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "service/Hub.h"
#include "service/Secrets.h"

namespace QZ::Lumox {

namespace {

struct GlobalHandlers {
    ErrorHandlers onError;
    Action<Response&> onResult;
    Action<bool> onBusy;
};
Global<GlobalHandlers> handlers;

/// Shows the busy spinner until the request is answered, or dropped without calling its callback.
class BusySign {
public:
    BusySign() { handlers->onBusy(true); }
    ~BusySign() { TakeAway(); }
    // A copy would report the end of the same request a second time.
    BusySign(const BusySign&) = delete;
    void TakeAway() {
        // The exchange lets only the first call report, so the destructor stays silent after an
        // answered request.
        if (std::exchange(isShown, false)) handlers->onBusy(false);
    }

private:
    bool isShown = true;
};

}  // namespace

// Stops at the first handler that returns true and skips those whose target no longer lives.
// Without handlers the error counts as not handled.
bool ErrorHandlers::Handle(Response& response, eResponseCode code) const {
    const auto targets = Snapshot();
    return targets && std::ranges::any_of(*targets, [&](const auto& target) {
               return target->Lives() && static_cast<const Target&>(*target).Call(response, code);
           });
}

LumoxAPI::LumoxAPI() : LumoxAPI(Hub::Instance().ApiEndPoint()) {}

ErrorHandlers& LumoxAPI::GlobalErrorHandler() {
    return handlers->onError;
}
Action<Response&>& LumoxAPI::GlobalResultHandler() {
    return handlers->onResult;
}
Action<bool>& LumoxAPI::BusyHandler() {
    return handlers->onBusy;
}

int LumoxAPI::CheckError(const Value& error) {
    // No error gives 0, the number 46 gives 46 and "full" gives -1. The text "0" gives 0 as well,
    // and so counts as no error.
    return error ? ParseInt32(error.ToText()).value_or(-1) : 0;
}

bool LumoxAPI::ProcessResponse(Response& response) {
    if (response.sucessful) return ProcessResult(response);
    if (response.dropped) return false;
    const auto code = static_cast<eResponseCode>(CheckError(response.error));
    const std::string url = MaskUrl(response.url());
    // The handlers are still asked about a fatal error, but their answer can't turn it into a
    // success.
    if (response.fatal) {
        Debug::LogError("LumoxAPI.ProcessResponse: error {0} occur when request {1}", response.error, url);
        ProcessError(response, code);
        return false;
    }
    // A handled error goes on to the result handlers and gives true, just like a success. Finish
    // therefore checks the error once more.
    if (code == eResponseCode::Success || ProcessError(response, code)) return ProcessResult(response);
    Debug::LogError("LumoxAPI.ProcessResponse: request {0} failed, {1}", url, response.error);
    return false;
}

bool LumoxAPI::ProcessError(Response& response, eResponseCode code) {
    // The shared handlers are asked only when none of this object's own has dealt with the error.
    if (ErrorHandler.Handle(response, code) || GlobalErrorHandler().Handle(response, code)) {
        Debug::Log("LumoxAPI.ProcessError: process error {0} success", code);
        return true;
    }
    Debug::LogError("LumoxAPI.ProcessError: request {0} failed, {1}:{2}", MaskUrl(response.url()), code,
                    response.error);
    return false;
}

bool LumoxAPI::ProcessResult(Response& response) {
    ResultHandler(response);
    GlobalResultHandler()(response);
    return true;
}

int LumoxAPI::Post(std::string_view path, const Table& fields, const DataHandler& done, const ErrorFilter& filter) {
    auto request = GetEndPoint().Post(path);
    request->AddData(fields);
    return BlockService(std::move(request), done, filter);
}

int LumoxAPI::PostQuietly(std::string_view path, const Table& fields, const DataHandler& done,
                          const ErrorFilter& filter) {
    auto request = GetEndPoint().Post(path);
    request->AddData(fields);
    return Service(std::move(request), done, filter);
}

int LumoxAPI::BlockService(std::shared_ptr<Request> request, const DataHandler& done, const ErrorFilter& filter) {
    // The callback holds the sign through a shared pointer, as the sign can't be copied. If the
    // callback is dropped uncalled, the sign goes with it. The Ref lets the sign be taken away
    // even when this object is gone by the time of the answer.
    auto answer = [self = Ref(this), busy = std::make_shared<BusySign>(), done, filter](Response& response) {
        busy->TakeAway();
        if (self) self->Finish(response, done, filter);
    };
    return GetEndPoint().Service(std::move(request), std::move(answer));
}

int LumoxAPI::Service(std::shared_ptr<Request> request, const DataHandler& done, const ErrorFilter& filter) {
    return GetEndPoint().Service(std::move(request),
                                 {this, [this, done, filter](Response& response) { Finish(response, done, filter); }});
}

int LumoxAPI::Send(std::shared_ptr<Request> request, const Callback& callback) {
    const auto onResponse = [callback](Response& response) {
        response.fatal = false;
        callback(response.localizedError(), response.sucessful ? response.result : Value());
    };
    return GetEndPoint().Service(std::move(request), {this, onResponse});
}

bool LumoxAPI::IsHandled(Response& response, const ErrorFilter& filter) {
    if (!response.error || !filter(response.error.ToText())) return false;
    response.fatal = false;
    return true;
}

void LumoxAPI::Finish(Response& response, const DataHandler& done, const ErrorFilter& filter) {
    // After a filter has handled the error, done isn't called at all, not even with an empty
    // Value.
    if (IsHandled(response, filter)) return;
    // An error that a handler has dealt with is still a failure.
    const bool hasSucceeded = ProcessResponse(response) && CheckError(response.error) == 0;
    if (!hasSucceeded) return done(Value());
    // Without a table, a success would look like a refusal, and the player would pay or claim again.
    done(response.hashtable() ? response.hashtable() : Value(Table()));
}

}  // namespace QZ::Lumox
