#pragma once

#include "engine/frame/Task.h"
#include "engine/scene/SceneObject.h"
#include "shell/performance/PerformanceInfo.h"

namespace game {

/// Sets up the post effects that its scene wants, as far as the device's profile allows them.
class PostFXInit : public Component {
    DESCRIBE(PostFXInit, Component)
public:
    /// Any number of flags: "Bloom, Vignette".
    ePOSTFX fxs{};

    /// Lays the overlay that imitates the vignette over the HUD.
    void ShowFakefx();
    static void HideFakefx();

    void OnEnabled() override;
    void OnDisabled() override { HideFakefx(); }

private:
    Task ChooseEffects();
    void DownloadResult(const std::string& assetname, SceneObject* go, bool bSuccessed);
};

}  // namespace game
