#pragma once

#include "service/PaidAPI.h"

#include <memory>
#include <string_view>

namespace QZ::Lumox {

/// Base of request classes whose callers want to know the error's code: no busy spinner, no error dialog, no retries.
class CodeAPI : public LumoxAPI {
public:
    /// Gets Success and the server's result table, or the error's code and none.
    using CodeHandler = Action<eResponseCode, Value>;

    using LumoxAPI::LumoxAPI;

protected:
    void PostForCode(std::string_view path, const Table& fields, const CodeHandler& callback) {
        Ask(GetEndPoint(), GetEndPoint().Post(path), fields, callback);
    }
    /// For what the player pays for: does nothing while an equal request waits for its reply.
    void PostOnceForCode(std::string_view path, const Table& fields, const CodeHandler& callback) {
        const auto payment = Payment::Begin(path, fields);
        if (!payment) return;
        PostForCode(path, fields, [payment, callback](eResponseCode code, const Value& result) {
            payment->End();
            callback(code, result);
        });
    }
    void GetForCode(std::string_view path, const Table& fields, const CodeHandler& callback) {
        Ask(GetEndPoint(), GetEndPoint().Get(path), fields, callback);
    }
    void Ask(EndPoint& endPoint, std::shared_ptr<Request> request, const Table& fields, const CodeHandler& callback) {
        const auto answer = [callback](Response& response) {
            if (!response.sucessful) return callback(CodeOf(response), {});
            callback(eResponseCode::Success, response.hashtable());
        };
        request->AddData(fields);
        endPoint.Service(std::move(request), {this, answer});
    }

private:
    /// A failure without an error would read as 0, which is Success.
    static eResponseCode CodeOf(const Response& response) {
        const auto code = static_cast<eResponseCode>(CheckError(response.error));
        return code == eResponseCode::Success ? eResponseCode::Unknown : code;
    }
};

}  // namespace QZ::Lumox
