#pragma once

#include "engine/scene/Component.h"
#include "service/login/Authenticator.h"

namespace QZ::Lumox {

/// A phone's own game account. There is none on this platform, so the login never offers it; a plug-in that knows one
/// sets itself as the Instance and brings its answers here.
class GameCenterAuthenticator : public Authenticator {
public:
    static Ref<GameCenterAuthenticator>& Instance();

    std::string Name() const override { return "gamecenter"; }
    bool IsLoggedIn() const override { return false; }
    int32_t Quailty() const override { return 1; }

    void Init(const Value&, const Action<std::string, bool>& callback) override { callback("", false); }
    void Authenticate(bool, const Action<std::string, Value>&) override {}
    void Logout() override {}

    /// Gets the plug-in's next answer.
    Action<std::string, Value> AuthCallback;
    Action<std::string> LogoutCallback;

    void OnAuthenticateError(const std::string& error);
    void OnAuthenticate(const Value& data);
    void OnLogout(const std::string& text);
};

}  // namespace QZ::Lumox

/// Takes the messages of a phone's plug-in, which finds it in the scene by name.
class LumoxGameCenterAuthenticator : public engine::Component {
    DESCRIBE(LumoxGameCenterAuthenticator, engine::Component)
public:
    void OnCreated() override;

    void OnAuthenticateError(const std::string& error);
    /// JSON.
    void OnAuthenticate(const std::string& data);
    void OnLogout(const std::string& text);
};
