#include "content/bundles/RemoteBundleManager.h"
#include "engine/base/system/Files.h"
#include "engine/base/system/Log.h"

#include <cstdlib>

/// Whatever a server lists as the game's bundles is read or refused, and their files stay in their folder.
extern "C" int LLVMFuzzerTestOneInput(const char* data, size_t size) {
    if (!engine::LogListeners()) engine::LogListeners().Add([](engine::LogLevel, std::string_view) {});
    VQ::RemoteBundleManager list;
    list.ParseRemoteBundlesInfoFile({data, size});
    list.GetTotalDownloadSize();
    for (const std::string& name : list.GetBundleNames()) {
        if (!engine::StaysBelow(name)) std::abort();
        list.GetAncestors(name);
    }
    return 0;
}
