#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "engine/scene/SceneObject.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

/// One streamed level: loads the level's description, and creates the listed objects below one root. The root is
/// inactive until ShowLevel, so that all objects exist when they start.
class SceneRootEntry : public Tracked {
public:
    struct PlacedAsset {
        DESCRIBE_RECORD(PlacedAsset)
        /// The template's name.
        std::string name;
        std::string parent;
        Vec3 localPosition{0};
        Vec3 localScale{1};
        Quat localRotation = Quat();
        bool blocking = false;
    };
    using Begin = QZ::Action<>;
    using Failed = QZ::Action<>;
    /// Gets the number of loaded objects, and of all objects.
    using Loading = QZ::Action<int32_t, int32_t>;
    using Finished = QZ::Action<SceneRootEntry&>;

    explicit SceneRootEntry(std::string path) : m_Path(std::move(path)) {}

    const std::string m_Path;

    /// Ends with `failed` or `finish`, at once if the level is loaded. Fails while another load is running.
    void LoadOTALevelAsync(const std::string& levelName, const std::string& url, const Begin& begin,
                           const Failed& failed, const Loading& loading, const Finished& finish);
    bool IsLoaded() const { return bool(m_SceneRoot); }
    SceneObject* GetRoot() const { return m_SceneRoot.Get(); }
    void ShowLevel() const;
    void HideLevel() const;
    void SetParent(SceneObject* parentObject) const;
    /// Also ends a running load, whose callbacks never run.
    void DestroyLevel();

    /// Inactive objects included; null without a root.
    template <class T>
    T* GetComponentInChildren() const {
        return m_SceneRoot ? m_SceneRoot->GetBelow<T>(Search::All) : nullptr;
    }

private:
    void LoadedSceneDescription(const std::string& levelName, const std::optional<std::string>& text);
    void ParallelDownloadResult(int load, const PlacedAsset& asset, SceneObject* instance);
    void RegisterDescription() const;
    void HandleFinished();
    void HandleFaild();
    void ClearLoading();

    /// Of the running load.
    std::string m_LevelName;
    std::string m_Description;
    std::vector<PlacedAsset> m_LevelAssets;
    int32_t m_LevelAssetIndex = 0;
    Ref<SceneObject> m_SceneRoot;
    bool m_Loading = false;
    /// Increased when a load ends, to recognise objects that arrive for an earlier load.
    int currentLoad = 0;
    Failed OnFailed;
    Loading OnLoading;
    Finished OnFinished;
};

}  // namespace game
