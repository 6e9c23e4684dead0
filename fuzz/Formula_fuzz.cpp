#include "scripting/formulas/EqCompiler.h"

#include <cstdint>
#include <cstdlib>

using namespace game;

/// Any text either compiles and can be evaluated, or is refused with a position inside it.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    EqCompiler compiler(std::string(bytes, bytes + size), true);
    try {
        compiler.Compile();
        for (const std::string& name : compiler.GetVariableList()) compiler.SetVariable(name, name.size() - 2.0);
        compiler.Calculate();
    } catch (const FormulaError& error) {
        if (error.position > size) std::abort();
    } catch (const std::domain_error&) {
        // The sign of NaN.
    }
    return 0;
}
