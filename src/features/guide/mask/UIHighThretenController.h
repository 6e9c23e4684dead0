#pragma once

#include "ui/framework/stack/UIController.h"

namespace game {

/// Shows a warning above a dangerous enemy, until the player touches the screen.
class UIHighThretenController : public UIController {
    DESCRIBE(UIHighThretenController, UIController)
public:
    Ref<SceneObject> m_TipObj;

    /// Loads the warning at the first call. Throws if there is no UI yet.
    static UIHighThretenController& Instance();

    /// The position is relative to the middle of the screen.
    void Play(const Vec3& position, const Delegate<void()>& callback);
    void OnClick() override;

private:
    Delegate<void()> onFinish;
};

}  // namespace game
