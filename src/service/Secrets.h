#pragma once

#include "core/Names.h"

#include <string>
#include <string_view>

/// What goes into logs and reports must not let anybody in: these replace passwords, tokens and the like by "***".
namespace QZ::Lumox {

std::string MaskJson(std::string_view json);
std::string MaskUrl(std::string_view url);

}  // namespace QZ::Lumox
