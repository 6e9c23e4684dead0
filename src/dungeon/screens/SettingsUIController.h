#pragma once

#include "shell/audio/AudioManager.h"
#include "ui/framework/stack/CorvaneScreenUI.h"

namespace engine {
class Grid;
class Label;
}  // namespace engine

namespace game {

struct GameStateChangedEvent;

/// The settings screen of the dungeons: sound, motion, and the buttons for leaving. Sound settings are saved when the
/// screen closes.
class SettingsUIController : public CorvaneScreenUI {
    DESCRIBE(SettingsUIController, CorvaneScreenUI)
public:
    Ref<Label> _ambienceLabel;
    Ref<Label> _musicLabel;
    Ref<Label> _sfxLabel;
    Ref<Label> _motionBtnLabel;
    Ref<SceneObject> _ambienceBtn;
    Ref<SceneObject> _musicBtn;
    Ref<SceneObject> _sfxBtn;
    Ref<SceneObject> _motionBtn;
    Ref<Grid> _grid;
    Ref<SceneObject> _characterBtn;
    Ref<SceneObject> _exitBtn;
    Ref<Label> _exitButtonLabel;
    Ref<SceneObject> _motdButton;

    void OnAmbienceBtnClick();
    void OnMusicBtnClick();
    void OnSfxBtnClick();
    void OnMotionBtnClick();
    /// Only shows a warning about what the player loses by leaving.
    void OnExitDungeonClick();
    void OpenMOTDPanel();
    void OpenSupportInWebBrowser();
    void OnChangeHeroClick() {}
    void OnCustomizeClick() {}

    bool ShowUIBlocker() const override { return true; }
    bool IsFullscreen() const override { return false; }

    void OnCreated() override;
    void OnStarted() override;
    void OnDestroyed() override;

private:
    void OnGameStateChanged(const GameStateChangedEvent& event);
    void SwitchSound(bool& isMute, eSoundFolders folders);
    static void DrawSwitch(const Ref<Label>& label, const Ref<SceneObject>& button, bool isOn);
    void DrawSoundSwitches();
    void UpdateExitButton();
    void UpdateSettingUI();
    void ShowLeaveDungeonWarning();
    static bool IsTutorialFinished();

    bool _isMusicMute = false;
    bool _isAmbienceMute = false;
    bool _isSfxMute = false;
    bool _isMotionEnabled = false;
    bool _hasReadSettings = false;
};

}  // namespace game
