#pragma once

#include "shell/audio/SoundEvents.h"
#include "ui/framework/stack/StackableScreen.h"

namespace game {

ENUM(eScreens, Undefined = 0, Inventory, ManageSpirits, EquipSpirits, Any, SpiritPowerupResults)

/// Base of the screens of the dungeons: always full-screen, with a sound of its own, and made for one use. All others
/// derive from UIController.
class CorvaneScreenUI : public StackableScreen {
    DESCRIBE(CorvaneScreenUI, StackableScreen)
public:
    eScreens screenType = eScreens::Undefined;
    /// Heard while the screen shows. There is one such sound at a time, and screens that share it don't restart it.
    eSoundEvent audioEvent = eSoundEvent::None;
    /// Silences the game while the screen is open, also without a sound of its own.
    bool forceDuckSounds = false;

    bool EnstackOnCreate() const override { return true; }
    bool CanAutoBackstack() const override { return true; }
    void Show(bool isShowing) override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;

protected:
    void PostAudioEvent(bool play) const;

private:
    bool DucksSounds() const { return audioEvent != eSoundEvent::None || forceDuckSounds; }
};

}  // namespace game
