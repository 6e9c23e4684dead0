#pragma once

#include "content/bundles/BundleDownloads.h"
#include "engine/base/system/Files.h"
#include "engine/device/Folders.h"
#include "engine/testing/SceneTest.h"
#include "practice/Server.h"

#include <string>
#include <string_view>
#include <vector>

namespace VQ {

/// A client whose bundles come from a practice server, which packs what the test writes:
///
///     WriteAsset("Lobby/Greeting.txt", "Hello");
///     EXPECT_THAT(Update(), ElementsAre("lobby"));
class BundlesTest : public SceneTest {
protected:
    BundlesTest() {
        GetFolders().packaged = GetFolders().cache / "packaged";
        WriteFile(source / "bundles.json", "{}");
    }

    /// A file of a bundle, whose name comes first.
    void WriteAsset(std::string_view path, std::string_view bytes) { WriteFile(source / path, bytes); }

    /// Downloads the list from the practice server, or from another address; false if that fails.
    bool FetchList() { return FetchList(server.GetBundleAddress()); }
    static bool FetchList(const std::string& address) {
        Answer<bool> answer;
        AssetManager::SetRemoteBundleFileBaseUrl(address);
        AssetManager::GetRemoteBundlesInfoFile(address + "BundleShipInfo.json", answer.Callback());
        RunFramesUntil([&] { return !answer.KeepWaiting(); });
        return answer.Result();
    }

    /// Brings all bundles up to date as the start of the game does, and gives the names of those that it asked for.
    std::vector<std::string> Update(int32_t priority = -1) {
        EXPECT_TRUE(FetchList());
        Await(AssetManager::DownloadRequiredAssetBundles(priority));
        return TakeDownloads();
    }

    std::vector<std::string> TakeDownloads() {
        std::vector<std::string> names;
        for (const auto& request : server.TakeRequests()) {
            const std::filesystem::path file = request.path;
            if (file.extension() == ".cz") names.push_back(file.stem());
        }
        return names;
    }

    static void Await(const TaskHandle& task) {
        RunFramesUntil([&] { return !task.IsRunning(); });
    }

    const std::filesystem::path source = GetFolders().cache / "source";
    practice::Server server{{.bundles = source}};
};

}  // namespace VQ
