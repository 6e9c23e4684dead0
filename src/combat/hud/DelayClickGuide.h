#pragma once

#include "core/Names.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Panel.h"

namespace game {

class ParticleSystemUIComponent;

/// Points at a button if the player hasn't pressed any button of a set for a while. A forced guide also covers the
/// screen with its own widget and collider, and passes a click there on to the button.
class DelayClickGuide : public Component {
    DESCRIBE(DelayClickGuide, Component)
public:
    enum class eState { Idle, Waiting, Playing };

    Ref<ParticleSystem> guideFX;
    Ref<Panel> uiPanel;
    Ref<SceneObject> background;
    /// Pauses the countdown.
    bool Paused = false;

    eState State() const { return state; }
    /// Refused with a warning unless the guide is idle and there are buttons.
    void StartGuide(std::vector<Ref<Button>> ctrls, int highlight, float delay, bool force);
    void ClearGuide();
    /// Only hides the pointer.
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
