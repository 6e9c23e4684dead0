#pragma once

#include "dungeon/hud/SpriteFader.h"
#include "engine/base/Delegate.h"

#include <string>

namespace engine {
class Camera;
class Label;
class UIRoot;
}  // namespace engine

namespace game {

/// Tells a part of the story in a text that moves up the screen.
class ScrollingTextHUDLogic : public Component {
    DESCRIBE(ScrollingTextHUDLogic, Component)
public:
    /// Gets how far the text got; 1 or more when it has left the screen.
    using ScrollEndDelegate = Delegate<void(float)>;

    /// Seconds.
    static constexpr float YScrollTime = 20;

    Ref<SceneObject> textLabelObject;

    /// The one that started last, or null.
    static ScrollingTextHUDLogic* Instance();

    /// Shows a text of the GlobalStringData for so many seconds. A text that still moves ends first. False if there is
    /// no such text.
    bool StartScroll(const std::string& stringTableKey, float newTime, const ScrollEndDelegate& callback);
    /// The text moves on while it fades.
    void EndScroll(float fadeOutTime);

    bool IsActive() const { return _textLabelFader.IsActive(); }
    /// 0 while there is no text.
    float CalculateCompletion() const;
    float CalculateCompletionPerCent() const { return CalculateCompletion() * 100; }
    /// How far the text moves until it has passed the upper edge, in pixels.
    float CalculateCompletionDistance() const;

    void OnEnabled() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    void Scroll();
    void SetTextPosition(float yScreenPosition);
    void End(float completion);

    Ref<Label> _textLabel;
    SpriteFader _textLabelFader;
    /// Above the lower edge, in pixels.
    float _yScreenPosition = 0;
    /// The part of the whole way that it moves in a second.
    float _speedPerSecond = 1 / YScrollTime;
    Ref<UIRoot> _root;
    ScrollEndDelegate _onScrollEnd;
};

}  // namespace game
