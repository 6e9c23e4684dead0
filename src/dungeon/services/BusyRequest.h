#pragma once

#include "dungeon/services/CodeAPI.h"

namespace QZ::Lumox {

/// Shows the busy spinner until the callback is called, or until the request is given up and lets go of it.
CodeAPI::CodeHandler WhileBusy(const CodeAPI::CodeHandler& callback);

}  // namespace QZ::Lumox
