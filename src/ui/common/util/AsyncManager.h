#pragma once

#include "platform/ServiceAPI.h"

#include <string>

namespace game {

/// Fetches a feature's asynchronous data. Nothing is stored on the device, so there are no versions to compare. Nothing
/// uses it yet.
class AsyncManager : public QZ::Lumox::ServiceAPI {
public:
    using ServiceAPI::ServiceAPI;

    void RequestRemoteData(const std::string& subsystemName, const Callback& callback) {
        Get("/" + subsystemName + "/async", {}, callback);
    }
    /// Never calls back.
    void RequestRemoteVersionId(const std::string& /*subsystemName*/, const Callback& /*callback*/) {}
    std::string GetLocalVersionId(const std::string& /*subsystemName*/) const { return ""; }
    bool LoadFromLocalFile(const std::string& /*subsystemName*/) { return false; }
    bool SaveToLocalFile(const std::string& /*subsystemName*/) { return false; }
};

}  // namespace game
