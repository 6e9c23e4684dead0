/*
 * Picks the dots by the time since Restart and adds the frame's time afterwards.
 */
#include "ui/framework/screens/LoadingText.h"

#include "content/texts/Localizer.h"
#include "engine/frame/Clock.h"

namespace game {

std::string LoadingText::Next() {
    static constexpr const char* kDots[] = {".  ", " . ", "  ."};
    constexpr float kDotsPerSecond = 2;
    // At 1.3 seconds 2.6 is cut to 2, the last picture; at 1.5 it starts over.
    const auto index = static_cast<size_t>(seconds * kDotsPerSecond) % std::size(kDots);
    seconds += GetClock().delta;
    return QZ::Localizer::GetString("ID_LOADING") + " " + kDots[index];
}

}  // namespace game
