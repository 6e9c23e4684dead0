#pragma once

#include "content/JSON.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/base/text/Text.h"
#include "scenes/streaming/UpdateFiles.h"

#include <map>
#include <string>

namespace game {

/// The configurations in one file of the update server, by the names of the game flow's states.
template <class Config>
class LoadConfigs : public Tracked {
public:
    /// Fetches the file again: "SceneLoad" with the kind "scene", or "HudLoad" with the kind "hud".
    TaskHandle Load(const std::string& name, const std::string& kind) {
        isReady = false;
        loading.Stop();
        const auto parse = [this, kind](const std::string& text) {
            configs = VQ::JSON::ToObject<std::map<std::string, Config>>(text);
            QZ::Debug::Log("{0} CONFIG: length = {1}", ToUpper(kind), text.size());
            isReady = true;
        };
        loading = QZ::Coroutines::Run(UpdateFiles::FetchLoadConfig(name, kind, {this, parse}));
        return loading;
    }

    bool IsReady() const { return isReady; }
    bool IsLoading() const { return loading.IsRunning(); }

    const Config* Find(const std::string& stateName) const {
        const auto found = configs.find(stateName);
        return found == configs.end() ? nullptr : &found->second;
    }

private:
    std::map<std::string, Config> configs;
    bool isReady = false;
    TaskHandle loading;
};

}  // namespace game
