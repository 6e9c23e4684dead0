#pragma once

#include "core/runtime/Action.h"
#include "engine/frame/Task.h"

#include <map>
#include <memory>
#include <string>

namespace engine {
class Texture;
}

namespace game {

/// Pictures by their web addresses, or by their paths among the packaged resources. Each is fetched once and stays for
/// a while after its last user has released it.
class TexturePoolManager {
public:
    using Callback = QZ::Action<bool, Texture*>;

    static TexturePoolManager& Instance();

    /// Adds one user. The callback gets whether it succeeded, and the picture; within the call if that is loaded.
    void LoadTexture(const std::string& name, const Callback& callback);
    void ReleaseTexture(const std::string& name);

    /// Removes all pictures, even those in use. With freeMemory, a device with little memory frees them at once.
    void ClearPool(bool freeMemory);

    /// Where a picture is fetched from: its name if that is an address, else that of a loose file in the packs, or "".
    static std::string GetUrl(const std::string& name);
    /// A line for each picture: its name, its users and its pixels.
    std::string ToString() const;

private:
    struct TextureInfo {
        Ref<Texture> texture;
        int refCount = 0;
        /// When it was last asked for.
        double time = 0;
        Callback callbacks;
        bool isLoading = false;

        int GetSize() const;
    };

    Task ProcessNextTexture(std::string name);
    void Evict();

    std::map<std::string, TextureInfo> all;
    /// Each load that is under way holds one more reference to it.
    std::shared_ptr<int> requests = std::make_shared<int>();
    int lastStart = -1;
    int evictions = 0;
};

}  // namespace game
