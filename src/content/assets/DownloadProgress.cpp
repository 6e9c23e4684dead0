#include "content/assets/DownloadProgress.h"

#include "core/Names.h"
#include "engine/base/Global.h"
#include "engine/device/Device.h"

namespace QZ::Assets {

DownloadProgress& GetDownloadProgress() {
    static Global<DownloadProgress> progress;
    return *progress;
}

bool RequiresUnloadAssets() {
    constexpr int kEnoughMegabytes = 2000;
    return GetDevice().memory < kEnoughMegabytes;
}

}  // namespace QZ::Assets
