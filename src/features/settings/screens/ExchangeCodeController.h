#pragma once

#include "playerdata/widgets/UIServerRequest.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class TextInput;
}

namespace game {

/// "ExchangeCodeUIView": redeems a gift code.
class ExchangeCodeController : public UIController {
    DESCRIBE(ExchangeCodeController, UIController)
public:
    Ref<TextInput> codeInput;
    Ref<UIServerRequest> serverReq;

    /// True if the text is long enough for a code. Not checked before sending, since the server decides.
    static bool IsLegal(const std::string& text);

    void OnSureBtnClick();
    void OnCancelBtnClick() { Close(); }

    bool ShowUIBlocker() const override { return true; }
    Task OnRemoveFromStack() override;

private:
    void OnExchangeResponse(QZ::Lumox::Response& response);
};

}  // namespace game
