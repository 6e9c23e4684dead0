/*
 * Reads the store's current sale and its banner from the server's data, works out how long the
 * sale still runs, and writes both as text for logs. Missing texts become empty and a missing
 * colour becomes white, so a sale can be built from incomplete data.
 */
#include "platform/store/PayoutSale.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"

namespace QZ::Lumox {

PayoutSale::PayoutBanner::PayoutBanner(const Value& data)
    : Title(Dot::String("title", data, "")),
      SubTitle(Dot::String("subtitle", data, "")),
      Chevron(Dot::String("chevron", data, "")),
      Image(Dot::String("image", data, "")) {}

std::string PayoutSale::PayoutBanner::ToString() const {
    return Debug::Format("{0}:{1} Image:{2} Chevron:{3}", Title, SubTitle, Image, Chevron);
}

PayoutSale::PayoutSale(const Value& data)
    : Title(Dot::String("title", data, "")),
      Description(Dot::String("desc", data, "")),
      Chevron(Dot::String("chevron", data, "")),
      Image(Dot::String("image", data, "")),
      Flash(Dot::String("flash", data, "")),
      Colour(Dot::Colour("colour", data, engine::Colour::white)),
      Notification(Dot::String("notification", data, "")),
      Banner(Dot::Object("banner", data)),
      EndTime(Dot::Integer("endtime", data, 0)) {}

int32_t PayoutSale::SecondsRemaining() const {
    // With an end at 1000 and the time at 940 this gives 60. One second after the end it gives -1,
    // the same as for an endless sale, so look at EndTime to tell them apart.
    return EndTime < 1 ? -1 : EndTime - Time::Now();
}

std::string PayoutSale::ToString() const {
    // The chevron is the last argument, number 7, but is printed second.
    return Debug::Format("{0}:{1} Chevron:{7} Image:{2} Flash:{3} Colour:{4} Notification:{5} Banner:{6}", Title,
                         Description, Image, Flash, Colour.ToHex(), Notification, Banner.ToString(), Chevron);
}

}  // namespace QZ::Lumox
