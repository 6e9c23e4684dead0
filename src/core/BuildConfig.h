#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <string>
#include <string_view>

namespace QZ {

/// What a build is delivered with and its source must not hold: keys and addresses. It stands in build.json
/// in the packaged folder; tests set their own values here.
Table& GetBuildConfig();

/// The text at a path of it, as Dot reads it. Throws when the build lacks it, since nothing could take its place.
std::string RequireBuildConfig(std::string_view path);

}  // namespace QZ
