/*
 * Formats a finger's target and positions for logs. The number labels the fields, as in target1,
 * and a missing target is written as null.
 */
#include "shell/events/TouchEvents.h"

#include "engine/base/text/Format.h"

namespace game {

std::string DescribeFinger(const FingerEvent& finger, std::string_view number) {
    const std::string target = finger.target ? finger.target->GetName() : "null";
    return Format("target{0} {1}, position{0} {2}, screenPosition{0} {3}", number, target, ToText(finger.position),
                  ToText(finger.screenPosition));
}

}  // namespace game
