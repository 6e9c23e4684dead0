#pragma once

#include "core/Names.h"

#include <functional>
#include <string_view>

namespace QZ {

/// Unpacks gzip or zlib data and passes it to `take` in pieces, until that returns false. True if the data was complete
/// and `take` accepted all of it. The result can be a thousand times as long as the input, so `take` should limit it.
bool Unpack(std::string_view packed, const std::function<bool(std::string_view)>& take);

}  // namespace QZ
