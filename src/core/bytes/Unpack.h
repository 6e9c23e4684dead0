#pragma once

#include "core/Names.h"

#include <functional>
#include <string_view>

namespace QZ {

/// Unpacks bytes in the gzip or zlib format and hands them on piece by piece, until that returns false. True when they
/// were whole and all were taken. A few packed bytes can hold a thousand times as many.
bool Unpack(std::string_view packed, const std::function<bool(std::string_view)>& take);

}  // namespace QZ
