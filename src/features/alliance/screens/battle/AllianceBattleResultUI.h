#pragma once

#include "engine/ui/motion/Ease.h"
#include "features/alliance/screens/battle/BattleFields.h"
#include "platform/chat/ChatManager.h"

namespace game {

/// The battle field, which members see during a battle window. The parameter is "manual" if the player has opened the
/// screen, and empty if it was reopened after a change of scene.
class AllianceBattleResultUI : public AllianceScreen {
    DESCRIBE(AllianceBattleResultUI, AllianceScreen)
public:
    /// The label's parent is visible during the countdown.
    Ref<Label> CountDownTimerLabel;
    Ref<Label> CountDownLabel;
    Ref<Label> BattleStepLabel;
    Ref<Label> MyAllianceNameLabel;
    Ref<Label> OtherAllianceNameLabel;
    Ref<SceneObject> ChatRedPoint;
    Ref<Button> CloseBtn;
    Ref<SceneObject> BattleResultTrans;
    Ref<SceneObject> WinTexture;
    Ref<SceneObject> LoseTexture;
    Ref<SceneObject> WinFX;
    Ref<SceneObject> LoseFX;
    float TexturePlayTime = 0.3f;
    float FXPlayTime = 2;
    Ease TweenType = Ease::OutElastic;
    Ref<AllianceResultCellManager> BattleResultCellManager;

    void OnFormationClick();
    void OnChatClick();
    void OnRulesClick();

    bool IsFullscreen() const override { return true; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnCancelButtonClick() override;
    void OnFocus() override;
    void OnBlur() override;
    void OnFrame() override;
    void OnDisabled() override { HideBattleResult(); }

private:
    bool IsAutomatic() const { return !mParam; }
    void OnInfo();
    void OnFields();
    void OnChatMessages(const QZ::Lumox::ChatMessages& messages);
    void ShowCountDownGroup();
    void CountDown();
    void BeginAdjustFormation();
    void CheckResultTimeout();
    Task PlayBattleResult(bool isWin);
    void HideBattleResult();

    bool hasEntryReply = false;
    bool IsEnterSuccess = false;
    bool IsHaveStartAdjustFormation = false;
    bool IsStartBattle = false;
    bool hasPlayedResult = false;
    /// The real time after which the player can stop waiting for the result.
    std::optional<double> resultDeadline;
};

}  // namespace game
