#include "playerdata/widgets/InspectablePredicate.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"

#include <compare>

namespace game {

DESCRIBE_MEMBERS(InspectablePredicate::Part, PreviousPartLogicOperator, PropertyName, ComparaisonOperator, Value)
DESCRIBE_MEMBERS(InspectablePredicate, Query)

/// Numbers by their size, anything else in the order of its characters.
static std::partial_ordering Compare(const std::string& a, const std::string& b) {
    const auto numberA = ParseDouble(a);
    const auto numberB = ParseDouble(b);
    return numberA && numberB ? *numberA <=> *numberB : std::partial_ordering(a <=> b);
}

static bool Holds(const InspectablePredicate::Part& part, const std::string& text) {
    switch (part.ComparaisonOperator) {
        case ComparaisonOperatorValue::EQUAL_TO: return text == part.Value;
        case ComparaisonOperatorValue::NOT_EQUAL_TO: return text != part.Value;
        case ComparaisonOperatorValue::GREATER_THAN: return Compare(text, part.Value) > 0;
        case ComparaisonOperatorValue::GREATER_THAN_OR_EQUAL_TO: return Compare(text, part.Value) >= 0;
        case ComparaisonOperatorValue::LESS_THAN: return Compare(text, part.Value) < 0;
        case ComparaisonOperatorValue::LESS_THAN_OR_EQUAL_TO: return Compare(text, part.Value) <= 0;
    }
    return true;
}

static bool Accepts(const InspectablePredicate& predicate, const Table& item) {
    bool result = true;
    for (const auto& part : predicate.Query) {
        const bool isAnd = part.PreviousPartLogicOperator == LogicalOperatorValue::AND;
        if (isAnd && !result) continue;
        const Value* property = item.Find(part.PropertyName);
        if (!property) {
            QZ::Debug::LogWarning("[InspectablePredicate]ToNativePredicate: Property '{0}' not found on tested object!",
                                  part.PropertyName);
            break;
        }
        const bool holds = Holds(part, property->ToText());
        result = isAnd ? holds : result || holds;
    }
    return result;
}

QZ::Function<bool, const Table&> InspectablePredicate::ToNativePredicate() const {
    return [self = *this](const Table& item) { return Accepts(self, item); };
}

}  // namespace game
