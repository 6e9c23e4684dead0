#include "platform/ServiceAPI.h"

namespace QZ::Lumox {

int ServiceAPI::Ask(std::shared_ptr<Request> request, const Table& fields, const IdCallback& callback) {
    request->AddData(fields);
    const auto onResponse = [callback](Response& response) {
        // Lost telemetry mustn't cost the player the purchase that waits behind it.
        response.fatal = false;
        const int id = response.id();
        if (response.sucessful) return callback(id, "", response.result);
        const bool isPoor = response.error == Value(kNotSufficientFunds);
        callback(id, isPoor ? kNotSufficientFunds : response.localizedError(), {});
    };
    return GetEndPoint().Service(std::move(request), {this, onResponse});
}

}  // namespace QZ::Lumox
