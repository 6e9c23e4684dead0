#pragma once

#include "shell/util/objects/ResourcesReference.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class TextureWidget;
}

namespace game {

/// A button for one of the login methods.
class AuthenticatorEntryController : public Component {
    DESCRIBE(AuthenticatorEntryController, Component)
public:
    /// The name of the authenticator.
    std::string entryName;
};

/// The view "AthenticatorSelect": lets the player select a login method that the server supports.
class OppLoginUILogic : public UIController {
    DESCRIBE(OppLoginUILogic, UIController)
public:
    std::vector<Ref<AuthenticatorEntryController>> m_Entries;
    Ref<TextureWidget> m_BG;
    Ref<TextureWidget> m_Logo;
    ResourcesReference m_BGResource;
    ResourcesReference m_LogoResource;

    void OnEntryClick(Ref<AuthenticatorEntryController> entry);

    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
};

}  // namespace game
