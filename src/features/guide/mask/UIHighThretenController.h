#pragma once

#include "ui/framework/stack/UIController.h"

namespace game {

/// Warns of a dangerous enemy, over that enemy's head, until the player touches the screen.
class UIHighThretenController : public UIController {
    DESCRIBE(UIHighThretenController, UIController)
public:
    Ref<SceneObject> m_TipObj;

    /// Loaded at its first use. Throws before there is a UI.
    static UIHighThretenController& Instance();

    /// The position counts from the middle of the screen.
    void Play(const Vec3& position, const Delegate<void()>& callback);
    void OnClick() override;

private:
    Delegate<void()> onFinish;
};

}  // namespace game
