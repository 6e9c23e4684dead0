#pragma once

#include "characters/abilities/AbilityModel.h"
#include "characters/control/AbilityInterfaces.h"

#include <concepts>
#include <memory>

namespace game {

/// Binds an input mode to the class that handles the player's input for such abilities, as a constant of the class's
/// source file:
///
///     static const InputHandlerAttribute binding =
///         InputHandlerAttribute::Of<BoltAbilityInputHandler>(eInputMode::Bolt, {.DoesHandleTargetValidation = true});
class InputHandlerAttribute {
public:
    struct Flags {
        /// The ability ignores the hit of the casting animation.
        bool DoesIgnoreHitEvent = false;
        /// The ability skips its target requirements.
        bool DoesHandleTargetValidation = false;
        bool DoesStartOnButtonPress = false;
    };

    template <std::constructible_from<Ability&> Handler>
    static InputHandlerAttribute Of(eInputMode inputMode, const Flags& flags) {
        return {inputMode, flags, [](Ability& ability) -> std::shared_ptr<IPlayerInputHandler> {
                    return std::make_shared<Handler>(ability);
                }};
    }
    /// A mode without a binding has no handler and no flags.
    static const InputHandlerAttribute& Get(eInputMode mode);

    eInputMode InputMode;
    Flags flags;
    /// Null if there is none.
    std::shared_ptr<IPlayerInputHandler> CreateHandler(Ability& ability) const {
        return create ? create(ability) : nullptr;
    }

private:
    using Create = std::shared_ptr<IPlayerInputHandler> (*)(Ability&);
    InputHandlerAttribute(eInputMode inputMode, const Flags& flags, Create create);

    Create create;
};

}  // namespace game
