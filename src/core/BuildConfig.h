#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <string>
#include <string_view>

namespace QZ {

/// The build's configuration: keys and server addresses, which must not be in the source. It is read from build.json in
/// the packaged folder; tests set their own values here.
Table& GetBuildConfig();

/// The text at a path of the configuration (see Dot.h). Throws if it is missing: such values have no default.
std::string RequireBuildConfig(std::string_view path);

}  // namespace QZ
