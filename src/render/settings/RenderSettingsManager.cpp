/*
 * Keeps registered looks by name and a list of the active ones, whose last entry decides the
 * picture. Activating, withdrawing or expiring an entry leads to SwitchTo, which either applies
 * the new look at once or starts a blend. OnFrame then drops expired entries, advances the blend
 * and sends the result. The blend works on copies of the looks, so it can finish even if the
 * component it came from is destroyed.
 */
#include "render/settings/RenderSettingsManager.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "shell/pools/PoolSingleton.h"

#include <numbers>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(RenderSettingsManager)

RenderSettingsManager* RenderSettingsManager::Instance() {
    return GetPoolSingleton<RenderSettingsManager>();
}

void RenderSettingsManager::Register(RenderSettings& renderSettings) {
    // A second look of the same name replaces the first, which UnRegister takes into account.
    _renderSettings[renderSettings.GetName()] = &renderSettings;
    if (renderSettings.StartActive) defaultSettings = renderSettings.GetName();
}

void RenderSettingsManager::UnRegister(RenderSettings& renderSettings) {
    const std::string& name = renderSettings.GetName();
    // The next level may have taken the name over before this one is unloaded.
    if (Find(name) && Find(name) != &renderSettings) return;
    _renderSettings.erase(name);
    if (defaultSettings == name) defaultSettings.clear();
    if (RemoveActiveItems(name)) ActivateTopItem();
}

const RenderSettings* RenderSettingsManager::Find(const std::string& name) const {
    const auto found = _renderSettings.find(name);
    return found == _renderSettings.end() ? nullptr : found->second.Get();
}

void RenderSettingsManager::ActivateRenderSettings(const std::string& name, float duration) {
    // Handled before the lookup, so a look can be withdrawn even if it is no longer registered.
    // Withdrawing one that isn't on top leaves the picture alone.
    if (duration == 0) {
        if (RemoveActiveItems(name)) ActivateTopItem();
        return;
    }
    // An empty name is ignored quietly, as happens when defaultSettings is activated in a scene
    // without a default.
    if (name.empty()) return;
    const RenderSettings* settings = Find(name);
    if (!settings)
        return Debug::LogError("RenderSettingsManager.ActivateRenderSettings: RenderSettings {0} not exists", name);
    SwitchTo(*settings);
    if (duration < 0) _activeRenderSettings.clear();
    _activeRenderSettings.push_back({name, GetClock().time, duration});
}

void RenderSettingsManager::ActivateTopItem() {
    if (_activeRenderSettings.empty()) return Debug::Log("RenderSettingsManager.ActivateTopItem: active queue empty");
    const std::string& name = _activeRenderSettings.back().name;
    const RenderSettings* settings = Find(name);
    if (!settings) return Debug::LogError("RenderSettingsManager.ActivateTopItem: RenderSettings {0} not exists", name);
    SwitchTo(*settings);
}

void RenderSettingsManager::SwitchTo(const RenderSettings& settings) {
    Debug::Log("RenderSettingsManager: Enabling {0}", settings.GetName());
    // Starts from what is on screen, which may itself be halfway through a blend, so an
    // interruption causes no jump.
    _lastRenderSettings = _toBlendRenderSettings;
    _currentRenderSettings = settings;
    _blendTime = 0;
    // OnFrame divides by BlendInTime, so a blend may only begin when it is above 0.
    isBlending = !settings.StartActive && settings.BlendInTime > 0;
    if (isBlending) return;
    _toBlendRenderSettings = settings;
    _toBlendRenderSettings.ApplyAtSceneLoad();
    _toBlendRenderSettings.ApplyEveryFrame();
}

bool RenderSettingsManager::RemoveActiveItems(const std::string& name) {
    // Has to be read before the erasing, which changes the last entry.
    const bool wasOnTop = !_activeRenderSettings.empty() && _activeRenderSettings.back().name == name;
    std::erase_if(_activeRenderSettings, [&](const auto& item) { return item.name == name; });
    return wasOnTop;
}

bool RenderSettingsManager::RemoveTimeoutActiveItems() {
    const auto hasExpired = [](const auto& item) {
        return item.duration > 0 && GetClock().time - item.startTime > item.duration;
    };
    const size_t count = _activeRenderSettings.size();
    while (!_activeRenderSettings.empty() && hasExpired(_activeRenderSettings.back())) _activeRenderSettings.pop_back();
    return _activeRenderSettings.size() < count;
}

float RenderSettingsManager::CosLerp(float from, float to, float x) {
    // Starts slowly and is fastest at the end: from 0 to 10, an x of 0.5 gives 10 * (1 -
    // cos(45°)), about 2.93.
    return from + (to - from) * (1 - std::cos(x * std::numbers::pi_v<float> / 2));
}

void RenderSettingsManager::OnFrame() {
    // Comes before the blend step, so that a look uncovered by an expiry starts blending within
    // this frame.
    if (RemoveTimeoutActiveItems()) ActivateTopItem();
    if (isBlending) {
        _blendTime += GetClock().delta;
        const float progress = _blendTime / _currentRenderSettings.BlendInTime;
        isBlending = progress < 1;
        // Past its end the curve turns back, so a long last frame would stop short of the destination.
        _toBlendRenderSettings.ApplyBlend(_lastRenderSettings, _currentRenderSettings,
                                          isBlending ? CosLerp(0, 1, progress) : 1);
        _toBlendRenderSettings.ApplyAtSceneLoad();
    }
    // Needed without a blend too, because the RenderGlobals overrides can change at any time.
    _toBlendRenderSettings.ApplyEveryFrame();
}

}  // namespace game
