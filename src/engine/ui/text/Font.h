#pragma once

#include "engine/base/Enum.h"
#include "engine/base/Object.h"

#include <string>

namespace engine {

ENUM(FontStyle, Normal, Bold, Italic, BoldAndItalic)

class Texture;

/// What text is printed with: a DynamicFont or a BitmapFont.
class Font : public Object {
    DESCRIBE(Font, Object)
public:
    const std::string& GetName() const override { return name; }
    void SetName(std::string value) { name = std::move(value); }

    /// The picture that the printed triangles are cut from; null while there is none.
    virtual Texture* GetTexture() const = 0;

private:
    std::string name;
};

}  // namespace engine
