#pragma once

#include "playerdata/widgets/UIServerRequest.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class TextInput;
}

namespace game {

/// "ChangeNicknameUIView": the player pays diamonds to change the name.
class ChangeNicknameController : public UIController {
    DESCRIBE(ChangeNicknameController, UIController)
public:
    Ref<TextInput> InputLabel;
    Ref<UIServerRequest> serverReq;

    static bool CanAffordRename();
    /// A name for the sex of the player's hero; empty if there is no hero.
    static std::string GetRandomName();

    void OnRandomNameBtnClick();
    void OnCancelBtnClick() { Close(); }
    void OnSureBtnClick();

    bool ShowUIBlocker() const override { return true; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;

private:
    void OnRequestResponse(QZ::Lumox::Response& response);

    std::string sentName;
};

}  // namespace game
