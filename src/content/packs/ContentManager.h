#pragma once

#include "content/packs/ContentPack.h"
#include "core/runtime/Action.h"
#include "engine/frame/Task.h"

#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace QZ::Lumox {

class EndPoint;

/// Brings the downloadable content up to date at the start: packs of assets that don't come with the program. The
/// server says which version is current. That version is downloaded unless the device has it, and mounted: from then on
/// the assets in its packs can be loaded. Without a server, the newest version on the device is used. The start leaves
/// this step out, as the game has no packs yet.
class ContentManager : public Tracked {
public:
    /// The address of the content server.
    explicit ContentManager(std::string baseUrl);
    ~ContentManager() override;

    bool DownloadOverCarrierDataNetwork = true;
    /// Gets the text that the player should see meanwhile; "" at the end.
    Action<std::string> ProgessCallback;
    /// Why the content couldn't be written to the disk: the id of a text, or "".
    std::string Error;

    /// The task ends when all is done, or nothing more can be done.
    TaskHandle Check();
    /// The verified pack of this version on the device, or null.
    const ContentPack* GetPack(int32_t version) const;

    /// Once a version is mounted it stays until the program ends.
    static bool IsMounted();
    static std::filesystem::path BasePath();
    /// Asks the game server whether there is other content than the mounted one.
    static TaskHandle CheckForNewContent(const Action<bool>& callback);

private:
    struct Archive {
        std::string url;
        std::filesystem::path path;
        int64_t size = 0;
    };

    void Notify(const std::string& text) const { ProgessCallback(text); }
    void Fail();

    Task DoCheck();
    Task DoEnumerate();
    Task DoCheckServer();
    Task DoDownload(Table info);
    Task DoDownloadFile(Archive archive, int number, int count);
    Task DoExtract(ContentPack pack);
    /// Nothing if the server names a file outside of the pack's folder.
    static std::optional<std::vector<Archive>> FindMissing(const ContentPack& pack, const Table& info);
    void Mount(const ContentPack& pack);

    const std::string baseUrl;
    std::unique_ptr<EndPoint> contentServer;
    /// The server with the archives.
    std::unique_ptr<EndPoint> fileServer;
    /// The complete packs on the device, the newest first.
    std::vector<ContentPack> packs;
};

}  // namespace QZ::Lumox
