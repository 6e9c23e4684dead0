#pragma once

#include "content/JSON.h"
#include "core/Names.h"
#include "engine/ui/controls/ProgressBar.h"
#include "features/friends/FriendEvents.h"
#include "shell/events/GameEvent.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class TextWidget;
}

namespace game {

/// "PkReceiveRequestUI": asks the player to accept a duel within a certain time. The parameter is a table with
/// "inviteId", "fromName", "expireTs", the remaining time in seconds, and "callBack", a ValueFunction that receives
/// AgreeCode or RejectCode.
class PkReceiveRequestController : public UIController {
    DESCRIBE(PkReceiveRequestController, UIController)
public:
    Ref<TextWidget> TargetLabel;
    Ref<engine::ProgressBar> ProgressBar;
    int32_t AgreeCode = 0;
    int32_t RejectCode = 1;

    void OnAgreeClick() { Reply(AgreeCode); }
    void OnRejectClick() { Reply(RejectCode); }

    void SetMenuData(const Value& param) override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFrame() override;

private:
    void OnCancelPKListener(const PKCancelEvent& cancelled);
    /// A tap that was meant for the box must not reach what lies behind it.
    void CloseByItself();
    void Reply(int32_t code);

    bool IsStart = false;
    float WaitSecond = 0;
    float ResidueSecond = 0;
    std::string InviteId;
    ValueFunction CallBack;
};

}  // namespace game
