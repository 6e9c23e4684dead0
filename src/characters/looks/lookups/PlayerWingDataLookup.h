#pragma once

#include "playerdata/widgets/DataLookup.h"

namespace game {

/// Shows a player's wings on the character. Set the scene type first, then the user id.
class PlayerWingDataLookup : public DataLookup {
    DESCRIBE(PlayerWingDataLookup, DataLookup)
public:
    /// The name of the partition.
    std::string wingName = "Wing";
    /// The key of a shared scene's data; empty for the local player's own data.
    std::string SceneType;

    int64_t UserId() const { return userid; }
    /// Binds the user's data in place of the last user's.
    void SetUserId(int64_t value);
    /// Ends the binding, and removes the wings.
    void ForgetUser();
    std::string GetDataId() const;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void UpdateModel(const std::string& modelName);
    void Remove();
    /// Loads the wings even if they are already shown.
    void Install(const std::string& modelName);

    /// Wings that a screen has installed for a preview stay when the character is shown again.
    void OnEnabled() override {}

private:
    int64_t userid = 0;
    std::string boundPath;
};

}  // namespace game
