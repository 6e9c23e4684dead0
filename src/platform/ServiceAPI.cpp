/*
 * Fills requests with their fields and sends them, leaving errors to the caller. Ask passes the
 * callback on as it is, while AskWithId splits the response into id, error and result.
 */
#include "platform/ServiceAPI.h"

namespace QZ::Lumox {

int ServiceAPI::Ask(std::shared_ptr<Request> request, const Table& fields, const Callback& callback) {
    request->AddData(fields);
    return Send(std::move(request), callback);
}

int ServiceAPI::AskWithId(std::shared_ptr<Request> request, const Table& fields, const IdCallback& callback) {
    request->AddData(fields);
    const auto onResponse = [callback](Response& response) {
        response.fatal = false;
        const int id = response.id();
        if (response.sucessful) return callback(id, "", response.result);
        // Lack of funds keeps its fixed code for callers to compare; other errors become localized
        // text.
        const bool isPoor = response.error == Value(kNotSufficientFunds);
        callback(id, isPoor ? kNotSufficientFunds : response.localizedError(), {});
    };
    return GetEndPoint().Service(std::move(request), {this, onResponse});
}

}  // namespace QZ::Lumox
