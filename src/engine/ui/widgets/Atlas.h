#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/base/maths/Rect.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Texture;

/// Widths along the four sides of a picture.
struct Edges {
    DESCRIBE_RECORD(Edges)

    int left = 0;
    int bottom = 0;
    int right = 0;
    int top = 0;

    int Width() const { return left + right; }
    int Height() const { return bottom + top; }
    friend bool operator==(const Edges&, const Edges&) = default;
};

/// One picture of an atlas, in pixels of its texture. The place counts from the texture's top left corner.
struct SpriteData {
    DESCRIBE_RECORD(SpriteData)

    std::string name;
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;
    /// The edges that keep their size when the picture is drawn sliced.
    Edges border;
    /// Clear edges that were cut away to save room. They still count for the picture's size.
    Edges padding;

    int PaddedWidth() const { return width + padding.Width(); }
    int PaddedHeight() const { return height + padding.Height(); }
    /// Its place in the texture, from (0, 0) at the bottom left to (1, 1).
    Rect GetUV(const Texture& texture) const;
};

/// Many pictures in one texture, each found by its name.
class Atlas : public DataAsset {
    DESCRIBE(Atlas, DataAsset)
public:
    Ref<Texture> texture;
    /// The size of a pixel of the texture, in design units.
    float pixelSize = 1;
    std::vector<SpriteData> sprites;

    /// The picture, or null.
    const SpriteData* Find(std::string_view name) const;
};

}  // namespace engine
