#pragma once

#include "shell/refresh/DeltaActionExcuter.h"
#include "shell/refresh/RefreshManager.h"

#include <memory>
#include <string_view>
#include <vector>

namespace game {

/// Runs the timed actions. They survive a lost connection if the same player comes back.
class DeltaActionManager : public RefreshManager {
public:
    using RefreshManager::RefreshManager;

    void AddAction(DeltaActionExcuter action);
    /// The last one that was added with this id.
    void RemoveAction(std::string_view id);
    void End() override { actions.clear(); }

private:
    void Process() override;

    std::vector<std::shared_ptr<DeltaActionExcuter>> actions;
};

}  // namespace game
