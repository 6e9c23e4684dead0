#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

#include <string>

namespace game {

/// What a CorvaneUIPlaySound waits for.
ENUM(SoundTrigger, OnClick = 0, OnMouseOver, OnMouseOut, OnPress, OnRelease, Custom, OnEnabled, OnDisabled)

/// Plays a sound when something happens to its object. A button that is switched off is silent.
class CorvaneUIPlaySound : public Component {
    DESCRIBE(CorvaneUIPlaySound, Component)
public:
    std::string soundEventName = "UI/General/ButtonClick";
    SoundTrigger trigger = SoundTrigger::OnClick;

    void PlaySound() { PlaySound(soundEventName); }
    void PlaySound(const std::string& eventName);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnHover(bool isOver) override;
    void OnPress(bool isPressed) override;
    void OnClick() override;
    void OnSelect(bool isSelected) override;

private:
    bool CanPlay() const;
    void React(bool state, SoundTrigger on, SoundTrigger off);

    /// The last state of a trigger that has two.
    bool isOver = false;
};

}  // namespace game
