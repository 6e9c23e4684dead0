#pragma once

#include "dungeon/hud/fight/SpriteFader.h"
#include "engine/base/Delegate.h"

#include <string>

namespace engine {
class Camera;
class Label;
class UIRoot;
}  // namespace engine

namespace game {

/// Shows a part of the story as a text that scrolls up the screen.
class ScrollingTextHUDLogic : public Component {
    DESCRIBE(ScrollingTextHUDLogic, Component)
public:
    /// Gets the progress of the text; 1 or more if it has left the screen.
    using ScrollEndDelegate = Delegate<void(float)>;

    /// Seconds.
    static constexpr float YScrollTime = 20;

    Ref<SceneObject> textLabelObject;

    /// The component that started last, or null.
    static ScrollingTextHUDLogic* Instance();

    /// Scrolls a text of the GlobalStringData within this many seconds. Ends the previous text first. False if there is
    /// no such text.
    bool StartScroll(const std::string& stringTableKey, float newTime, const ScrollEndDelegate& callback);
    /// Fades the text out while it continues to scroll.
    void EndScroll(float fadeOutTime);

    bool IsActive() const { return _textLabelFader.IsActive(); }
    /// 0 while there is no text.
    float CalculateCompletion() const;
    float CalculateCompletionPerCent() const { return CalculateCompletion() * 100; }
    /// The distance until the text has passed the upper edge, in pixels.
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
    /// The fraction of the whole distance that it scrolls in one second.
    float _speedPerSecond = 1 / YScrollTime;
    Ref<UIRoot> _root;
    ScrollEndDelegate _onScrollEnd;
};

}  // namespace game
