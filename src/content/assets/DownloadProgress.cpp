/*
 * Keeps one shared progress record and sets the memory limit: 1999 megabytes ask for unloading,
 * 2000 do not.
 */
#include "content/assets/DownloadProgress.h"

#include "core/Names.h"
#include "engine/base/Global.h"
#include "engine/device/Machine.h"

namespace QZ::Assets {

DownloadProgress& GetDownloadProgress() {
    static Global<DownloadProgress> progress;
    return *progress;
}

bool RequiresUnloadAssets() {
    constexpr int kEnoughMegabytes = 2000;
    return GetMachine().memory < kEnoughMegabytes;
}

}  // namespace QZ::Assets
