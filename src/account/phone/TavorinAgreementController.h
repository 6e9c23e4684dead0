#pragma once

#include "account/phone/TavorinUIControllerBase.h"

#include <string>

namespace engine {
class Label;
}

namespace game {

/// Shows the user agreement, which is fetched when the panel opens for the first time.
class TavorinAgreementController : public TavorinUIControllerBase {
    DESCRIBE(TavorinAgreementController, TavorinUIControllerBase)
public:
    Ref<Label> TextLabel;

    void Show(bool isShowing) override;
    void OnCloseBtnClick() override;

private:
    void OnLicense(std::string text);

    std::string license;
};

}  // namespace game
