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

    /// The server's error when the player can't afford something. Callers compare with it, to offer a purchase.
    static constexpr auto kNotSufficientFunds = "nsf";

    using LumoxAPI::LumoxAPI;

protected:
    // All return the request's id, for EndPoint::IsDone().

    int Get(std::string_view path, const Table& fields, const Callback& callback) {
        return Ask(GetEndPoint().Get(path), fields, WithoutId(callback));
    }
    int Post(std::string_view path, const Table& fields, const Callback& callback) {
        return Ask(GetEndPoint().Post(path), fields, WithoutId(callback));
    }
    int Ask(std::shared_ptr<Request> request, const Table& fields, const IdCallback& callback);

    static IdCallback WithoutId(const Callback& callback) {
        return [callback](int, const std::string& error, const Value& result) { callback(error, result); };
    }
};

}  // namespace QZ::Lumox
