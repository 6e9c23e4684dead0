#include "engine/assets/AssetReader.h"

#include "engine/base/system/Log.h"
#include "engine/base/text/Text.h"

#include <map>

namespace engine {

// Filled before main() by the AssetReader constants; it never changes after that.
static std::map<std::string, const AssetReader*>& Loaders() {
    static auto* loaders = new std::map<std::string, const AssetReader*>;
    return *loaders;
}

void AssetReader::Register(std::initializer_list<std::string_view> endings) const {
    for (std::string_view ending : endings) Loaders().emplace(ending, this);
}

const AssetReader* AssetReader::Find(std::string_view fileName, size_t& ending) {
    const std::string name = ToLower(fileName);
    // From the first dot on, so that the longest ending comes first.
    for (ending = name.find('.'); ending != std::string::npos; ending = name.find('.', ending + 1)) {
        auto loader = Loaders().find(name.substr(ending));
        if (loader != Loaders().end()) return loader->second;
    }
    return nullptr;
}

std::nullptr_t AssetFile::Refuse(std::string_view reason) const {
    LogError(path + " can't be loaded: " + std::string(reason));
    return nullptr;
}

}  // namespace engine
