#include "service/Id.h"

#include "engine/base/Numbers.h"

namespace QZ::Lumox {

Id::Id(const engine::Value& value) : value(ParseInt64(value.ToText()).value_or(0)) {}

std::string Id::ToString() const {
    return ToText(value);
}

}  // namespace QZ::Lumox
