#pragma once

#include "core/Names.h"
#include "engine/stage/ParticleSystem.h"
#include "engine/ui/Button.h"
#include "engine/ui/Panel.h"

namespace game {

class ParticleSystemUIComponent;

/// Points at a button when the player hasn't pressed any of a set for a while. A forced guide also covers the screen,
/// and takes the click for that button on its own object, which has a widget and a collider for it.
class DelayClickGuide : public Component {
    DESCRIBE(DelayClickGuide, Component)
public:
    enum class eState { Idle, Waiting, Playing };

    Ref<ParticleSystem> guideFX;
    Ref<Panel> uiPanel;
    Ref<SceneObject> background;
    /// Holds the countdown.
    bool Paused = false;

    eState State() const { return state; }
    /// Refused with a warning unless the guide is idle and there are buttons.
    void StartGuide(std::vector<Ref<Button>> ctrls, int highlight, float delay, bool force);
    void ClearGuide();
    /// Only ends the pointer.
    void Stop();

    void OnClick() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void CoverTarget();
    void Play();
    void SetCovering(bool covering);

    eState state = eState::Idle;
    float secondsLeft = 0;
    bool isForced = false;
    std::vector<Ref<Button>> buttons;
    Ref<Button> target;
    Ref<ParticleSystemUIComponent> pointer;
};

}  // namespace game
