/*
 * Picks the post effects for a scene one frame after the component is enabled: those that are both
 * flagged in fxs and listed in the current profile. FakeVignette is taken out of that list and
 * shown as an overlay in the UI, while the rest goes to PostFXManager. The overlay is shared by
 * all instances through fakeUI, so disabling one of them removes it for the others too.
 */
#include "render/post/PostFXInit.h"

#include "content/bundles/AssetManager.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "render/post/PostFXManager.h"
#include "shell/events/GameStateEvents.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "shell/performance/PerformanceManager.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(PostFXInit, fxs)

static Global<Ref<SceneObject>> fakeUI;

void PostFXInit::OnEnabled() {
    StartTask(ChooseEffects());
}

/// In the first frame, when the level's camera is there. A level that is shown again has lost its overlay.
Task PostFXInit::ChooseEffects() {
    co_await NextFrame();
    const PerformanceManager& performance = PerformanceManager::Instance();
    const EnvironmentInfo* view = performance.FlowEnvironmentInfo();
    const EnvironmentInfo* current = performance.CurrentEnvironmentInfo();
    if (!current || (GetGameFlow() && !view)) co_return;

    using enum ePOSTFX;
    std::vector<ePOSTFX> effects;
    for (ePOSTFX effect : {Bloom, Vignette, Vignette2, FakeVignette, ColorGrade, ToneMap, Warp, RadialBlur}) {
        const bool isWanted = (int(fxs) & int(effect)) != 0;
        if (isWanted && std::ranges::count(current->postFX, effect) > 0) effects.push_back(effect);
    }
    if (std::erase(effects, FakeVignette) > 0) ShowFakefx();
    const ePOSTFX_QUALITY quality = view ? view->postFXQuality : ePOSTFX_QUALITY::Off;
    // Low leaves the manager as it is, whereas Off, which also stands in for a missing view, makes
    // Init switch the effects off.
    if (quality != ePOSTFX_QUALITY::Low) PostFXManager::Instance().Init(Camera::GetMain(), quality, effects);
}

void PostFXInit::ShowFakefx() {
    if (*fakeUI) return (*fakeUI)->SetActive(true);
    // The callback also comes when this scene is gone, since somebody must destroy the new object then.
    const auto onLoaded = [self = Ref(this)](const std::string& name, SceneObject* overlay, bool success) {
        // Of two loads under way at once, the first to arrive becomes the overlay and the second
        // is destroyed.
        if (self && self->IsActiveAndEnabled() && !*fakeUI) self->DownloadResult(name, overlay, success);
        else Destroy(overlay);
    };
    VQ::AssetManager::GetAsset<SceneObject>("UIPostfxFake", onLoaded, {.skipUnload = true});
}

void PostFXInit::DownloadResult(const std::string&, SceneObject* go, bool bSuccessed) {
    if (!bSuccessed) return;
    *fakeUI = go;
    go->SetActive(true);
    if (auto* hierarchy = UIHierarchyHelper::Instance())
        hierarchy->Place(*go, eUIType::HUD_Dynamic, ScreenSide::Center);
}

void PostFXInit::HideFakefx() {
    // Emptied first, so that the next ShowFakefx loads a new overlay instead of waking a destroyed
    // one.
    const Ref<SceneObject> overlay = std::exchange(*fakeUI, nullptr);
    if (!overlay) return;
    overlay->SetActive(false);
    Destroy(overlay.Get());
}

}  // namespace game
