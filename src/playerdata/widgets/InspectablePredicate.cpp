/*
 * Turns a template's query into a function that accepts or rejects a table. The parts are taken
 * from left to right without precedence, and each is joined with the result so far.
 */
#include "playerdata/widgets/InspectablePredicate.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(InspectablePredicate::Part, PreviousPartLogicOperator, PropertyName, ComparaisonOperator, Value)
DESCRIBE_MEMBERS(InspectablePredicate, Query)

static bool Holds(const InspectablePredicate::Part& part, const std::string& text) {
    switch (part.ComparaisonOperator) {
        case ComparaisonOperatorValue::EQUAL_TO: return text == part.Value;
        case ComparaisonOperatorValue::NOT_EQUAL_TO: return text != part.Value;
        // The ordering operators have no effect, and existing templates may rely on that.
        default: return true;
    }
}

static bool Accepts(const InspectablePredicate& predicate, const Table& item) {
    bool result = true;
    for (const auto& part : predicate.Query) {
        const bool isAnd = part.PreviousPartLogicOperator == LogicalOperatorValue::AND;
        // The property of a skipped part needn't exist. A later OR part can still accept the
        // table: A AND B OR C means (A AND B) OR C.
        if (isAnd && !result) continue;
        const Value* property = item.Find(part.PropertyName);
        if (!property) {
            QZ::Debug::LogWarning("[InspectablePredicate]ToNativePredicate: Property '{0}' not found on tested object!",
                                  part.PropertyName);
            // The result of the earlier parts stands, and later parts aren't looked at.
            break;
        }
        // Compared as text, so the number 3 equals "3".
        const bool holds = Holds(part, property->ToText());
        result = isAnd ? holds : result || holds;
    }
    return result;
}

QZ::Function<bool, const Table&> InspectablePredicate::ToNativePredicate() const {
    // Captures a copy, so the function may outlive this predicate.
    return [self = *this](const Table& item) { return Accepts(self, item); };
}

}  // namespace game
