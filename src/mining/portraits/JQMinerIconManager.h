#pragma once

#include "core/runtime/Action.h"
#include "engine/stage/looks/Texture.h"
#include "service/Manager.h"

#include <filesystem>
#include <map>
#include <string>
#include <vector>

namespace game {

class LumoxJQMinerIconManager;

/// The sprites of an icon and of its background.
struct EquipmentIconName {
    std::string IconName;
    std::string IconBg;
};

/// Creates portraits of miners, one at a time. Caches them in memory during a session, and as PNG files until they
/// haven't been used for a month.
class JQMinerIconManager : public QZ::Lumox::SubSystem, public QZ::Lumox::Updatable {
    MANAGER(JQMinerIconManager, QZ::Lumox::SubSystem)
public:
    using Callback = QZ::Action<Texture*>;

    /// Calls back immediately if the portrait is cached, otherwise after rendering it; with null after a failure.
    void GetIcon(int32_t minerId, const Callback& callback);
    /// Cancels a GetIcon. The portrait is only rendered if another caller still needs it.
    void ReleaseIcon(int32_t minerId);
    /// Each player has a folder, since another account or world can have another miner with the same id.
    static std::filesystem::path GetFile(int32_t minerId);

    void Update() override;
    void OnLoggedIn() override;
    void Disconnect(bool isLogout) override;

private:
    struct IconData {
        int32_t MinerId = 0;
        std::vector<Callback> callbacks = {};
        int askers = 0;
    };

    static Texture* LoadIcon(int32_t minerId);
    static void SaveIcon(int32_t minerId, const Texture& portrait);
    void OnRendered(int32_t minerId, Texture* portrait);

    std::map<int32_t, Ref<Texture>> mIconCacheDic;
    /// Requests, oldest first, including the one that is being rendered.
    std::vector<IconData> waiting;
    Ref<LumoxJQMinerIconManager> mLumoxJQMinerIconManager;
};

}  // namespace game
