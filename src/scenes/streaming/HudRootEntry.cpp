/*
 * Loads one HUD and reports the result to the callbacks that were given last. A request finishes
 * at once if the root exists, joins a download that is under way, or starts one. Either way the
 * HUD is hidden before success is reported.
 */
#include "scenes/streaming/HudRootEntry.h"

#include "content/bundles/AssetManager.h"
#include "core/runtime/Debug.h"
#include "engine/frame/Clock.h"

namespace game {

using namespace QZ;

SceneObject* HudRootEntry::GetRoot() const {
    // An object that is about to be destroyed counts as not loaded, so that it is requested anew.
    return m_Root && !m_Root->IsDoomed() ? m_Root.Get() : nullptr;
}

void HudRootEntry::LoadHudAsync(const Failed& failed, const Finished& finish) {
    Debug::Log("[HudRootEntry]LoadHudAsync: name = {0}, ts = {1}", m_HudName, GetClock().time);
    OnFailed = failed;
    OnFinished = finish;
    if (GetRoot()) {
        Debug::Log("[HudRootEntry]LoadHudAsync: The hud asset is already there.");
        return HandleFinished();
    }
    // The running download will answer to the callbacks stored above.
    if (std::exchange(isLoading, true)) return;
    AssetManager::GetAsset<SceneObject>(m_HudName, {this, &HudRootEntry::DownloadResult}, {.skipUnload = true});
}

void HudRootEntry::DownloadResult(std::string assetName, SceneObject* instance, bool success) {
    Debug::Log("[HudRootEntry]DownloadResult: assetname = {0}, bSuccessed = {1}, ts = {2}", assetName, success,
               GetClock().time);
    // Reset before the callbacks run, as one of them may request the HUD again.
    isLoading = false;
    m_Root = instance;
    if (!success) return HandleFaild();
    m_Root->SetName(assetName);
    HandleFinished();
}

void HudRootEntry::HandleFinished() {
    Hide();
    // Copied and cleared before the call, so that a request made inside the callback keeps its new
    // listeners.
    const Finished finish = OnFinished;
    ClearListener();
    finish(m_HudName);
}

void HudRootEntry::HandleFaild() {
    const Failed failed = OnFailed;
    ClearListener();
    failed(m_HudName);
}

void HudRootEntry::ClearListener() {
    OnFailed.Clear();
    OnFinished.Clear();
}

void HudRootEntry::Show() const {
    if (!m_Root) return Debug::LogError("[HudRootEntry]Show: m_Root is null. m_HudName = {0}", m_HudName);
    Debug::Log("[HudRootEntry]Show: m_HudName = {0},ts = {1}", m_HudName, GetClock().time);
    m_Root->SetActive(true);
}

void HudRootEntry::Hide() const {
    if (m_Root) m_Root->SetActive(false);
}

void HudRootEntry::DestroyHud() {
    // Tests m_Root and not GetRoot(), so the asset is also unloaded for an object that is already
    // doomed.
    if (!m_Root) return;
    Destroy(m_Root.Get());
    m_Root = nullptr;
    AssetManager::UnloadAsset(m_HudName, true);
}

}  // namespace game
