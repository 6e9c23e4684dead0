/*
 * Finds, downloads, unpacks and mounts the content pack that the game uses. DoCheck first lists
 * the packs on disk and then asks the server, which can confirm one of them or describe another to
 * download and extract. If that mounts nothing, the newest pack still listed is used. Mounting
 * points the asset loader at the pack's folders and deletes the other listed packs. The mounted
 * pack is global, so managers share it, and once it is set later checks don't replace it.
 */
#include "content/packs/ContentManager.h"

#include "content/assets/Loader.h"
#include "content/packs/ArchiveDownload.h"
#include "content/packs/AssetPacks.h"
#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Debug.h"
#include "core/runtime/ThreadPool.h"
#include "core/util/Version.h"
#include "engine/base/Global.h"
#include "engine/base/system/Files.h"
#include "engine/device/Folders.h"
#include "engine/device/NetworkKind.h"
#include "service/EndPoint.h"
#include "service/Hub.h"
#include "service/login/Device.h"

#include <algorithm>

namespace QZ::Lumox {

namespace fs = std::filesystem;

namespace {

constexpr const char* kFailed = "ID_LUMOX_CONTENT_FAILED_EXTRACT";

Global<std::optional<ContentPack>> mounted;

// One thread, so that packs are extracted one at a time and off the game's thread.
struct Extraction {
    ThreadPool pool{1};
};
Global<Extraction> extraction;

std::shared_ptr<Request> AskForContent(const EndPoint& server) {
    auto request = server.Get("/content");
    request->AddData({{"platform", Device::MobilePlatform},
                      {"cl", std::max(1, Version::GetChangeList())},
                      {"udid", Device::UniqueIdentifier()}});
    return request;
}

bool IsUsable(const ContentPack& pack) {
    if (pack.version < Version::GetChangeList()) {
        Debug::LogWarning("pack is too old, deleting {0}", pack.version);
        return false;
    }
    if (pack.packs.empty()) {
        Debug::LogWarning("pack is empty, removing ");
        return false;
    }
    return pack.Verify();
}

/// Archives are named by their addresses, or by their paths alone.
std::string GetPath(const std::string& url) {
    Uri address;
    return address.Parse(url) ? address.Path() : url;
}

/// False for names that would lead out of their folder or into a subfolder.
bool IsFileName(const std::string& name) {
    return StaysBelow(name) && !name.empty() && name != "." && name.find('/') == name.npos;
}

}  // namespace

ContentManager::ContentManager(std::string baseUrl) : baseUrl(std::move(baseUrl)) {}

ContentManager::~ContentManager() = default;

bool ContentManager::IsMounted() {
    return mounted->has_value();
}

fs::path ContentManager::BasePath() {
    return GetFolders().persistent / "Content";
}

TaskHandle ContentManager::CheckForNewContent(const Action<bool>& callback) {
    // Here the callback runs before the function returns, and the handle is empty.
    if (!EndPoint::HasInternetConnectivity()) {
        callback(false);
        return {};
    }
    EndPoint& server = Hub::Instance().ApiEndPoint();
    auto request = AskForContent(server);
    request->AddData("check", 1);
    return server.ServiceTask(std::move(request), [callback](Response& response) {
        const int32_t version = Dot::Integer("cl", response.hashtable(), 0);
        // A version is new when it differs from the mounted one, higher or lower: with 120
        // mounted, 130 and 110 are both new, while 120 and 0 are not.
        const bool isNew = response.sucessful && version > 0 && (!IsMounted() || version != (*mounted)->version);
        if (isNew) Debug::Log("New Content Available!");
        callback(isNew);
    });
}

// Points into the list of packs, so it is valid until that list changes, and Mount clears it.
const ContentPack* ContentManager::GetPack(int32_t version) const {
    const auto found = std::ranges::find(packs, version, &ContentPack::version);
    return found == packs.end() ? nullptr : &*found;
}

TaskHandle ContentManager::Check() {
    return StartTask(DoCheck(), this);
}

Task ContentManager::DoCheck() {
    Notify(Localizer::GetString("ID_LUMOX_CONTENT_CHECKING"));
    // Whatever goes wrong there, the game goes on with the content that it has.
    co_await StartTask(DoEnumerate(), this);
    // Needs the list from DoEnumerate, to see whether the server's version is already on disk.
    co_await StartTask(DoCheckServer(), this);
    if (!IsMounted() && !packs.empty()) Mount(packs.front());
    Notify("");
}

Task ContentManager::DoEnumerate() {
    packs.clear();
    std::error_code error;
    // With the error code a missing folder gives an empty loop and no exception.
    for (const auto& entry : fs::directory_iterator(BasePath(), error)) {
        const auto pack = ContentPack::Open(entry.path());
        if (!pack) continue;
        co_await NextFrame();
        if (IsUsable(*pack)) {
            Debug::Log("content is ok at {0}", pack->folder.string());
            packs.push_back(*pack);
        } else if (pack->version < Version::GetChangeList() || !pack->HasOnlyArchives()) {
            // A pack that is new enough and fails the check stays if it has only archives, so that
            // DoDownload needn't fetch those again that CheckFile accepts.
            pack->Delete();
        }
    }
    // Highest version first, as DoCheck falls back on the front.
    std::ranges::sort(packs, std::greater(), &ContentPack::version);
    Debug::Log("Enumerated  {0} packs ", packs.size());
}

Task ContentManager::DoCheckServer() {
    // The packs on disk stay listed, so DoCheck can still mount one.
    if (baseUrl.empty() || (!DownloadOverCarrierDataNetwork && GetNetworkKind() == NetworkKind::Carrier)) co_return;
    contentServer = EndPoint::Create(baseUrl);
    auto request = AskForContent(*contentServer);
    request->numRetries = 2;
    Answer<std::optional<Response>> answer;
    contentServer->Service(std::move(request), [done = answer.Callback()](Response& response) { done(response); });
    const Response& response = *co_await answer;
    if (!response.sucessful) co_return Debug::Log("Check for content failed: {0}", response.localizedError());

    auto* info = response.hashtable().As<Table>();
    if (!info) {
        Debug::Log("server has no content packs, removing old ones");
        // Unlike a failed request, this answer leaves DoCheck nothing to mount.
        packs.clear();
        co_return;
    }
    if (const ContentPack* current = GetPack(Dot::Integer("cl", *info, 0))) {
        Debug::Log("already have pack, mounting {0}", current->version);
        Mount(*current);
    } else {
        co_await DoDownload(*info);
    }
}

// No value means that a name was refused and nothing may be downloaded. An empty list means that
// the archives are all there, and DoDownload goes straight on to extract them.
std::optional<std::vector<ContentManager::Archive>> ContentManager::FindMissing(const ContentPack& pack,
                                                                                const Table& info) {
    std::vector<Archive> missing;
    for (const Value& file : Dot::Array("files", info)) {
        const std::string url = GetPath(Dot::String("url", file, ""));
        // Gives "b.zip" for "/a/b.zip". Without a slash, npos + 1 wraps round to 0 and the whole
        // text is the name.
        const std::string name = url.substr(url.rfind('/') + 1);
        const std::string packName = Dot::String("pack", file, "");
        if (!IsFileName(name) || !IsFileName(packName)) {
            Debug::LogError("the server names a file outside of its folder: {0} {1}", url, packName);
            return std::nullopt;
        }
        const Archive archive{url, pack.folder / name, Dot::Long("size", file, 0)};
        if (!CheckFile(archive.path, archive.size)) missing.push_back(archive);
    }
    return missing;
}

Task ContentManager::DoDownload(Table info) {
    const int32_t version = Dot::Integer("cl", info, 0);
    Debug::Log("Downloading new pack {0}", version);
    const ContentPack pack(BasePath() / ToText(version), info);
    if (pack.packs.empty()) co_return Debug::LogError("missing file list!");
    // The names are checked before anything is written to disk.
    const auto missing = FindMissing(pack, info);
    if (!missing) co_return;
    std::error_code error;
    fs::create_directories(pack.folder, error);
    if (error) co_return Debug::LogError("failed to create directory  {0} {1}", pack.folder.string(), error.message());
    if (!WriteFile(pack.folder / "info.txt", JSON::Stringify(info).value())) {
        co_return Debug::LogError("failed to write json file at path: {0}", (pack.folder / "info.txt").string());
    }
    fileServer = EndPoint::Create(Dot::String("cdn", info, ""));
    const int count = static_cast<int>(missing->size());
    for (int i = 0; i < count; ++i) {
        const Archive& archive = (*missing)[i];
        co_await DoDownloadFile(archive, i + 1, count);
        // DoDownloadFile returns no result, so the file itself decides. Archives that did arrive
        // aren't removed here, and the next attempt can use them.
        if (!CheckFile(archive.path, archive.size)) {
            co_return Debug::LogError("Failed to download file! {0}", archive.url);
        }
    }
    co_await DoExtract(pack);
}

Task ContentManager::DoDownloadFile(Archive archive, int number, int count) {
    Debug::Log("Do Download file {0}", archive.url);
    Debug::Log("downloading to  {0}", archive.path.string());
    // Shared with the callbacks, which can still run after the loop below has given up on a stuck
    // download.
    const auto download = std::make_shared<ArchiveDownload>(archive.path);
    auto request = fileServer->Get(archive.url);
    request->headersCallback = [download](Net::WebRequest& reply) { download->OnHeaders(reply); };
    request->dataCallback = [download](std::string_view piece) { download->OnData(piece); };
    const int id = fileServer->Service(std::move(request), [download, archive](Response& response) {
        if (response.sucessful && download->Finish()) return;
        Debug::LogError("download failed, removing file {0}", archive.path.string());
    });
    while (!fileServer->IsDone(id) && !download->IsStuck()) {
        // The size is taken as at least 1 to avoid a division by zero; 50 of 200 bytes give 25.
        const float percent = 100.0f * download->GetReceived() / std::max<int64_t>(archive.size, 1);
        Notify(Localizer::Format("ID_LUMOX_CONTENT_DOWNLOAD_PROGRESS", number, count, static_cast<int>(percent)));
        co_await NextFixedStep();
    }
    if (download->IsStuck()) Fail();
}

Task ContentManager::DoExtract(ContentPack pack) {
    Notify(Localizer::GetString("ID_LUMOX_CONTENT_EXTRACTING"));
    // The worker gets a copy of the pack and shares the flag, so neither depends on this coroutine
    // still being there.
    const auto isExtracted = std::make_shared<bool>(false);
    co_await extraction->pool.Queue([pack, isExtracted] { *isExtracted = pack.Extract(); });
    if (*isExtracted) co_return Mount(pack);
    Debug::LogError("Extraction failed!");
    Fail();
}

void ContentManager::Fail() {
    Error = kFailed;
    Notify(Localizer::GetString(Error));
}

void ContentManager::Mount(const ContentPack& pack) {
    if (IsMounted()) return;
    // A copy, since `pack` may be an entry of `packs`, which is cleared below.
    const ContentPack& kept = mounted->emplace(pack);
    // The empty part adds the slash at the end that file names are appended to.
    for (const std::string& name : kept.packs) Loader::OverridePath(name, (kept.GetFolder(name) / "").string());
    Assets::AddDlcPacks(kept.packs);
    for (const ContentPack& other : packs) {
        // The kept pack may be in this list itself and must not lose its folder.
        if (other.folder != kept.folder) other.Delete();
    }
    packs.clear();
}

}  // namespace QZ::Lumox
