/*
 * Makes text assets from ".txt" and ".json" files and byte assets from ".bytes" files, moving the
 * content over as it is, without parsing the JSON.
 */
#include "engine/assets/TextAsset.h"

#include "engine/assets/AssetReader.h"
#include "engine/base/Describe.h"

namespace engine {

DESCRIBE_MEMBERS(TextAsset, text)
DESCRIBE_MEMBERS(BytesAsset)

static const AssetReader texts({".txt", ".json"}, [](AssetFile& file) {
    auto asset = std::make_unique<TextAsset>();
    asset->text = std::move(file.bytes);
    return asset;
});

static const AssetReader bytes({".bytes"}, [](AssetFile& file) {
    auto asset = std::make_unique<BytesAsset>();
    asset->bytes = std::move(file.bytes);
    return asset;
});

}  // namespace engine
