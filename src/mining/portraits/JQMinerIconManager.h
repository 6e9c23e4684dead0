#pragma once

#include "core/runtime/Action.h"
#include "engine/frame/Task.h"
#include "engine/stage/Texture.h"
#include "service/Manager.h"

#include <filesystem>
#include <map>
#include <vector>

namespace game {

class LumoxJQMinerIconManager;

/// The portraits of miners. Each is rendered once, one at a time, and then kept in memory and as a PNG file.
class JQMinerIconManager : public QZ::Lumox::Manager, public QZ::Lumox::Updatable {
    MANAGER(JQMinerIconManager, QZ::Lumox::Manager)
public:
    using Callback = QZ::Action<Texture*>;

    /// Calls back at once for a known portrait, else when it is rendered; with null if there can't be one.
    void GetIcon(int32_t minerId, const Callback& callback);
    /// A caller no longer needs the portrait. It isn't rendered once all who asked have said so.
    void ReleaseIcon(int32_t minerId);
    static std::filesystem::path GetFile(int32_t minerId);

    void Update() override;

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
    /// The oldest first. A request stays here while it is being rendered.
    std::vector<IconData> waiting;
    Ref<LumoxJQMinerIconManager> mLumoxJQMinerIconManager;
};

}  // namespace game
