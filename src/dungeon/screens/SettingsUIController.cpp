/*
 * Runs the settings screen's switches for ambience, music, effects and motion, and its exit,
 * message and support buttons. OnStarted copies the saved mute flags into members, a click flips
 * one member, applies it to the AudioManager and redraws, and OnDestroyed writes the members back
 * to UserData. Motion takes a shorter path: it is read in OnCreated and saved on every click. The
 * exit button depends on the tutorial quest and the game state, so it is refreshed both at the
 * start and on game state events.
 */
#include "dungeon/screens/SettingsUIController.h"

#include "content/texts/Localizer.h"
#include "dungeon/hud/modal/UIModalModel.h"
#include "dungeon/quests/QuestLog.h"
#include "dungeon/quests/QuestModel.h"
#include "engine/base/Describe.h"
#include "engine/device/Desktop.h"
#include "engine/ui/placement/Grid.h"
#include "engine/ui/widgets/Label.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"
#include "shell/events/EventManager.h"
#include "shell/events/GameStateEvents.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "shell/settings/UserData.h"
#include "shell/util/development/DebugSystem.h"
#include "shell/util/objects/GameUtils.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

DESCRIBE_MEMBERS(SettingsUIController, _ambienceLabel, _musicLabel, _sfxLabel, _motionBtnLabel, _ambienceBtn, _musicBtn,
                 _sfxBtn, _motionBtn, _grid, _characterBtn, _exitBtn, _exitButtonLabel, _motdButton, OnAmbienceBtnClick,
                 OnMusicBtnClick, OnSfxBtnClick, OnMotionBtnClick, OnExitDungeonClick, OpenMOTDPanel,
                 OpenSupportInWebBrowser, OnChangeHeroClick, OnCustomizeClick)

constexpr eSoundFolders kMusic = eSoundFolders::Music | eSoundFolders::UIMusic;
// The effects switch covers the interface sounds too, so the single flag _isSfxMute stands for
// both folders.
constexpr eSoundFolders kEffects = eSoundFolders::SFX | eSoundFolders::UI;

void SettingsUIController::OnCreated() {
    _isMotionEnabled = UserData::Instance().MotionEnabled;
    // The listener leads to UpdateExitButton, which uses none of the mute flags, so an event may
    // arrive before OnStarted has read them.
    EventManager::AddListener(this, &SettingsUIController::OnGameStateChanged);
}

void SettingsUIController::OnStarted() {
    const UserData& settings = UserData::Instance();
    _isAmbienceMute = settings.IsAmbienceMute;
    _isMusicMute = settings.IsMusicMute;
    _isSfxMute = settings.IsSfxMute;
    // Set once the three flags hold the saved values. Before that they are all false, and saving
    // them would clear the player's mutes.
    _hasReadSettings = true;
    UpdateSettingUI();
}

void SettingsUIController::OnDestroyed() {
    // A screen that was never shown has no settings to save.
    if (!_hasReadSettings) return;
    UserData& settings = UserData::Instance();
    settings.IsAmbienceMute = _isAmbienceMute;
    settings.IsMusicMute = _isMusicMute;
    settings.IsSfxMute = _isSfxMute;
    settings.SerializePrefs();
}

// The switches

void SettingsUIController::SwitchSound(bool& isMute, eSoundFolders folders) {
    // isMute refers to one of the three members, so the flip is what DrawSoundSwitches reads below
    // and OnDestroyed saves later. For example, a click on music turns _isMusicMute from false to
    // true, mutes Music and UIMusic, and draws the switch red.
    isMute = !isMute;
    // No earlier volume is remembered here, so unmuting asks for the default one.
    if (isMute) AudioManager::Instance().SetUserVolumeMute(folders);
    else AudioManager::Instance().RevertUserVolumeToDefault(folders);
    DrawSoundSwitches();
}

void SettingsUIController::OnAmbienceBtnClick() {
    SwitchSound(_isAmbienceMute, eSoundFolders::Ambience);
}

void SettingsUIController::OnMusicBtnClick() {
    SwitchSound(_isMusicMute, kMusic);
}

void SettingsUIController::OnSfxBtnClick() {
    SwitchSound(_isSfxMute, kEffects);
}

void SettingsUIController::OnMotionBtnClick() {
    _isMotionEnabled = !_isMotionEnabled;
    UserData::Instance().MotionEnabled = _isMotionEnabled;
    // OnDestroyed does not write the motion flag back, so it has to be saved here.
    UserData::Instance().SerializePrefs();
    DrawSwitch(_motionBtnLabel, _motionBtn, _isMotionEnabled);
}

// Takes "on" and not "mute", which is why the sound flags are negated by the caller while the
// motion flag is passed as it is. A missing label or button is skipped, and the other one is still
// drawn.
void SettingsUIController::DrawSwitch(const Ref<Label>& label, const Ref<SceneObject>& button, bool isOn) {
    if (label) label->SetText(QZ::Localizer::GetString(isOn ? "ID_DUNGEON_ON" : "ID_DUNGEON_OFF"));
    if (button) GameUtils::UpdateImageButtonSprite(*button, isOn ? "Blue" : "Red");
}

void SettingsUIController::DrawSoundSwitches() {
    DrawSwitch(_ambienceLabel, _ambienceBtn, !_isAmbienceMute);
    DrawSwitch(_musicLabel, _musicBtn, !_isMusicMute);
    DrawSwitch(_sfxLabel, _sfxBtn, !_isSfxMute);
}

// Leaving

bool SettingsUIController::IsTutorialFinished() {
    // This one quest stands for the whole tutorial: the exit button, the message button and the
    // leave warning all depend on it.
    return QuestLog::IsQuestComplete(QuestCatalog::Instance().GetModel("A1_Q3_ShieldsUp"));
}

void SettingsUIController::OnGameStateChanged(const GameStateChangedEvent& event) {
    // The state in the event is only logged. UpdateExitButton asks GetGameState() itself, so the
    // label follows what that returns at this moment.
    DebugSystem::Log("GAME STATE: " + ToText(event.newState));
    UpdateExitButton();
}

void SettingsUIController::UpdateExitButton() {
    const bool isShown = IsTutorialFinished();
    if (_exitBtn) _exitBtn->SetActive(isShown);
    // A hidden button keeps its old text. In states other than the two below, a shown one does
    // too.
    if (!isShown || !_exitButtonLabel) return;
    const auto state = GetGameState();
    if (state == eGameState::Overworld) _exitButtonLabel->SetText(QZ::Localizer::GetString("ID_DUNGEON_TO_MENU"));
    if (state == eGameState::Dungeon) _exitButtonLabel->SetText(QZ::Localizer::GetString("ID_DUNGEON_TO_OVERWORLD"));
}

void SettingsUIController::UpdateSettingUI() {
    if (_characterBtn) _characterBtn->SetActive(true);
    UpdateExitButton();
    if (_motdButton) _motdButton->SetActive(IsTutorialFinished());
    DrawSoundSwitches();
    DrawSwitch(_motionBtnLabel, _motionBtn, _isMotionEnabled);
    // Comes after the buttons have been shown or hidden, so that the grid can arrange the ones
    // that are left.
    if (_grid) _grid->Reposition();
}

void SettingsUIController::OnExitDungeonClick() {
    if (IsTutorialFinished() && GetGameState() == eGameState::Dungeon) ShowLeaveDungeonWarning();
}

void SettingsUIController::ShowLeaveDungeonWarning() {
    UIModalModel model;
    model.visualStyle = eModalVisualStyle::GeneralConfirmation;
    model.textTitle = QZ::Localizer::GetString("ID_DUNGEON_WARNING");
    model.textBody = QZ::Localizer::GetString("ID_DUNGEON_LEAVE_WARNING");
    model.buttons = {{eModalButtons::Accept, QZ::Localizer::GetString("ID_DUNGEON_LEAVE")}};
    // The pressed button is ignored, as Accept is the only one offered above.
    model.action = [](eModalButtons) { UIStack::Instance()->BackStack(); };
    model.CreateAndShow();
}

void SettingsUIController::OpenMOTDPanel() {
    if (auto* ui = UIHierarchyHelper::Instance()) ui->LoadAndPlace("UI/UI_MotD_Container", eUIType::None);
}

void SettingsUIController::OpenSupportInWebBrowser() {
    // The hub is asked for its instance only if it exists. A missing hub and a missing login
    // manager both end as null, and the click then does nothing.
    auto* login = QZ::Lumox::Hub::Exists() ? QZ::Lumox::Hub::Instance().GetManager<QZ::Lumox::LoginManager>() : nullptr;
    if (!login) return;
    // The callback captures nothing of this screen, so the answer may arrive after the screen has
    // been closed.
    login->GetSupportUrl([](const std::string& error, const std::string& address) {
        if (error.empty()) {
            OpenLink(address);
            return;
        }
        QZ::Debug::LogError("SettingsUIController.OpenSupportInWebBrowser : Error getting URL string : {0}", error);
        eResponseCodeUIExtensions::ShowErrorDialogue(error);
    });
}

}  // namespace game
