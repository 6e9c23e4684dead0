#pragma once

#include "service/LumoxAPI.h"

#include <memory>
#include <string>

namespace QZ::Lumox {

/// The requests around logging in. They are for the LoginManager, which tells the player of errors.
class LoginAPI : public LumoxAPI {
public:
    explicit LoginAPI(EndPoint& endPoint);

    void Init(const Callback& callback);
    /// Also gives a result with the error: the "url" of the store when this client is too old.
    void PreLogin(const Callback& callback);
    /// The credentials are tables by the authenticators' names. After a success, every request carries the token of the
    /// new session.
    void Login(const std::string& authenticator, const Table& credentials, const Table& addData,
               const Callback& callback);
    /// Gives neither an error nor a result when an error handler has dealt with the refusal.
    void LoginData(const Table& data, const Callback& callback);
    /// The data of the mines.
    void LoadData(const Callback& callback);

    void CheckName(const std::string& name, const Callback& callback);
    void SetName(const std::string& name, const Callback& callback);
    void ChangeUser(const std::string& characterId, const Callback& callback);
    void ResetWorldUser(const Table& chardata, const Callback& callback);
    void GetSupportUrl(const Callback& callback);

    bool ProcessResponse(Response& response) override;
    bool ProcessResult(Response&) override { return true; }

private:
    std::shared_ptr<Request> Ask(std::string_view path, const Table& fields = {}) const;
    std::shared_ptr<Request> AskWithFacts(std::string_view path, const Table& fields = {}) const;
    /// Also passes on the result that comes with an error.
    void SendForAll(std::shared_ptr<Request> request, const Callback& callback);

    Table deviceInfo;
};

}  // namespace QZ::Lumox
