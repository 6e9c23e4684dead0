/*
 * Answers the stack's questions for a simple component: full-screen, no blocker, not closed by the
 * back key, shown and hidden by switching its object on and off. OnAddToStack and
 * OnRemoveFromStack stay pure virtual, so a derived class must supply both.
 */
#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"
#include "ui/framework/stack/IStackableUI.h"

namespace game {

/// A component that the screen stack can hold.
class StackableScreen : public Component, public IStackableUI {
    DESCRIBE(StackableScreen, Component)
public:
    bool EnstackOnCreate() const override { return false; }
    bool ShowUIBlocker() const override { return false; }
    bool Visibility() const override { return GetSceneObject().IsActive(); }
    bool CanAutoBackstack() const override { return false; }
    bool IsFullscreen() const override { return true; }
    bool IsRenderingWorldWhileFullscreen() const override { return false; }
    void Show(bool isShowing) override { GetSceneObject().SetActive(isShowing); }
    void OnFocus() override {}
    void OnBlur() override {}
};

}  // namespace game
