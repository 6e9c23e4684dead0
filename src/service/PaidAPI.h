#pragma once

#include "service/LumoxAPI.h"

#include <memory>
#include <string>
#include <string_view>

namespace QZ::Lumox {

/// Marks a request that spends the player's money or things as waiting for its reply. The busy spinner lets taps
/// through, and a second press of the button must not pay twice.
///
///     const auto payment = Payment::Begin(path, fields);
///     if (!payment) return;
///     endPoint.Service(request, [payment](Response& response) { payment->End(); … });
class Payment {
public:
    /// Null while an equal request waits.
    static std::shared_ptr<Payment> Begin(std::string_view path, const Table& fields);

    /// Use Begin().
    explicit Payment(std::string request) : request(std::move(request)) {}
    /// Also ends the payment of a request that is dropped without a callback.
    ~Payment() { End(); }
    Payment(const Payment&) = delete;

    void End();

private:
    std::string request;
};

/// Base of request classes for what the player pays for.
class PaidAPI : public LumoxAPI {
public:
    using LumoxAPI::LumoxAPI;

protected:
    /// Like Post, but while an equal request waits for its reply, sends nothing and returns false. The callbacks aren't
    /// called then, so whoever has changed something in advance must take it back.
    bool PostOnce(std::string_view path, const Table& fields, const DataHandler& done = {},
                  const ErrorFilter& filter = {});
};

}  // namespace QZ::Lumox
