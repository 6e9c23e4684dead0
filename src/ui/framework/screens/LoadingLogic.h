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

/// The loading screen, which UIStack::ShowLoadingScreen shows. It has two faces: the splash screen of the start, with
/// the version and how the downloads come along, and the one between scenes, with a picture and a tip. Loading that
/// never ends leads back to the login.
class LoadingLogic : public StackableScreen {
    DESCRIBE(LoadingLogic, StackableScreen)
public:
    /// Comes once, with the first frame that shows the screen.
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

    /// Whether the game should come in with a fade behind it, as its last HideLoadingScreen has asked.
    bool Fade = false;

    bool IsWarmedUp() const { return isWarmedUp; }
    /// With the block panel it is always the face between scenes.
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
    /// Another screen is in front, or this one goes: its texts stay as they are.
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
