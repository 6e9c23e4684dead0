#pragma once

#include "core/runtime/Action.h"
#include "engine/base/maths/Colour.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/placement/SideAnchor.h"

#include <optional>
#include <string>

namespace engine {
class Animator;
class Label;
class Panel;
}  // namespace engine

namespace game {

/// The window that explains a step of the tutorial. There is one at a time, at the lower edge or in the middle of the
/// screen. Its animation fades it by `uiColor`, and reports back through ReplaceDialogue and FadeOutEnded.
class TutorialInstructionsUI : public Component {
    DESCRIBE(TutorialInstructionsUI, Component)
public:
    Ref<Label> instructionsLabel;
    Ref<Animator> fadeAnimation;
    /// Shown while a tap dismisses the window.
    Ref<SceneObject> dismissArrow;
    Colour uiColor = Colour::white;
    QZ::Action<> onDismiss;

    /// If the window is already open, only its text is replaced; if it is at the other position, it is closed first.
    /// The offset is ignored.
    static void ShowInstructions(const std::string& text, ScreenSide side, const Vec2& offset, bool isNarrow,
                                 bool isDismissable, const QZ::Action<>& onDismiss);
    /// The duration is that of the window's animation, not fadeOutTime.
    static void HideInstructions(float fadeOutTime);
    /// The current window, or null.
    static TutorialInstructionsUI* Current();

    void SetInstructions(const std::string& text, bool isDismissable, const QZ::Action<>& onDismiss);
    void FadeOut(float fadeOutTime);
    void InterruptFadeOut();
    void OnClick() override;

    /// For the animation: the window can show its next text.
    void ReplaceDialogue();
    void FadeOutEnded() { _fadeOutEnded = true; }

    void OnCreated() override;
    void OnFrame() override;

private:
    static void CreateWindow(const std::string& text, ScreenSide side, bool isNarrow, bool isDismissable,
                             const QZ::Action<>& onDismiss);
    static Task CreateWindowLater(std::string text, ScreenSide side, bool isNarrow, bool isDismissable,
                                  QZ::Action<> onDismiss);
    void SetDismissable(bool isDismissable);
    Task RunFadeOut();
    void CheckForTap();

    ScreenSide _side = ScreenSide::Center;
    bool _canDismiss = false;
    bool _interruptFadeOut = false;
    bool _fadeOutEnded = false;
    bool _touchDown = false;
    Ref<Panel> _panel;
    std::optional<std::string> _replaceDialogueText;
    TaskHandle _fadeOut;
};

}  // namespace game
