#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "engine/scene/SceneObject.h"

#include <string>

namespace game {

/// One HUD that is loaded by its template's name. It is hidden when its load ends.
class HudRootEntry : public Tracked {
public:
    /// Both get the HUD's name.
    using Failed = QZ::Action<std::string>;
    using Finished = QZ::Action<std::string>;

    explicit HudRootEntry(std::string name) : m_HudName(std::move(name)) {}

    const std::string m_HudName;

    /// Finishes at once if the HUD is loaded. During a load it only replaces the callbacks.
    void LoadHudAsync(const Failed& failed, const Finished& finish);
    /// Null unless it is loaded.
    SceneObject* GetRoot() const;
    void Show() const;
    void Hide() const;
    void DestroyHud();

private:
    void DownloadResult(std::string assetName, SceneObject* instance, bool success);
    void HandleFinished();
    void HandleFaild();
    void ClearListener();

    Failed OnFailed;
    Finished OnFinished;
    Ref<SceneObject> m_Root;
    bool isLoading = false;
};

}  // namespace game
