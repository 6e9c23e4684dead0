#pragma once

#include <cstdint>

namespace QZ::Assets {

/// Progress of the downloads at the start of the game, for the loading screen.
struct DownloadProgress {
    /// The list of bundles is on its way.
    bool IsDownloadingManifest = false;
    /// Bundles are on their way that the start waits for.
    bool IsDownloadingOnLoad = false;
    /// The bundles that the last download was about, and how many of them are there.
    int32_t ToDownloadBundles = 0;
    int32_t DownloadedBundles = 0;
    /// Bundles have come that can't be saved, as on a device that is full.
    bool IsDeviceFull = false;
    /// Bytes in the last second, as whoever drives the start has measured them.
    int64_t DownloadSpeed = 0;
};
DownloadProgress& GetDownloadProgress();

/// Whether the device has too little memory to keep what isn't in use.
bool RequiresUnloadAssets();

}  // namespace QZ::Assets
