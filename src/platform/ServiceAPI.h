#pragma once

#include "service/LumoxAPI.h"

#include <memory>
#include <string>
#include <string_view>

namespace QZ::Lumox {

/// Base of request classes whose callers deal with errors themselves: no spinner, no error dialog.
class ServiceAPI : public LumoxAPI {
public:
    /// Like Callback, with the request's id as first argument.
    using IdCallback = Action<int, std::string, Value>;

    /// What an IdCallback gets when the player can't afford something. Callers compare with it, to offer a purchase.
    static constexpr auto kNotSufficientFunds = "nsf";

    using LumoxAPI::LumoxAPI;

protected:
    // All return the request's id, for EndPoint::IsDone().

    int Get(std::string_view path, const Table& fields, const Callback& callback) {
        return Ask(GetEndPoint().Get(path), fields, callback);
    }
    int Post(std::string_view path, const Table& fields, const Callback& callback) {
        return Ask(GetEndPoint().Post(path), fields, callback);
    }
    int Ask(std::shared_ptr<Request> request, const Table& fields, const Callback& callback);
    int AskWithId(std::shared_ptr<Request> request, const Table& fields, const IdCallback& callback);
};

}  // namespace QZ::Lumox
