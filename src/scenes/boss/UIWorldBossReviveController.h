#pragma once

#include "core/Names.h"
#include "scenes/SceneManager.h"
#include "service/Response.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class TextWidget;
}

namespace game {

class UIBackTimeComponent;
class UIServerRequest;

/// Lets the fallen player pay instead of waiting: the view "WorldBossRevive".
class UIWorldBossReviveController : public UIController {
    DESCRIBE(UIWorldBossReviveController, UIController)
public:
    Ref<UIBackTimeComponent> m_BackTime;
    Ref<TextWidget> m_CostLabel;
    Ref<UIServerRequest> m_ServerRequest;
    /// In diamonds.
    int32_t m_Cost = 0;

    void OnReviveBtnClick();
    void OnReviveResponse(QZ::Lumox::Response& response);

    bool ShowUIBlocker() const override { return true; }
    Task OnAddToStack() override;
    void OnStarted() override;
};

}  // namespace game
