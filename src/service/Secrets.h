#pragma once

#include "core/Names.h"

#include <string>
#include <string_view>

/// Replace passwords, tokens and other secrets by "***" in text for logs and reports.
namespace QZ::Lumox {

std::string MaskJson(std::string_view json);
std::string MaskUrl(std::string_view url);

}  // namespace QZ::Lumox
