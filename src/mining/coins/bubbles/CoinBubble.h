#pragma once

#include "engine/scene/Component.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/widgets/Label.h"
#include "ui/framework/view3d/ParticleSystemUIComponent.h"

#include <optional>

namespace game {

/// Base of the coins that float over a mine. A bubble flies to its position and bobs there until it is touched. Then it
/// flies to the balance, or fades without moving.
class CoinBubble : public Component {
    DESCRIBE(CoinBubble, Component)
public:
    /// Optional. Plays while the bubble is shown.
    Ref<ParticleSystemUIComponent> particlUI;
    Ref<Widget> spt;
    Ref<Label> valueLabel;
    /// Enabled only while the bubble is at its resting position.
    Ref<BoxCollider> trigger;

    // Set by the view that owns this bubble.
    /// The bubble's index in that view.
    int32_t id = 0;
    Ref<SceneObject> touchToPoint;
    /// The start and the resting position, in world coordinates.
    Vec3 hidePos{0};
    Vec3 desPos{0};
    /// The index of the occupied point in showPoints; -1 if there is none.
    int32_t useIndexPoint = -1;

    bool IsShown() const { return isShow; }
    bool IsLeaving() const { return isFadeOut; }
    /// True if the bubble is shown, and was neither touched nor is leaving.
    bool IsWaiting() const { return isShow && !isTouch && !isFadeOut; }

    /// Does nothing if the bubble is already shown.
    void Show();
    virtual void Hide();

    void OnFrame() override;

protected:
    void SetAmount(double value);
    /// Stops the bubble and returns true. If the coin balance is at its limit, shows a message and returns false.
    bool AcceptTouch();
    /// Lets the player touch the bubble again.
    void AllowTouch() { isTouch = false; }
    /// Releases the occupied point. Returns false if the id is another bubble's, or if this one is hidden or leaving.
    bool BeginToLeave(int32_t cellId);
    void FlyToBalance();
    void OnPastFadeOut(int32_t cellId);

private:
    void AnimationEnd();
    void SetOpacity(float opacity);

    bool isShow = false;
    bool isTouch = false;
    bool isFadeOut = false;
    /// In game time. Not a task, since that would end if the view is disabled.
    std::optional<double> hideAt;
};

}  // namespace game
