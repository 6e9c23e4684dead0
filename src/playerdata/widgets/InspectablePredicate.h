#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Class.h"
#include "engine/base/Enum.h"

#include <string>
#include <vector>

namespace game {

ENUM(LogicalOperatorValue, AND = 0, OR)
/// Only the first two are implemented; the others are always true.
ENUM(ComparaisonOperatorValue, EQUAL_TO = 0, NOT_EQUAL_TO, GREATER_THAN, GREATER_THAN_OR_EQUAL_TO, LESS_THAN,
     LESS_THAN_OR_EQUAL_TO)

/// A filter for tables that a template defines, such as "type is gem OR type is equip".
struct InspectablePredicate {
    DESCRIBE_RECORD(InspectablePredicate)

    struct Part {
        DESCRIBE_RECORD(Part)

        /// Joins this part with the result of those before it.
        LogicalOperatorValue PreviousPartLogicOperator = LogicalOperatorValue::AND;
        std::string PropertyName;
        ComparaisonOperatorValue ComparaisonOperator = ComparaisonOperatorValue::EQUAL_TO;
        std::string Value;
    };
    std::vector<Part> Query;

    /// A predicate without parts accepts every table.
    QZ::Function<bool, const Table&> ToNativePredicate() const;
};

}  // namespace game
