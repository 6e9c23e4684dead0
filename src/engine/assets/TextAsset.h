#pragma once

#include "engine/assets/Asset.h"

namespace engine {

/// A text file: ".txt" or ".json".
class TextAsset : public Asset {
    DESCRIBE(TextAsset, Asset)
public:
    std::string text;
};

/// A file that only its user understands: ".bytes".
class BytesAsset : public Asset {
    DESCRIBE(BytesAsset, Asset)
public:
    std::string bytes;
};

}  // namespace engine
