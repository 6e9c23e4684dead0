#pragma once

#include "service/LumoxAPI.h"

#include <memory>
#include <string>
#include <string_view>

namespace QZ::Lumox {

/// Base of request classes whose callers deal with errors themselves: no spinner, no error dialog.
class ServiceAPI : public LumoxAPI {
public:
    /// Takes the error as the player reads it, "" on success, and the table that the server answers with, or none.
    using Callback = Action<std::string, Value>;

    using LumoxAPI::LumoxAPI;

protected:
    void Get(std::string_view path, const Table& fields, const Callback& callback) {
        Ask(GetEndPoint().Get(path), fields, callback);
    }
    void Post(std::string_view path, const Table& fields, const Callback& callback) {
        Ask(GetEndPoint().Post(path), fields, callback);
    }

private:
    void Ask(std::shared_ptr<Request> request, const Table& fields, const Callback& callback);
};

}  // namespace QZ::Lumox
