#pragma once

#include "core/runtime/ThreadPool.h"
#include "engine/frame/Task.h"

#include <filesystem>
#include <memory>
#include <string>

namespace VQ {

/// Fetches one packed bundle and unpacks it into its place:
///
///     BundleDownloader bundle("http://…/hero.cz", GetFullBundlePath("hero"));
///     co_await bundle;
///     if (bundle.error().empty()) co_await bundle.BeginSave();
///     if (!bundle.error().empty()) …
///
/// An old file stays until the new one is whole.
class BundleDownloader {
public:
    /// The threads that unpack; there is one until somebody asks for more.
    static QZ::ThreadPool& threadPool();

    BundleDownloader(const std::string& url, std::filesystem::path destination);

    /// True until the packed bundle is downloaded, or the download has failed.
    bool KeepWaiting() const;
    bool isDone() const { return !KeepWaiting(); }
    /// The part that is downloaded, from 0 to 1.
    float progress() const;
    /// Unpacks the downloaded bundle on another thread.
    std::shared_ptr<QZ::ThreadPool::AsyncTask> BeginSave();
    /// The same within the call. A bundle is saved only once.
    void Save();
    /// True once unpacking has ended, with or without an error.
    bool decompressDone() const;
    TaskHandle WaitDecompress() const;
    /// The bytes that were unpacked; 0 until that is done.
    int64_t uncompressedSize() const;

    /// Why a step that is over has failed, or "".
    std::string error() const;
    /// True if that was because nothing can be written: the device may be full.
    bool IsDeviceFull() const;

private:
    struct Transfer;

    /// Logs a warning if it has.
    bool HasSaveBegun(std::string_view caller);

    const std::filesystem::path destination;
    /// Shared with the thread that unpacks it.
    std::shared_ptr<Transfer> transfer;
    std::shared_ptr<QZ::ThreadPool::AsyncTask> saving;
    bool hasSaveBegun = false;
};

}  // namespace VQ
