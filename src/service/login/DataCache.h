#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Value.h"

#include <string>

namespace QZ::Lumox {

/// Interface of the manager that caches the game's static tables on the device, as the login needs it.
class DataCache {
public:
    virtual ~DataCache() = default;

    virtual void LoadAll() = 0;
    /// By the tables' names; those without a version are left out.
    virtual Table GetVersions() = 0;
    /// Takes the server's "configs", and fetches what is out of date. Answers with the error, "" on success.
    virtual void ProcessCaches(const Value& configs, const Action<std::string>& callback) = 0;
};

}  // namespace QZ::Lumox
