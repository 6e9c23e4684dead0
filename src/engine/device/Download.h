#pragma once

#include "engine/base/Value.h"

#include <cstddef>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {

class Texture;

/// A page or file that another thread fetches. It starts when it is made and breaks off when it is destroyed:
///
///     Download download("https://…/banner.png");
///     co_await download;
///     if (download.GetError().empty()) banner->SetTexture(download.MakeTexture());
///
/// The address begins with "https://", "http://", or "file://" and a plain path.
class Download {
public:
    struct Options {
        /// The data to send with POST; without it, the request is a GET.
        std::optional<std::string> body;
        /// Such as "Content-Type: application/json".
        std::vector<std::string> headers;
        int maxRedirects = 10;
        /// The server may compress its reply; GetBytes gives it unpacked.
        bool acceptsGzip = false;
        /// A reply that is longer, also once it is unpacked, fails and leaves no content: no server may fill the
        /// memory.
        size_t maxBytes = 256 * 1024 * 1024;
    };

    /// A download of any other address fails.
    static bool IsKnownScheme(const std::string& address);

    explicit Download(std::string address) : Download(std::move(address), Options()) {}
    Download(std::string address, Options options);
    Download(const Download&) = delete;
    ~Download();

    bool IsDone() const;
    bool KeepWaiting() const { return !IsDone(); }
    /// From 0 to 1. It stays 0 while the size is unknown.
    float GetProgress() const;

    // These throw until it is done.

    /// Why it failed, or "". A server that refuses is a failure, too.
    const std::string& GetError() const;
    /// The content that was received, also after an error.
    const std::string& GetBytes() const;
    /// The server's answer, such as 404; 0 when there was none.
    int GetStatus() const;
    /// The headers of the answer by their names in lower case.
    const Table& GetHeaders() const;
    /// A new texture, or null when it is no picture.
    Texture* MakeTexture() const;

    struct Transfer;

private:
    const Transfer& Finished() const;

    std::shared_ptr<Transfer> transfer;
};

}  // namespace engine
