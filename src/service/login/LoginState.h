/*
 * An enumeration of login stages, declared through the ENUM macro.
 */
#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"

namespace QZ::Lumox {

ENUM(LoginState, Disconnected, Initializing, Initialized, Authenticating, Authenticated, LoggedIn)

}  // namespace QZ::Lumox
