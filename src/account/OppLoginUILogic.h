#pragma once

#include "shell/util/ResourcesReference.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class TextureWidget;
}

namespace game {

/// A button of the login-method picker.
class AuthenticatorEntryController : public Component {
    DESCRIBE(AuthenticatorEntryController, Component)
public:
    /// The name of its authenticator.
    std::string entryName;
};

/// The view "AthenticatorSelect": the player chooses among the login methods that the server takes.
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
