#pragma once

#include "render/settings/RenderSettings.h"

#include <map>

namespace game {

/// Knows the render settings of the loaded levels by name, and blends from the look in force to the one activated:
///
///     settings->SetActiveRenderSettings("DarkRenderSettings");
///     settings->SetActiveRenderSettings(settings->defaultSettings);
class RenderSettingsManager : public Component {
    DESCRIBE(RenderSettingsManager, Component)
public:
    /// Null when the program ends.
    static RenderSettingsManager* Instance();

    /// The name of the scene's own look; empty when it has none.
    std::string defaultSettings;

    bool HasRenderSettings(const std::string& name) const { return Find(name) != nullptr; }
    /// Activates a look for good.
    void SetActiveRenderSettings(const std::string& name) { ActivateRenderSettings(name, -1); }
    /// A positive duration lays the look over the active ones for so many seconds, a negative one replaces them all,
    /// and 0 withdraws it.
    void ActivateRenderSettings(const std::string& name, float duration);
    /// The look in force, which may be half-way through a blend.
    const RenderLook& GetCurrentRenderSettings() const { return _toBlendRenderSettings; }

    void Register(RenderSettings& renderSettings);
    void UnRegister(RenderSettings& renderSettings);

    /// Eases in from one value to another as x goes from 0 to 1.
    static float CosLerp(float from, float to, float x);

    void OnFrame() override;

private:
    struct ActiveRenderSettingsItem {
        std::string name;
        double startTime = 0;
        float duration = -1;
    };

    const RenderSettings* Find(const std::string& name) const;
    void SwitchTo(const RenderSettings& settings);
    void ActivateTopItem();
    /// True if the top entry was among those removed.
    bool RemoveActiveItems(const std::string& name);
    /// True if any was removed.
    bool RemoveTimeoutActiveItems();

    std::map<std::string, Ref<RenderSettings>> _renderSettings;
    /// The last entry is the top.
    std::vector<ActiveRenderSettingsItem> _activeRenderSettings;
    RenderLook _toBlendRenderSettings;
    /// The start and the destination of the running blend.
    RenderLook _lastRenderSettings;
    RenderLook _currentRenderSettings;
    float _blendTime = 0;
    bool isBlending = false;
};

}  // namespace game
