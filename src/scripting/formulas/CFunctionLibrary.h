#pragma once

namespace game {
class EqCompiler;
}

namespace game::CFunctionLibrary {

/// Registers abs, ceiling, floor, round, sign, sqrt, exp, log, log10, the trigonometric and hyperbolic functions, max,
/// min and if. Evaluating sign throws std::domain_error for NaN; no other function fails.
void AddFunctions(EqCompiler& compiler);

}  // namespace game::CFunctionLibrary
