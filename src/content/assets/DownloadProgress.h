#pragma once

#include <cstdint>

namespace QZ::Assets {

/// Progress of the downloads at the start of the game, for the loading screen.
struct DownloadProgress {
    /// The list of bundles is being downloaded.
    bool IsDownloadingManifest = false;
    /// True while the start waits for bundles.
    bool IsDownloadingOnLoad = false;
    /// The number of bundles in the last batch, and how many of them are up to date.
    int32_t ToDownloadBundles = 0;
    int32_t DownloadedBundles = 0;
    /// A downloaded bundle couldn't be written; the disk may be full.
    bool IsDeviceFull = false;
    /// Bytes per second, measured by the start of the game.
    int64_t DownloadSpeed = 0;
};
DownloadProgress& GetDownloadProgress();

/// True if the device has too little memory to keep unused assets.
bool RequiresUnloadAssets();

}  // namespace QZ::Assets
