#pragma once

#include "dungeon/services/CodeAPI.h"

namespace QZ::Lumox {

/// Shows the busy spinner until the callback is called or destroyed, as when the request is dropped.
CodeAPI::CodeHandler WhileBusy(const CodeAPI::CodeHandler& callback);

}  // namespace QZ::Lumox
