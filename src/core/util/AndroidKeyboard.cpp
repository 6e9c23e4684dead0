/*
 * Keeps the simulated keyboard as one global record, which the functions in the header read.
 */
#include "core/util/AndroidKeyboard.h"

#include "engine/base/Global.h"

namespace QZ::AndroidKeyboard {

static Global<Keyboard> standIn;

Keyboard& StandIn() {
    return *standIn;
}

void Open() {
    // Replaces the whole record: fields not named here get their defaults, so earlier text and
    // flags are gone.
    StandIn() = {.isVisible = true};
}

void Close() {
    StandIn().isVisible = false;
}

}  // namespace QZ::AndroidKeyboard
