#include "ui/framework/screens/DownloadText.h"

#include "content/texts/Localizer.h"
#include "shell/boot/BundleLoading.h"

namespace game {

using namespace QZ;
using Localizer::GetString;

std::string FormatDownloadSpeed(int64_t bytes) {
    constexpr int64_t kStep = 1024;
    const char* const units[] = {"B/s", "K/s", "M/s", "G/s"};
    size_t unit = 0;
    while (std::abs(bytes) >= kStep && unit + 1 < std::size(units)) {
        bytes /= kStep;
        ++unit;
    }
    return Format("{0,4} {1}", bytes, units[unit]);
}

std::string GetDownloadingText() {
    const BundleProgress progress = GetBundleLoading().getProgress();
    if (!progress.isRunning || progress.total < 1) return "";
    return Format("{0} {1,3}/{2,-3}", GetString("ID_DOWNLOADING_ASSETBUNDLE"), progress.downloaded, progress.total);
}

std::string GetDownloadSizeText() {
    return GetString("ID_DOWNLOAD_RSSIZE");
}

}  // namespace game
