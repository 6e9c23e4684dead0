/*
 * Collects the bindings of input modes, which register themselves when they are constructed, and
 * looks them up by mode.
 */
#include "characters/abilities/InputHandlerAttribute.h"

#include <map>

namespace game {

/// Filled before main, and constant from then on.
static std::map<eInputMode, InputHandlerAttribute>& Bindings() {
    // Created on first use, so bindings in other source files can register in whatever order their
    // constants are initialized.
    static std::map<eInputMode, InputHandlerAttribute> bindings;
    return bindings;
}

InputHandlerAttribute::InputHandlerAttribute(eInputMode inputMode, const Flags& flags, Create create)
    : InputMode(inputMode), flags(flags), create(create) {
    // Stores a copy. For a duplicate mode, emplace keeps the first binding.
    if (create) Bindings().emplace(inputMode, *this);
}

const InputHandlerAttribute& InputHandlerAttribute::Get(eInputMode mode) {
    static const InputHandlerAttribute none(eInputMode::None, {}, nullptr);
    const auto found = Bindings().find(mode);
    return found == Bindings().end() ? none : found->second;
}

}  // namespace game
