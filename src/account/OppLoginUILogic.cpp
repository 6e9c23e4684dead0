/*
 * Prepares the screen for the login methods when it joins the stack, and releases its pictures
 * when it leaves. Entries without a matching authenticator in LoginManager are hidden, and a click
 * on an entry logs in with its name.
 */
#include "account/OppLoginUILogic.h"

#include "account/ScreenPicture.h"
#include "account/worlds/Worlds.h"
#include "engine/base/Describe.h"
#include "service/login/LoginManager.h"

namespace game {

using QZ::Lumox::LoginManager;

DESCRIBE_MEMBERS(AuthenticatorEntryController, entryName)
DESCRIBE_MEMBERS(OppLoginUILogic, m_Entries, m_BG, m_Logo, m_BGResource, m_LogoResource, OnEntryClick)

Task OppLoginUILogic::OnAddToStack() {
    LoadPicture(*m_BG, m_BGResource);
    LoadPicture(*m_Logo, m_LogoResource);
    for (const auto& entry : m_Entries)
        entry->GetSceneObject().SetActive(LoginManager::Instance().HasAuthenticator(entry->entryName));
    co_await Super::OnAddToStack();
}

Task OppLoginUILogic::OnRemoveFromStack() {
    UnloadPicture(*m_BG, m_BGResource);
    UnloadPicture(*m_Logo, m_LogoResource);
    co_await Super::OnRemoveFromStack();
}

void OppLoginUILogic::OnEntryClick(Ref<AuthenticatorEntryController> entry) {
    // The loading screen stays until the login opens the next screen.
    LeaveLoginScreens([name = entry->entryName] { LoginManager::Instance().Login(name); }, false);
}

}  // namespace game
