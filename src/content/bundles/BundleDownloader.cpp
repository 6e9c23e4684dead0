#include "content/bundles/BundleDownloader.h"

#include "core/bytes/Unpack.h"
#include "engine/base/Files.h"
#include "engine/base/Global.h"
#include "engine/device/Download.h"
#include "content/bundles/AssetUtils.h"

namespace VQ {

struct BundleDownloader::Transfer {
    explicit Transfer(const std::string& url) : download(url, {.maxRedirects = AssetUtils::kMaxRedirects}) {}
    void Save(const std::filesystem::path& destination);

    Download download;
    /// Also when unpacking it ends with an exception.
    std::string saveError = "the bundle can't be unpacked";
    bool isDeviceFull = false;
};

void BundleDownloader::Transfer::Save(const std::filesystem::path& destination) {
    FileReplacement file(destination);
    bool isWritten = true;
    const bool isWhole = QZ::Unpack(download.GetBytes(), [&](std::string_view piece) {
        isWritten = file.Write(piece);
        return isWritten && !Thread::StopToken().stop_requested();
    });
    isDeviceFull = !isWritten || (isWhole && !file.Finish());
    if (isDeviceFull) saveError = "can't write " + destination.string();
    else saveError = isWhole ? "" : "the packed bundle is damaged";
}

QZ::ThreadPool& BundleDownloader::threadPool() {
    struct Pool : QZ::ThreadPool {
        Pool() : ThreadPool(1) {}
    };
    static Global<Pool> pool;
    return *pool;
}

BundleDownloader::BundleDownloader(const std::string& url, std::filesystem::path destination)
    : destination(std::move(destination)), transfer(std::make_shared<Transfer>(url)) {}

bool BundleDownloader::KeepWaiting() const {
    return transfer->download.KeepWaiting();
}

float BundleDownloader::progress() const {
    return transfer->download.GetProgress();
}

std::shared_ptr<QZ::ThreadPool::AsyncTask> BundleDownloader::BeginSave() {
    return saving =
               threadPool().Queue([transfer = transfer, destination = destination] { transfer->Save(destination); });
}

std::string BundleDownloader::error() const {
    const Download& download = transfer->download;
    // A file has no status.
    const int status = download.GetStatus();
    if (status != 200 && status != 0) return "Not 200 status error(" + std::to_string(status) + ")";
    if (!download.GetError().empty()) return download.GetError();
    if (download.GetBytes().empty()) return "Invalid response data";
    return saving && saving->done ? transfer->saveError : "";
}

bool BundleDownloader::IsDeviceFull() const {
    return saving && saving->done && transfer->isDeviceFull;
}

}  // namespace VQ
