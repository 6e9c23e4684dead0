#pragma once

#include "service/Id.h"
#include "service/LumoxAPI.h"

namespace QZ::Lumox {

class DataAPI : public LumoxAPI {
public:
    /// Without a key it loads the whole document.
    void Load(Id userId, const std::string& key, const Callback& callback) {
        Send(GetEndPoint().Get("/ds/" + userId.ToString() + "/" + key), callback);
    }
    /// Answers with the error, "" on success.
    void Save(Id userId, const Table& data, const Action<std::string>& callback) {
        auto request = GetEndPoint().Post("/ds/" + userId.ToString());
        request->AddData("data", data);
        Send(std::move(request), [callback](const std::string& error, const Value&) { callback(error); });
    }
};

}  // namespace QZ::Lumox
