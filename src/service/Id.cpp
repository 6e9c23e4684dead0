#include "service/Id.h"

#include "engine/base/Convert.h"
#include "engine/base/Numbers.h"

namespace QZ::Lumox {

Id::Id(const engine::Value& value) {
    // The text of a long number from JSON isn't exact.
    Convert<int64_t>::FromValue(value, this->value);
}

std::string Id::ToString() const {
    return ToText(value);
}

}  // namespace QZ::Lumox
