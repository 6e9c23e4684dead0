/*
 * Builds the download lines from the shared progress and the bundle manager's counts, asking
 * afresh at each call. Fetching, extracting and unpacking have texts of their own.
 */
#include "ui/framework/screens/DownloadText.h"

#include "content/assets/DownloadProgress.h"
#include "content/bundles/AssetUtils.h"
#include "content/bundles/BundleDownloads.h"
#include "content/texts/Localizer.h"

namespace game {

using namespace QZ;
using Localizer::GetString;

std::string FormatDownloadSpeed(int64_t bytes) {
    constexpr int64_t kStep = 1024;
    const char* const units[] = {"B/s", "K/s", "M/s", "G/s"};
    size_t unit = 0;
    // Whole division drops the rest: 3,000,000 becomes 2929 and then "2 M/s". The last unit takes
    // whatever is left, however large.
    while (std::abs(bytes) >= kStep && unit + 1 < std::size(units)) {
        bytes /= kStep;
        ++unit;
    }
    return Format("{0,4} {1}", bytes, units[unit]);
}

std::string GetDownloadingText() {
    const Assets::DownloadProgress& progress = Assets::GetDownloadProgress();
    const int total = progress.ToDownloadBundles;
    const int done = progress.DownloadedBundles;
    if (!progress.IsDownloadingOnLoad || total < 1) return "";
    // Everything has arrived, but bundles may still be unpacking: with 3 of 10 left it shows 7/10.
    if (done == total) {
        const int unpacking = VQ::AssetManager::GetDownloadingBundles();
        if (unpacking == 0) return "";
        return Format("{0} {1,3}/{2,-3}", GetString("ID_UNCOMPRESS_ASSETBUNDLE"), total - unpacking, total);
    }
    // Bundles from a local file are only extracted, so no speed is shown.
    if (VQ::AssetUtils::LoadFromLocalFile(VQ::AssetManager::GetRemoteBundleFileBaseUrl()))
        return Format("{0} {1,3}/{2,-3}", GetString("ID_EXTRACT_ASSETBUNDLE"), done, total);
    return Format("{0} {1,3}/{2,-3} {3}", GetString("ID_DOWNLOADING_ASSETBUNDLE"), done, total,
                  FormatDownloadSpeed(progress.DownloadSpeed));
}

std::string GetDownloadSizeText() {
    constexpr int64_t kMegabyte = 1'048'576;
    // Rounded down, so less than a megabyte shows as 0.
    return Format("{0}{1}M", GetString("ID_DOWNLOAD_RSSIZE"), VQ::AssetManager::GetTotalDownloadSize() / kMegabyte);
}

}  // namespace game
