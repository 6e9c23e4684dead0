/*
 * Holds the shared ScreenSize, which starts with the defaults of its type.
 */
#include "engine/device/ScreenSize.h"

#include "engine/base/Global.h"

namespace engine {

ScreenSize& GetScreenSize() {
    static Global<ScreenSize> size;
    return *size;
}

}  // namespace engine
