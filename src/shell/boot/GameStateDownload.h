#pragma once

#include "shell/boot/BundleLoading.h"
#include "shell/boot/GameState.h"

namespace game {

/// The first state: finds the servers, and brings texts and bundles up to date. It ends here when the client is too old
/// or the servers are being repaired.
class GameStateDownload : public GameState {
public:
    static constexpr eGameState kState = eGameState::Download;

    Task Start() override;

    /// Bytes in the last second.
    int64_t GetDownloadSpeed() const { return downloadSpeed; }

private:
    static void CreateUI();
    static Task FetchServerList();
    static bool IsStoppedByServers();
    Task LoadBundles();
    Task DownloadFromStreamingFolder();
    Task DownloadFromOtaServer();
    Task FetchBundles(int32_t priority);
    static void ClearStreamingBundlesCache();

    int64_t downloadSpeed = 0;
};

}  // namespace game
