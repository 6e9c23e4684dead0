#pragma once

#include "core/runtime/Action.h"
#include "shell/events/GameEvent.h"
#include "ui/framework/screens/LoadingText.h"
#include "ui/framework/stack/StackableScreen.h"

#include <string>
#include <vector>

namespace engine {
class Label;
class ProgressBar;
class TextureWidget;
}  // namespace engine

namespace game {

/// The loading screen is gone, and the game can be seen.
struct HideLoadingFinishedEvent : GameEvent {};

/// The loading screen, which UIStack::ShowLoadingScreen shows. It has two looks: the splash screen at the start, with
/// the version and the progress of the downloads, and the one between scenes, with a picture and a tip. A timeout leads
/// back to the login.
class LoadingLogic : public StackableScreen {
    DESCRIBE(LoadingLogic, StackableScreen)
public:
    /// Called once, in the first frame that shows the screen.
    QZ::Action<> onReady;

    Ref<SceneObject> SplashScreen;
    Ref<Label> SplashLabel;
    Ref<TextureWidget> SplashTexture;
    Ref<SceneObject> WarningScreen;
    Ref<Label> VersionLabel;
    Ref<SceneObject> LoadingScreen;
    Ref<Label> LoadingLabel;
    Ref<TextureWidget> LoadingTexture;
    Ref<SceneObject> BlockPanel;
    Ref<SceneObject> UpdateAskScreen;
    Ref<Label> UpdateSizeLabel;
    /// Paths of pictures, one of which is shown while the game loads.
    std::vector<std::string> LoadingTextureResources;
    std::string SplashTextureResource;
    /// The bar moves by itself, each half second by up to so much.
    float UpdateProgressSpeed = 20;
    Ref<ProgressBar> UIBar;
    Ref<Label> UIBarLabel;

    /// True if the game should fade in afterwards, as the last HideLoadingScreen has asked.
    bool Fade = false;

    bool IsWarmedUp() const { return isWarmedUp; }
    /// With showBlock it is always the look between scenes.
    void SetLoadingScreen(bool showSplash, bool showDownloading, bool showBlock);
    Task ShowWarningScreen();
    Task ShowUpdateAskScreen();
    void OnSureUpdateClick();
    void OnCancelUpdateClick();

    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFocus() override { isLeft = false; }
    void OnBlur() override { isLeft = true; }
    void OnFrame() override;

private:
    void ShowTexts();
    void WatchTime();
    Task UpdateProgress();
    void ShowProgress(float value);

    bool isWarmedUp = false;
    bool showsSplash = false;
    bool showsDownloading = false;
    /// True while another screen is in front or this one closes; its texts then stay as they are.
    bool isLeft = false;
    bool hasAgreedToUpdate = false;
    /// Seconds until loading counts as failed; 0 for never.
    float outTimer = 0;
    LoadingText loadingText;
    TaskHandle progress;
};

/// Any of the tips for players.
std::string GetLoadingTips();

}  // namespace game
