/*
 * Compares the current screen density with a limit on each call; exactly 300 dots per inch doesn't
 * count as dense.
 */
#include "core/util/DeviceClass.h"

#include "engine/device/ScreenSize.h"

namespace QZ::Misc {

bool HDAtlas() {
    return GetScreenSize().dotsPerInch > 300;
}

}  // namespace QZ::Misc
