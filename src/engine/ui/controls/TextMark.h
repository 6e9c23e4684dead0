#pragma once

#include "engine/ui/widgets/Widget.h"

namespace engine {

/// The caret of an input, or the colour behind its selected text: plain quads at the places of a printed text.
class TextMark : public Widget {
    DESCRIBE(TextMark, Widget)
public:
    /// Four corners for each quad, in the order of Geometry.
    void SetCorners(std::vector<Vec3> value);
    bool IsEmpty() const { return corners.empty(); }

    Texture* GetTexture() const override;

protected:
    void OnFill(Geometry& geometry) override;

private:
    std::vector<Vec3> corners;
};

}  // namespace engine
