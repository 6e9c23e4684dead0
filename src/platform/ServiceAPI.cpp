#include "platform/ServiceAPI.h"

namespace QZ::Lumox {

void ServiceAPI::Ask(std::shared_ptr<Request> request, const Table& fields, const Callback& callback) {
    request->AddData(fields);
    GetEndPoint().Service(std::move(request), {this, [callback](Response& response) {
                                                   if (response.sucessful) callback("", response.hashtable());
                                                   else callback(response.localizedError(), {});
                                               }});
}

}  // namespace QZ::Lumox
