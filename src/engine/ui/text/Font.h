#pragma once

#include "engine/assets/Asset.h"
#include "engine/base/Enum.h"

namespace engine {

ENUM(FontStyle, Normal, Bold, Italic, BoldAndItalic)

class Texture;

/// Base of the two kinds of fonts: DynamicFont and BitmapFont.
class Font : public Asset {
    DESCRIBE(Font, Asset)
public:
    /// The picture that the printed triangles are cut from; null while there is none.
    virtual Texture* GetTexture() const = 0;
};

}  // namespace engine
