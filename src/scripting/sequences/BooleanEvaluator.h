#pragma once

#include <string>

namespace QZ::Sequence::BooleanEvaluator {

/// Decides an expression such as "(1||0) and !0": digits 0 and 1, the words true, false, and, or in any letter case,
/// "&&", "||", brackets, and "!" before a digit or a pair of brackets. Throws std::invalid_argument for anything else.
bool Evaluate(const std::string& expression);

}  // namespace QZ::Sequence::BooleanEvaluator
