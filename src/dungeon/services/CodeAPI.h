#pragma once

#include "service/PaidAPI.h"

#include <memory>
#include <string>
#include <string_view>

namespace QZ::Lumox {

/// Base of request classes whose callers handle errors themselves: no busy spinner, no error dialog, no retries. After
/// the end of the session no callback is called, since it would affect the next player.
class CodeAPI : public LumoxAPI {
public:
    /// Gets Success and the server's result table, or the error's code and none.
    using CodeHandler = Action<eResponseCode, Value>;
    /// Gets the error's text, "" on success, and the server's result.
    using TextHandler = Action<std::string, Value>;

    using LumoxAPI::LumoxAPI;

protected:
    void PostForCode(std::string_view path, const Table& fields, const CodeHandler& callback);
    /// For purchases: does nothing while an equal request waits for its reply.
    void PostOnceForCode(std::string_view path, const Table& fields, const CodeHandler& callback);
    void GetForCode(std::string_view path, const Table& fields, const CodeHandler& callback);
    void Ask(EndPoint& endPoint, std::shared_ptr<Request> request, const Table& fields, const CodeHandler& callback);

    void PostForText(std::string_view path, const Table& fields, const TextHandler& callback);
    void GetForText(std::string_view path, const Table& fields, const TextHandler& callback);

private:
    void AskForText(std::shared_ptr<Request> request, const Table& fields, const TextHandler& callback);
    void SendTo(EndPoint& endPoint, std::shared_ptr<Request> request, const Table& fields,
                const Action<Response&>& answer);
};

}  // namespace QZ::Lumox
