#include "service/Id.h"

#include "engine/base/Convert.h"
#include "engine/base/text/Numbers.h"

namespace QZ::Lumox {

Id::Id(const engine::Value& value) {
    // Not by way of its text: that has only 15 digits of a number from JSON.
    Convert<int64_t>::FromValue(value, this->value);
}

std::string Id::ToString() const {
    return ToText(value);
}

}  // namespace QZ::Lumox
