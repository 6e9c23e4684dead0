/*
 * Reads one objective from the server's data, tells the time left until the next one and counts
 * local progress. Sums and differences are made in 64 bits and then clamped, so extreme values
 * can't wrap around.
 */
#include "platform/rewards/ObjectiveItem.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/maths/Clamp.h"

#include <algorithm>

namespace QZ::Lumox {

// The type defaults to "rw" only if there is data at all; without data it stays empty.
ObjectiveItem::ObjectiveItem(const Value& data)
    : Id(Dot::String("_id", data, "")),
      Category(Dot::String("category", data, "")),
      Description(Dot::String("description", data, "")),
      Name(Dot::String("name", data, "")),
      Data(Dot::Array("data", data, List())),
      Current(Dot::Integer("current", data, 0)),
      Target(Dot::Integer("target", data, 0)),
      Rewards(Dot::List<RedeemerItem>("rewards", data)),
      IsNew(Dot::Bool("first", data, false)),
      CompleteTime(Dot::Integer("complete", data, 0)),
      NextTime(Dot::Integer("next", data, 0)),
      ObjectiveType(Dot::String("type", data, data ? "rw" : "")),
      Rewarded(Dot::Bool("rewarded", data, false)) {}

int32_t ObjectiveItem::SecondsUntilNext() const {
    return engine::ClampToInt32(int64_t(NextTime) - Time::Now());
}

void ObjectiveItem::IncrementProgress(int32_t progress) {
    // Progress stops at the target: with 4 of 5, adding INT32_MAX gives 5. A count already above
    // the target is brought down to it.
    Current = engine::ClampToInt32(std::min<int64_t>(int64_t(Current) + progress, Target));
}

std::string ObjectiveItem::ToString() const {
    return Debug::Format("Category:{0} Description:{1} Name:{2}", Category, Description, Name);
}

}  // namespace QZ::Lumox
