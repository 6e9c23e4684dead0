#pragma once

#include "service/LumoxAPI.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

/// Tells the player that the server has refused what he wanted of a friend or a party.
inline void ShowRefusal(const std::string& error) {
    using namespace QZ::Lumox;
    if (!UIStack::Instance()) return;
    eResponseCodeUIExtensions::ShowErrorModal(static_cast<eResponseCode>(LumoxAPI::CheckError(error)));
}

}  // namespace game
