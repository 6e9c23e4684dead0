#pragma once

#include "dungeon/hud/UITemporaryPanel.h"
#include "ui/framework/stack/StackableScreen.h"

namespace game {

/// Lifts some controls out of a darkened screen while it lies on the screen stack, which locks out all others:
///
///     TutorialControlSet& controls = TutorialControlSet::Create(0.5f, 1);
///     controls.AddControls({button, pointer});
///     UIStack::Instance()->EnStack(controls, false);
///
/// It is gone when it has left the stack.
class TutorialControlSet : public StackableScreen {
    DESCRIBE(TutorialControlSet, StackableScreen)
public:
    /// How dark the rest gets, and in how many seconds instructions and pointers appear.
    static TutorialControlSet& Create(float blockerAlpha, float fadeInTime);

    /// The later ones lie over the earlier. Nulls are skipped.
    void AddControls(const std::vector<SceneObject*>& objects);

    bool EnstackOnCreate() const override { return true; }
    bool Visibility() const override { return false; }
    /// Not by the back key in the frame in which it was pressed.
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
