#pragma once

#include "core/Names.h"

#include <cstdint>
#include <string>

/// The text keyboard that a phone lays over the screen. On other machines nothing is shown, and this record keeps its
/// state.
namespace QZ::AndroidKeyboard {

struct Keyboard {
    bool isVisible = false;
    bool isDone = false;
    bool isCanceled = false;
    std::string text;
    int32_t height = 0;
};

/// The simulated keyboard, through which tests type and confirm.
Keyboard& StandIn();

void Open();
void Close();
inline bool IsDone() {
    return StandIn().isDone;
}
inline bool IsCanceled() {
    return StandIn().isCanceled;
}
inline bool IsVisible() {
    return StandIn().isVisible;
}
inline std::string Text() {
    return StandIn().text;
}
inline int32_t Height() {
    return StandIn().height;
}

}  // namespace QZ::AndroidKeyboard
