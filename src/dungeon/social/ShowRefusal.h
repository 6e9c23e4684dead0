#pragma once

#include "service/LumoxAPI.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

/// Shows the error of a refused friend or party request.
inline void ShowRefusal(const std::string& error) {
    using namespace QZ::Lumox;
    if (!UIStack::Instance()) return;
    eResponseCodeUIExtensions::ShowErrorModal(static_cast<eResponseCode>(LumoxAPI::CheckError(error)));
}

}  // namespace game
