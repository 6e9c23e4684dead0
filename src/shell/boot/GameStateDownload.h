#pragma once

#include "shell/boot/GameState.h"

namespace game {

/// The first state: finds the servers, and brings texts and bundles up to date. It ends here when the client is too old
/// or the servers are being repaired.
class GameStateDownload : public GameState {
public:
    static constexpr eGameState kState = eGameState::Download;

    Task Start() override;

private:
    static void CreateUI();
    static Task FetchServerList();
    static bool IsStoppedByServers();
    static Task LoadBundles();
    static Task DownloadFromStreamingFolder();
    static Task FetchOtaList();
    static Task DownloadFromOtaServer();
    static void ClearStreamingBundlesCache();
};

}  // namespace game
