/*
 * Fetches pages and files on one thread that all downloads share. A Download puts its Transfer
 * into the Fetcher's queue and wakes the thread, which turns web addresses into Requests for
 * libcurl's multi interface and reads local files itself. Results travel back through the
 * Transfer, which both sides own, so either may let go first. The owner may read them once
 * `isDone` is set; before that, just the progress is open to it.
 */
#include "engine/device/Download.h"

#include "engine/base/Global.h"
#include "engine/base/system/Files.h"
#include "engine/base/system/Thread.h"
#include "engine/base/text/Text.h"
#include "engine/stage/looks/Texture.h"

#include <algorithm>
#include <atomic>
#include <curl/curl.h>
#include <list>
#include <mutex>
#include <stdexcept>

namespace engine {

/// What a download shares with the thread that fetches. That one writes the results, and then `isDone`.
struct Download::Transfer {
    std::string address;
    Options options;
    // The owner clears this to break off; the thread looks at it in each round of Run.
    std::atomic<bool> isWanted = true;
    std::atomic<float> progress = 0;
    std::atomic<bool> isDone = false;
    std::string error = {};
    std::string bytes = {};
    int status = 0;
    Table headers = {};

    // Setting `isDone` must stay the last step: it tells the owner's thread that the plain fields
    // are complete, and nothing may write to them afterwards. Progress jumps to 1 on success, also
    // when the size was unknown, and after an error stays where it was.
    void Finish(std::string newError) {
        error = std::move(newError);
        if (error.empty()) progress = 1;
        isDone = true;
    }
};

namespace {

using TransferRef = std::shared_ptr<Download::Transfer>;

/// One transfer in the hands of the library.
class Request {
public:
    Request(CURLM* multi, TransferRef transfer);
    // The library keeps pointers to this object and to its error buffer, so it must not be copied
    // or moved.
    Request(const Request&) = delete;
    ~Request();

    bool Is(const CURL* other) const { return handle == other; }
    bool IsWanted() const { return transfer->isWanted; }
    void Finish(CURLcode result);
    void Abandon(const std::string& error) { transfer->Finish(error); }

private:
    template <class Value>
    void Set(CURLoption option, Value value) {
        curl_easy_setopt(handle, option, value);
    }
    static size_t Receive(const char* bytes, size_t, size_t count, Request* request);
    void ReadHeaders();

    const TransferRef transfer;
    CURLM* const multi;
    CURL* const handle = curl_easy_init();
    curl_slist* headers = nullptr;
    bool isTooLong = false;
    char error[CURL_ERROR_SIZE] = "";
};

Request::Request(CURLM* multi, TransferRef newTransfer) : transfer(std::move(newTransfer)), multi(multi) {
    const Download::Options& options = transfer->options;
    Set(CURLOPT_URL, transfer->address.c_str());
    // This holds for redirects as well, so a server can't lead the request to a file or another
    // protocol.
    Set(CURLOPT_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_FOLLOWLOCATION, 1L);
    Set(CURLOPT_MAXREDIRS, long(options.maxRedirects));
    if (options.acceptsGzip) Set(CURLOPT_ACCEPT_ENCODING, "gzip");
    // A server that falls silent for a minute has gone.
    Set(CURLOPT_CONNECTTIMEOUT, 30L);
    // Less than one byte per second for 60 seconds ends the transfer.
    Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    Set(CURLOPT_LOW_SPEED_TIME, 60L);
    // No signals, and no waiting for a slow name server at the end: both would disturb other threads.
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_QUICK_EXIT, 1L);
    // The library doesn't copy the body; it stays valid because this request shares ownership of
    // the transfer. The size is given explicitly since the body may contain zero bytes, and an
    // empty body still makes a POST.
    if (options.body) {
        Set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(options.body->size()));
        Set(CURLOPT_POSTFIELDS, options.body->data());
    }
    for (const std::string& header : options.headers) headers = curl_slist_append(headers, header.c_str());
    Set(CURLOPT_HTTPHEADER, headers);
    Set(CURLOPT_WRITEFUNCTION, Receive);
    Set(CURLOPT_WRITEDATA, this);
    Set(CURLOPT_ERRORBUFFER, error);
    curl_multi_add_handle(multi, handle);
}

// The handle leaves the multi handle before it is cleaned up, and the header list goes last
// because the handle refers to it. This also breaks off a transfer that is still running.
Request::~Request() {
    curl_multi_remove_handle(multi, handle);
    curl_easy_cleanup(handle);
    curl_slist_free_all(headers);
}

size_t Request::Receive(const char* bytes, size_t, size_t count, Request* request) {
    Download::Transfer& transfer = *request->transfer;
    // The bytes arrive here already unpacked, so the limit applies to the unpacked size. A reply
    // of exactly `maxBytes` passes.
    request->isTooLong = transfer.bytes.size() + count > transfer.options.maxBytes;
    try {
        if (!request->isTooLong) transfer.bytes.append(bytes, count);
    } catch (const std::bad_alloc&) {
        // An exception must not pass through the library.
        request->isTooLong = true;
    }
    if (request->isTooLong) {
        transfer.bytes = {};
        // Taking fewer bytes than were offered makes the library end the transfer with a write
        // error.
        return 0;
    }
    curl_off_t size = 0;
    // The size is -1 when the server doesn't tell it, and progress then stays 0. For a compressed
    // reply it counts the packed bytes while ours are unpacked, so the quotient can pass 1 and is
    // capped.
    curl_easy_getinfo(request->handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &size);
    if (size > 0) transfer.progress = std::min(float(transfer.bytes.size()) / float(size), 1.f);
    return count;
}

void Request::ReadHeaders() {
    // The -1 selects the last request of a chain of redirects, so headers of the earlier answers
    // are left out.
    for (curl_header* header = nullptr; (header = curl_easy_nextheader(handle, CURLH_HEADER, -1, header));) {
        transfer->headers.Set(ToLower(header->name), header->value);
    }
}

// Status and headers are stored first, since the transfer's own Finish hands everything to the
// owner. They are kept after a failure too.
void Request::Finish(CURLcode result) {
    long status = 0;
    curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
    transfer->status = int(status);
    ReadHeaders();
    // This comes first because the library would report just a write error, the result of Receive
    // returning 0.
    if (isTooLong) transfer->Finish("the reply is too long");
    else if (result != CURLE_OK) transfer->Finish(*error ? error : curl_easy_strerror(result));
    else transfer->Finish(status >= 400 ? "the server answered with status " + std::to_string(status) : "");
}

/// The download thread and its transfers.
class Fetcher {
public:
    void Start(const TransferRef& transfer);
    /// Makes the thread look at what has changed.
    void Wake() { curl_multi_wakeup(multi.get()); }

private:
    void Run();
    /// Takes the transfers that were started since the last call.
    std::vector<TransferRef> TakeStarted();
    void Begin(const TransferRef& transfer);
    void FinishRequests();
    void End();

    const std::unique_ptr<CURLM, decltype(&curl_multi_cleanup)> multi{curl_multi_init(), curl_multi_cleanup};
    // A list keeps each request at its address while others come and go, which the pointers held
    // by the library need.
    std::list<Request> requests;

    // Guards `started` and `hasEnded`, the two members below. The requests belong to the download
    // thread alone and need no lock.
    std::mutex lock;
    std::vector<TransferRef> started;
    bool hasEnded = false;

    // Declared last, so that the members which Run uses exist before the thread starts.
    const Thread thread{"download", [this] { Run(); }};
};

constexpr const char* kEnded = "the program ends";

void Fetcher::Start(const TransferRef& transfer) {
    {
        std::lock_guard guard(lock);
        // With the thread gone nobody would take the transfer from the queue, and its owner would
        // wait forever.
        if (hasEnded) return transfer->Finish(kEnded);
        started.push_back(transfer);
    }
    Wake();
}

void Fetcher::Run() {
    // A stop request has to interrupt the poll below, which could otherwise sleep for up to a
    // minute.
    const std::stop_callback wake(Thread::StopToken(), [this] { Wake(); });
    while (!Thread::StopToken().stop_requested()) {
        for (const TransferRef& transfer : TakeStarted()) Begin(transfer);
        // Destroying the request breaks it off. Its transfer is never finished, which nobody
        // misses, as its owner is gone.
        std::erase_if(requests, [](const Request& request) { return !request.IsWanted(); });
        int running;
        curl_multi_perform(multi.get(), &running);
        FinishRequests();
        constexpr int kMilliseconds = 60'000;
        // Returns early when a connection has something to do or Wake was called. A wake that
        // comes just before the poll isn't lost: it makes the next poll return at once.
        curl_multi_poll(multi.get(), nullptr, 0, kMilliseconds, nullptr);
    }
    End();
}

std::vector<TransferRef> Fetcher::TakeStarted() {
    std::lock_guard guard(lock);
    // Emptying the queue in one step keeps the lock short; files are read and requests set up
    // without it.
    return std::exchange(started, {});
}

void Fetcher::Begin(const TransferRef& transfer) {
    // The library would guess a scheme, and take the start of the address for a host.
    if (!Download::IsKnownScheme(transfer->address)) return transfer->Finish("the address has no known scheme");
    constexpr std::string_view kFile = "file://";
    if (!transfer->address.starts_with(kFile)) {
        requests.emplace_back(multi.get(), transfer);
        return;
    }
    // The rest of the address is used as a path just as it stands, without decoding "%20" and the
    // like.
    auto content = ReadFile(transfer->address.substr(kFile.size()));
    if (content) transfer->bytes = std::move(*content);
    transfer->Finish(content ? "" : "the file can't be read");
}

void Fetcher::FinishRequests() {
    int left;
    while (const CURLMsg* message = curl_multi_info_read(multi.get(), &left)) {
        const auto request =
            std::ranges::find_if(requests, [&](const Request& r) { return r.Is(message->easy_handle); });
        // The result is read before the erase, because removing the handle makes the message
        // invalid.
        request->Finish(message->data.result);
        requests.erase(request);
    }
}

// Finishes what is still open, so that no owner waits in vain. The queue is emptied and `hasEnded`
// set under one lock: a transfer started at that moment is either in the queue here or refused by
// Start.
void Fetcher::End() {
    for (Request& request : requests) request.Abandon(kEnded);
    requests.clear();
    std::lock_guard guard(lock);
    for (const TransferRef& transfer : started) transfer->Finish(kEnded);
    hasEnded = true;
}

Global<Fetcher> fetcher;

}  // namespace

bool Download::IsKnownScheme(const std::string& address) {
    const std::string lower = ToLower(address);
    return lower.starts_with("http://") || lower.starts_with("https://") || address.starts_with("file://");
}

Download::Download(std::string address, Options options)
    : transfer(std::make_shared<Transfer>(std::move(address), std::move(options))) {
    fetcher->Start(transfer);
}

Download::~Download() {
    if (IsDone()) return;
    transfer->isWanted = false;
    // A download may outlive the fetcher, and then there is no thread to wake.
    if (fetcher.Exists()) fetcher->Wake();
}

bool Download::IsDone() const {
    return transfer->isDone;
}

float Download::GetProgress() const {
    return transfer->progress;
}

const Download::Transfer& Download::Finished() const {
    // Reading `isDone` first is what makes the plain fields of the transfer readable from this
    // thread.
    if (!IsDone()) throw std::logic_error("the download of " + transfer->address + " isn't done yet");
    return *transfer;
}

const std::string& Download::GetError() const {
    return Finished().error;
}

const std::string& Download::GetBytes() const {
    return Finished().bytes;
}

int Download::GetStatus() const {
    return Finished().status;
}

const Table& Download::GetHeaders() const {
    return Finished().headers;
}

// Each call decodes the bytes again and hands a new texture to KeepAsset; the caller gets a plain
// pointer that it doesn't own. Throws while the download isn't done.
Texture* Download::MakeTexture() const {
    auto texture = std::make_unique<Texture>();
    if (!texture->Decode(GetBytes())) return nullptr;
    texture->SetName(transfer->address);
    return &static_cast<Texture&>(KeepAsset(std::move(texture)));
}

}  // namespace engine
