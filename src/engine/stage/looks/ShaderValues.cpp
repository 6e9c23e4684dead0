/*
 * Stores a value under its name, in place of an older one of whatever type.
 */
#include "engine/stage/looks/ShaderValues.h"

namespace engine {

void ShaderValues::Set(std::string_view name, const Any& value) {
    values.insert_or_assign(std::string(name), value);
}

}  // namespace engine
