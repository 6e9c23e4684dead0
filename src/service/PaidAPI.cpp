#include "service/PaidAPI.h"

#include "core/json/JSON.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"

#include <set>

namespace QZ::Lumox {

namespace {

/// The paths and fields of the requests that wait for a reply.
Global<std::set<std::string>> waiting;

}  // namespace

std::shared_ptr<Payment> Payment::Begin(std::string_view path, const Table& fields) {
    std::string request = std::string(path) + JSON::Stringify(fields).value_or("");
    if (waiting->insert(request).second) return std::make_shared<Payment>(std::move(request));
    Debug::Log("{0} isn't sent again before the reply is there", path);
    return nullptr;
}

void Payment::End() {
    if (!request.empty()) waiting->erase(std::exchange(request, ""));
}

bool PaidAPI::PostOnce(std::string_view path, const Table& fields, const DataHandler& done, const ErrorFilter& filter) {
    const auto payment = Payment::Begin(path, fields);
    if (!payment) return false;
    // The payment ends before the handlers run, since they may send the same request again.
    const auto onReply = [payment, done](const Value& result) {
        payment->End();
        done(result);
    };
    const auto onError = [payment, filter](const std::string& error) {
        payment->End();
        return filter(error);
    };
    Post(path, fields, onReply, onError);
    return true;
}

}  // namespace QZ::Lumox
