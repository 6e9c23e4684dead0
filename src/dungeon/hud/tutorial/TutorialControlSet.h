#pragma once

#include "dungeon/hud/tutorial/UITemporaryPanel.h"
#include "ui/framework/stack/StackableScreen.h"

namespace game {

/// Highlights some controls by darkening the rest of the screen, and blocks all others, while it is on the screen
/// stack:
///
///     TutorialControlSet& controls = TutorialControlSet::Create(0.5f, 1);
///     controls.AddControls({button, pointer});
///     UIStack::Instance()->EnStack(controls, false);
///
/// It is destroyed when it has left the stack.
class TutorialControlSet : public StackableScreen {
    DESCRIBE(TutorialControlSet, StackableScreen)
public:
    /// The alpha of the darkened rest, and the seconds in which instructions and pointers appear.
    static TutorialControlSet& Create(float blockerAlpha, float fadeInTime);

    /// Later objects are drawn above earlier ones. Null is ignored.
    void AddControls(const std::vector<SceneObject*>& objects);

    bool EnstackOnCreate() const override { return true; }
    bool Visibility() const override { return false; }
    /// False in the frame in which the back key was pressed.
    bool CanAutoBackstack() const override;
    bool IsFullscreen() const override { return false; }
    void Show(bool) override {}
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;

    void OnDestroyed() override { PutBack(); }

private:
    void PutBack();

    std::vector<Ref<SceneObject>> _controls;
    Ref<SceneObject> _inputBlocker;
    Ref<UITemporaryPanel> _tempPanel;
    float _desiredBlockerAlpha = 0;
    float _fadeInTime = 0;
};

}  // namespace game
