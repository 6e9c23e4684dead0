#pragma once

#include "core/util/Symbols.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "mining/screens/ChoicePanel.h"
#include "mining/screens/MineScreen.h"

namespace game {

/// The mine's settings ("JQSettingUI"): the account, the bank card, sound, notifications, passwords and the language.
class JQSettingController : public MineDialog {
    DESCRIBE(JQSettingController, MineDialog)
public:
    Ref<Sprite> HeadIcon;
    Ref<Label> NicknameLabel;
    Ref<Label> LevelLabel;
    Ref<Label> AccountLabel;
    Ref<Label> UIDLabel;

    /// Shows the bank card, if there is one.
    Ref<SceneObject> GoBankAcount;
    Ref<Label> WalletAddressLabel;
    Ref<Label> LabelBankAcount;
    Ref<Button> BindWalletAddressBtn;

    // The check marks of the settings.
    Ref<SceneObject> SoundCheckGO;
    Ref<SceneObject> MusicCheckGO;
    Ref<SceneObject> ReceiveEarningCheckGO;
    Ref<SceneObject> MaintainEquipCheckGO;

    Ref<Label> ShowLanguage;
    Ref<ChoicePanel> languages;

    /// The price in cash; the first change is free.
    static int32_t ChangeNameCost();

    void OnModifyNicknameBtnClick();
    void OnLogoutBtnClick();
    void OnBindWalletAddressBtnClick();
    void OnWalletAddressClick();
    void OnModifyTransactionPasswordBtnClick();
    void OnModifyLoginPasswordBtnClick();
    void OnSoundCheck();
    void OnMusicCheck();
    void OnReceiveEarningCheck();
    void OnMaintainEquipCheck();
    void OnPopUserAreaRecordBtnClick();

    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFocus() override;

private:
    void Flip(bool& setting);
    void ShowSettings();
    void OnSelectAreaAccountEntryClick(size_t index);

    QZ::Language currentSelectLang = QZ::Language::Unknown;
    QZ::Language OriginLanguage = QZ::Language::Unknown;
};

}  // namespace game
