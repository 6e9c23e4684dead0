/*
 * Carries a phone plug-in's answers from the scene to the authenticator. The component receives
 * messages as text and forwards them to the current Instance, or drops them if there is none. The
 * authenticator then hands the answer to the waiting callback.
 */
#include "service/login/GameCenterAuthenticator.h"

#include "core/json/JSON.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/SceneObject.h"

using QZ::Lumox::GameCenterAuthenticator;

// Messages find these methods by name, so the names must match what the plug-in sends.
DESCRIBE_MEMBERS(LumoxGameCenterAuthenticator, OnAuthenticateError, OnAuthenticate, OnLogout)

void LumoxGameCenterAuthenticator::OnCreated() {
    engine::LogInfo("Creating Game Center Authenticator");
    // The plug-in looks the object up by name, so it has to outlive a level change.
    GetSceneObject().KeepAcrossLevels();
}

void LumoxGameCenterAuthenticator::OnAuthenticateError(const std::string& error) {
    if (auto& target = GameCenterAuthenticator::Instance()) target->OnAuthenticateError(error);
}
void LumoxGameCenterAuthenticator::OnAuthenticate(const std::string& data) {
    if (auto& target = GameCenterAuthenticator::Instance())
        target->OnAuthenticate(QZ::JSON::ParseOrNone(data, "the game centre's login"));
}
void LumoxGameCenterAuthenticator::OnLogout(const std::string& text) {
    if (auto& target = GameCenterAuthenticator::Instance()) target->OnLogout(text);
}

namespace QZ::Lumox {

Ref<GameCenterAuthenticator>& GameCenterAuthenticator::Instance() {
    static Global<Ref<GameCenterAuthenticator>> instance;
    return *instance;
}

void GameCenterAuthenticator::OnAuthenticateError(const std::string& error) {
    Debug::Log("GameCenterAuthenticator: OnAuthenticateError: {0}", error);
    // The callback is emptied before it runs, so it gets one answer and may set a successor. The
    // error is just logged; the caller sees no credentials.
    std::exchange(AuthCallback, {})("", {});
}

void GameCenterAuthenticator::OnAuthenticate(const Value& data) {
    Debug::Log("GameCenterAuthenticator: OnAuthenticate");
    std::exchange(AuthCallback, {})("", data);
}

void GameCenterAuthenticator::OnLogout(const std::string& text) {
    Debug::Log("GameCenterAuthenticator: OnLogout: {0}", text);
    std::exchange(LogoutCallback, {})(text);
}

}  // namespace QZ::Lumox
