#pragma once

#include "content/bundles/TextureManager.h"
#include "core/Names.h"
#include "engine/base/Tracked.h"

#include <string>

namespace game {

/// Counts the users of each large picture, so that the texture cache lets go of it with the last one. Widgets keep a
/// TextureReference instead of counting by hand.
namespace ReferencedTextureManager {

/// Gets the name, the texture and whether it was loaded. Give it an owner: {this, &Card::OnTexture}.
using Callback = VQ::AssetManager::AssetCallback<Texture>;

/// Adds a reference if there is a callback. A cached texture is answered within the call.
void GetTexture2DAsync(const std::string& name, const Callback& callback);
/// Drops a reference; the last one releases the texture from the cache.
void ReleaseTexture(const std::string& name);
/// Returns the new count.
int32_t AddReference(const std::string& name);
/// True if that was the last reference.
bool ReduceReference(const std::string& name);
int32_t CountReferences(const std::string& name);

}  // namespace ReferencedTextureManager

/// One widget's hold on one picture. Loading another gives the former back, and a late answer for that is dropped.
/// The widget calls Release when it is destroyed.
class TextureReference : public Tracked {
public:
    /// An empty name only releases.
    void Load(const std::string& newName, const ReferencedTextureManager::Callback& callback);
    void Release();
    /// Gives up the hold without dropping the reference: the picture stays in the cache.
    void Abandon() { name.clear(); }

private:
    std::string name;
};

/// The texture if it was loaded; otherwise the default texture, with a warning.
Texture* TextureOrDefault(const std::string& name, Texture* texture, bool success);

}  // namespace game
