#pragma once

#include "service/LumoxAPI.h"

namespace QZ::Lumox {

class DataCacheAPI : public LumoxAPI {
public:
    /// Fetches the data that the fields name. Answers with the error, "" on success, and the bytes, which are none when
    /// the server has sent anything else.
    void GetConfig(const Table& data, const Action<std::string, const std::string&>& callback) {
        auto request = GetEndPoint().Post("/config/fetch");
        request->AddData(data);
        request->numRetries = 1;
        // A pause of the program ends the login, so the request isn't repeated then.
        request->suspendMethod = eSuspendMethod::Break;
        request->dropsWaiting = false;
        GetEndPoint().Service(std::move(request), {this, [callback](Response& response) {
                                                       callback(response.localizedError(), response.bytes);
                                                   }});
    }
};

}  // namespace QZ::Lumox
