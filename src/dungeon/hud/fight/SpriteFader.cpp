/*
 * Fades a widget by comparing the clock with a start time and a length, instead of storing the
 * progress. To change a running fade, the start time is moved to where the new fade would have had
 * to begin to look the same now. Update turns the progress into an alpha and ends the fade.
 */
#include "dungeon/hud/fight/SpriteFader.h"

#include "engine/frame/Clock.h"
#include "engine/ui/widgets/Widget.h"

#include <algorithm>

namespace game {

SpriteFader::SpriteFader(Widget* widget) : _sprite(widget) {
    // Matches the initial mode, transparent, in which the object is expected to be hidden.
    SetActive(false);
}

SpriteFader::SpriteFader(SceneObject* object) : SpriteFader(object ? object->Get<Widget>() : nullptr) {}

bool SpriteFader::IsActive() const {
    return _sprite && _sprite->GetSceneObject().IsActiveInTree();
}

void SpriteFader::SetActive(bool active) {
    if (_sprite) _sprite->GetSceneObject().SetActive(active);
}

double SpriteFader::CalculateFakeStartTime(float current, float next) const {
    const double now = GetClock().time;
    // The share already done is kept. At time 10, a fade of 2 s that began at 9 is half done; with
    // a new length of 4 s the start becomes 8, and (10 - 8) / 4 is again one half.
    return now - (now - _startingFadeTime) / current * next;
}

double SpriteFader::CalculateFakeStartTimeForDirectionChange(float current, float next) const {
    const double now = GetClock().time;
    // The share is turned round. If a quarter of a fade-out is done, alpha is 0.75, so a fade-in
    // of 1 s has to start 0.75 s ago. The cap of 1 covers a fade that is overdue but not yet ended
    // by Update.
    return now - (1 - std::min((now - _startingFadeTime) / current, 1.0)) * next;
}

float SpriteFader::CalculateFadeTimeRemaining() const {
    if (_alphaMode == eAlphaMode::opaque || _alphaMode == eAlphaMode::transparent) return 0;
    const auto passed = static_cast<float>(GetClock().time - _startingFadeTime);
    return std::clamp(_fadeLength - passed, 0.f, _fadeLength);
}

void SpriteFader::FadeToOpaque(float time) {
    if (time <= 0) {
        SetActive(true);
        _alphaMode = eAlphaMode::opaque;
        if (_sprite) _sprite->SetAlpha(1);
        return;
    }
    switch (_alphaMode) {
        case eAlphaMode::transparent:
            SetActive(true);
            // Hiding leaves the alpha at its last value, so it has to be cleared before the widget
            // fades in.
            if (_sprite) _sprite->SetAlpha(0);
            _startingFadeTime = GetClock().time;
            _alphaMode = eAlphaMode::fadingToOpaque;
            break;
        case eAlphaMode::fadingToTransparent:
            _startingFadeTime = CalculateFakeStartTimeForDirectionChange(_fadeLength, time);
            _alphaMode = eAlphaMode::fadingToOpaque;
            break;
        case eAlphaMode::fadingToOpaque: _startingFadeTime = CalculateFakeStartTime(_fadeLength, time); break;
        case eAlphaMode::opaque: break;
    }
    // Must stay after the switch, whose calculations need the length of the fade that is being
    // replaced.
    _fadeLength = time;
}

void SpriteFader::FadeToTransparent(float time) {
    if (time <= 0) {
        SetActive(false);
        _alphaMode = eAlphaMode::transparent;
        return;
    }
    switch (_alphaMode) {
        case eAlphaMode::opaque:
            _startingFadeTime = GetClock().time;
            _alphaMode = eAlphaMode::fadingToTransparent;
            break;
        case eAlphaMode::fadingToOpaque:
            _startingFadeTime = CalculateFakeStartTimeForDirectionChange(_fadeLength, time);
            _alphaMode = eAlphaMode::fadingToTransparent;
            break;
        case eAlphaMode::fadingToTransparent: _startingFadeTime = CalculateFakeStartTime(_fadeLength, time); break;
        case eAlphaMode::transparent: break;
    }
    _fadeLength = time;
}

void SpriteFader::Update() {
    // Also stops here while a parent is hidden. The clock runs on, so the fade may be finished
    // when the parent comes back.
    if (!IsActive()) return;
    const auto progress = static_cast<float>((GetClock().time - _startingFadeTime) / _fadeLength);
    if (_alphaMode == eAlphaMode::fadingToOpaque) {
        if (progress > 1) _alphaMode = eAlphaMode::opaque;
        _sprite->SetAlpha(std::min(progress, 1.f));
    } else if (_alphaMode == eAlphaMode::fadingToTransparent) {
        // The last step hides the object instead of setting alpha to 0.
        if (progress < 1) return _sprite->SetAlpha(1 - progress);
        SetActive(false);
        _alphaMode = eAlphaMode::transparent;
    }
}

}  // namespace game
