#pragma once

#include "engine/scene/Component.h"
#include "engine/stage/Collider.h"
#include "engine/ui/Label.h"
#include "ui/framework/view3d/ParticleSystemUIComponent.h"

#include <optional>

namespace game {

/// Base of the coins that float over a mine. One flies in, bobs until it is touched, and then flies to the balance or
/// fades where it is.
class CoinBubble : public Component {
    DESCRIBE(CoinBubble, Component)
public:
    /// Optional; plays while the bubble is there.
    Ref<ParticleSystemUIComponent> particlUI;
    Ref<Widget> spt;
    Ref<Label> valueLabel;
    /// Enabled only while the bubble rests.
    Ref<BoxCollider> trigger;

    // Set by its view.
    /// Its number among the view's bubbles.
    int32_t id = 0;
    Ref<SceneObject> touchToPoint;
    /// Where it comes from and where it rests, in the world.
    Vec3 hidePos{0};
    Vec3 desPos{0};
    /// The show point that it holds; -1 for none.
    int32_t useIndexPoint = -1;

    bool IsShown() const { return isShow; }
    bool IsLeaving() const { return isFadeOut; }
    /// Shown, and neither touched nor leaving.
    bool IsWaiting() const { return isShow && !isTouch && !isFadeOut; }

    /// Does nothing when it is shown already.
    void Show();
    virtual void Hide();

    void OnFrame() override;

protected:
    void SetAmount(double value);
    /// Holds the bubble still. False, with a message, when the player has no room for more coins.
    bool AcceptTouch();
    /// Makes a touched bubble touchable again.
    void AllowTouch() { isTouch = false; }
    /// Frees the show point. False unless it is this bubble's id and the bubble is still there.
    bool BeginToLeave(int32_t cellId);
    void FlyToBalance();
    void OnPastFadeOut(int32_t cellId);

private:
    void AnimationEnd();
    void SetOpacity(float opacity);

    bool isShow = false;
    bool isTouch = false;
    bool isFadeOut = false;
    /// In game time. A time rather than a task, since the view may be switched off meanwhile.
    std::optional<double> hideAt;
};

}  // namespace game
