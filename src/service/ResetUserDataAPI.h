#pragma once

#include "service/LumoxAPI.h"

namespace QZ::Lumox {

/// Lets a developer begin anew with the same account. Nothing uses it yet.
class ResetUserDataAPI : public LumoxAPI {
public:
    using LumoxAPI::LumoxAPI;

    /// Calls back with an error or with what the server answers.
    void ResetUserData(const Action<std::string, Value>& callback);
};

}  // namespace QZ::Lumox
