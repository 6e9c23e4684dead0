#include "ui/framework/screens/LoadingLogic.h"

#include "content/assets/Assets.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "core/util/Version.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "engine/frame/Clock.h"
#include "engine/stage/looks/Texture.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "engine/window/Program.h"
#include "service/EndPoint.h"
#include "service/Hub.h"
#include "shell/events/EventManager.h"
#include "ui/common/util/ZVUIUtil.h"
#include "ui/framework/screens/DownloadText.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

using namespace QZ;
using Localizer::GetString;

DESCRIBE_MEMBERS(LoadingLogic, SplashScreen, SplashLabel, SplashTexture, WarningScreen, VersionLabel, LoadingScreen,
                 LoadingLabel, LoadingTexture, BlockPanel, UpdateAskScreen, UpdateSizeLabel, LoadingTextureResources,
                 SplashTextureResource, UpdateProgressSpeed, UIBar, UIBarLabel, OnSureUpdateClick, OnCancelUpdateClick)

// Texts

std::string GetLoadingTips() {
    constexpr int kMostTips = 100;
    constexpr int kTries = 3;
    int number = GetRandom().Range(0, kMostTips);
    // There may be fewer tips, and these have the low numbers.
    for (int i = 0; i < kTries; ++i, number /= 2) {
        const std::string id = "ID_LOADING_TIPS_" + std::to_string(number);
        if (Localizer::HasString(id)) return GetString(id);
        if (number == 0) break;
    }
    return "";
}

void LoadingLogic::ShowTexts() {
    const std::string download = showsDownloading ? GetDownloadingText() : "";
    // Between scenes there is a tip, unless the player waits for a download.
    if (!showsSplash && !showsDownloading) return;
    (showsSplash ? SplashLabel : LoadingLabel)->SetText(download.empty() ? loadingText.Next() : download);
}

// Splash screen and scene change

static void ShowPicture(TextureWidget& widget, const std::string& path) {
    if (!widget.GetTexture() && !path.empty()) widget.SetTexture(LoadAsset<Texture>(path));
}

void LoadingLogic::SetLoadingScreen(bool showSplash, bool showDownloading, bool showBlock) {
    showsDownloading = showDownloading;
    showsSplash = showSplash && !showBlock;
    isLeft = false;
    loadingText.Restart();
    SplashScreen->SetActive(showsSplash);
    LoadingScreen->SetActive(!showsSplash);
    BlockPanel->SetActive(showBlock);
    if (showsSplash) {
        VersionLabel->SetText(Version::GetFullVersion());
        return ShowPicture(*SplashTexture, SplashTextureResource);
    }
    constexpr float kPatience = 30;
    outTimer = kPatience;
    LoadingLabel->SetText(GetLoadingTips());
    if (!LoadingTextureResources.empty()) {
        const int index = GetRandom().Range(0, static_cast<int>(LoadingTextureResources.size()));
        ShowPicture(*LoadingTexture, LoadingTextureResources[index]);
    }
    progress.Stop();
    progress = StartTask(UpdateProgress());
}

void LoadingLogic::ShowProgress(float value) {
    UIBar->SetValue(value);
    ZVUIUtil::SetText(UIBarLabel.Get(), Format("{0}%", static_cast<int>(value * 100)));
}

/// Nobody knows how far loading is. The bar shows at least that it goes on.
Task LoadingLogic::UpdateProgress() {
    ShowProgress(0);
    while (UIBar->GetValue() < 1) {
        co_await Seconds(0.5f);
        const float value = UIBar->GetValue();
        const float step = GetRandom().Range(4.0f, UpdateProgressSpeed);
        ShowProgress(std::min(value + step / (value >= 0.8f ? 100 : 60), 1.0f));
    }
    Debug::Log("UpdateProgress ok");
}

Task LoadingLogic::ShowWarningScreen() {
    LoadingScreen->SetActive(false);
    WarningScreen->SetActive(true);
    co_await Seconds(2);
    WarningScreen->SetActive(false);
}

Task LoadingLogic::ShowUpdateAskScreen() {
    UpdateSizeLabel->SetText(GetDownloadSizeText());
    SplashLabel->SetText("");
    LoadingLabel->SetText("");
    UpdateAskScreen->SetActive(true);
    while (!hasAgreedToUpdate) co_await NextFrame();
}

void LoadingLogic::OnSureUpdateClick() {
    hasAgreedToUpdate = true;
    UpdateAskScreen->SetActive(false);
}

void LoadingLogic::OnCancelUpdateClick() {
    EndProgram();
}

// Opening and closing

void LoadingLogic::OnFrame() {
    if (!isLeft) ShowTexts();
    if (!std::exchange(isWarmedUp, true)) {
        if (auto* panel = GetSceneObject().Get<Panel>()) panel->SetAlpha(1);
        std::exchange(onReady, {})();
    }
    if (!showsSplash && outTimer > 0) WatchTime();
}

/// A slow server may need half a minute for the login alone, which ends by itself.
static bool IsLoggingIn() {
    if (!Lumox::Hub::Exists()) return false;
    Lumox::Hub& hub = Lumox::Hub::Instance();
    return hub.State() != Lumox::HubState::Connected && hub.ApiEndPoint().ServiceActive();
}

void LoadingLogic::WatchTime() {
    // A message over this screen, such as that of a refused battle, waits for the player.
    const UIStack& stack = *UIStack::Instance();
    const bool isAsking = stack.IsAsking() && !stack.IsTop(*this);
    if (isAsking || IsLoggingIn()) return;
    outTimer -= GetClock().delta;
    if (outTimer > 0) return;
    outTimer = 0;
    Debug::LogError("LoadingLogic.Update: loading timedout");
    // A plain logout would lead back to the login without a word.
    if (Lumox::Hub::Exists()) Lumox::Hub::Instance().FatalError(GetString("ID_FSM_SCENE_LOAD_FAILED"), true);
}

Task LoadingLogic::OnAddToStack() {
    LoadingLabel->SetText("");
    SplashLabel->SetText("");
    co_return;
}

static void ReleasePicture(TextureWidget& widget) {
    if (Texture* picture = widget.GetTexture()) Assets::Unload(picture);
    widget.SetTexture(nullptr);
    // The screen is seen until the next scene has been drawn, and the window marks widgets without a texture.
    widget.SetEnabled(false);
}

Task LoadingLogic::OnRemoveFromStack() {
    // Stays above the screens that open while it fades out.
    constexpr int kAboveAll = 5000;
    for (Panel* panel : GetSceneObject().GetAllBelow<Panel>(Search::All)) panel->sortingOrder += kAboveAll;
    isLeft = true;
    outTimer = 0;
    LoadingLabel->SetText("");
    SplashLabel->SetText("");
    ShowProgress(1);
    ReleasePicture(*LoadingTexture);
    ReleasePicture(*SplashTexture);
    Destroy(&GetSceneObject());
    EventManager::Raise(HideLoadingFinishedEvent());
    co_return;
}

}  // namespace game
