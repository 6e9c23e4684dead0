/*
 * Downloads one packed bundle, unpacks it on a pool thread and reports how that went. The
 * constructor creates a Transfer, which holds the download and the results of unpacking. Once the
 * download is over, BeginSave() or Save() lets the Transfer write the file, and isSaved is set as
 * the last step. The queries for results look at isSaved first, because another thread may still
 * be writing the rest.
 */
#include "content/bundles/BundleDownloader.h"

#include "content/bundles/AssetUtils.h"
#include "core/bytes/Unpack.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/base/system/Files.h"
#include "engine/device/Download.h"

#include <atomic>

namespace VQ {

// The queued task holds a share of it, so the downloader may be destroyed while unpacking goes on.
struct BundleDownloader::Transfer {
    explicit Transfer(const std::string& url) : download(url, {.maxRedirects = AssetUtils::kMaxRedirects}) {}
    void Save(const std::filesystem::path& destination);
    void Unpack(const std::filesystem::path& destination);

    Download download;
    /// Kept if unpacking throws.
    std::string saveError = "the bundle can't be unpacked";
    bool isDeviceFull = false;
    int64_t uncompressedSize = 0;
    /// Set last: other threads read the results only after this.
    std::atomic<bool> isSaved = false;
};

void BundleDownloader::Transfer::Save(const std::filesystem::path& destination) {
    // saveError starts out as a failure text, and only an Unpack that reaches its end replaces it.
    Guarded("Unpacking a bundle", [&] { Unpack(destination); });
    const std::string name = destination.stem();
    if (saveError.empty()) {
        QZ::Debug::Log("Saved asset bundle {0} to {1}, Original Size:{2}, Uncompressed Size:{3}", name,
                       destination.string(), download.GetBytes().size(), uncompressedSize);
    }
    isSaved = true;
}

void BundleDownloader::Transfer::Unpack(const std::filesystem::path& destination) {
    FileReplacement file(destination);
    bool isWritten = true;
    // Returning false asks for no more pieces: after a failed write, or when the thread shall
    // stop.
    const bool isWhole = QZ::Unpack(download.GetBytes(), [&](std::string_view piece) {
        isWritten = file.Write(piece);
        uncompressedSize += std::ssize(piece);
        return isWritten && !Thread::StopToken().stop_requested();
    });
    // Finish is called only for whole data, so a damaged bundle doesn't replace the old file. A
    // failed write and a failed Finish both count as a full device; damaged data alone doesn't.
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
    : destination(std::move(destination)), transfer(std::make_shared<Transfer>(url)) {
    QZ::Debug::Log("Downloading asset bundle {0} from {1}", this->destination.stem().string(), url);
}

bool BundleDownloader::KeepWaiting() const {
    return transfer->download.KeepWaiting();
}

float BundleDownloader::progress() const {
    return transfer->download.GetProgress();
}

bool BundleDownloader::HasSaveBegun(std::string_view caller) {
    // The exchange sets the flag and returns its old value: the first caller gets false, a later
    // one true and a warning.
    if (!std::exchange(hasSaveBegun, true)) return false;
    QZ::Debug::LogWarning("{0}: Bundle {1} already saved to {2}", caller, destination.stem().string(),
                          destination.string());
    return true;
}

std::shared_ptr<QZ::ThreadPool::AsyncTask> BundleDownloader::BeginSave() {
    // A repeated call gets the task that was already queued. After Save() there is none, so an
    // empty task gives the caller something to wait for.
    if (HasSaveBegun("BeginSave")) return saving ? saving : threadPool().Queue([] {});
    // Captures copies rather than this, which may be gone when the task runs.
    saving = threadPool().Queue([transfer = transfer, destination = destination] { transfer->Save(destination); });
    return saving;
}

void BundleDownloader::Save() {
    if (!HasSaveBegun("Save")) transfer->Save(destination);
}

bool BundleDownloader::decompressDone() const {
    return transfer->isSaved;
}

TaskHandle BundleDownloader::WaitDecompress() const {
    return QZ::Coroutines::Run([transfer = transfer]() -> Task {
        while (!transfer->isSaved) co_await NextFrame();
    });
}

int64_t BundleDownloader::uncompressedSize() const {
    // The size isn't atomic and grows during unpacking, so it may be read only once isSaved is
    // true.
    return decompressDone() ? transfer->uncompressedSize : 0;
}

std::string BundleDownloader::error() const {
    const Download& download = transfer->download;
    // A file has no status.
    const int status = download.GetStatus();
    // The status is checked first, so a missing file on the server gives "Not 200 status
    // error(404)" whatever else the download reports.
    if (status != 200 && status != 0) return "Not 200 status error(" + std::to_string(status) + ")";
    if (!download.GetError().empty()) return download.GetError();
    if (download.GetBytes().empty()) return "Invalid response data";
    // A task that the pool gave up has ended without having saved.
    return decompressDone() || (saving && saving->done) ? transfer->saveError : "";
}

bool BundleDownloader::IsDeviceFull() const {
    return decompressDone() && transfer->isDeviceFull;
}

}  // namespace VQ
