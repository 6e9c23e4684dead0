#pragma once

#include "engine/ui/text/DynamicFont.h"

#include <memory>
#include <string>
#include <vector>

struct FT_FaceRec_;
struct FT_LibraryRec_;

namespace engine {

/// A font file of this machine, or several: a later one draws what those before it don't have.
class FreeTypeFont : public DynamicFont {
    DESCRIBE(FreeTypeFont, DynamicFont)
public:
    /// A font that can't be read is logged and has no characters.
    explicit FreeTypeFont(const std::vector<std::string>& paths);
    ~FreeTypeFont() override;

protected:
    std::optional<Drawing> Draw(char16_t code, int size, FontStyle style) override;

private:
    FT_LibraryRec_* library = nullptr;
    std::vector<FT_FaceRec_*> faces;
};

/// Where a font file of the system's packages lies: an installed game has a copy of its own beside the program.
std::string FindFontFile(const std::string& systemPath);

/// The font of texts that name none. It has Chinese and Thai characters.
DynamicFont& DefaultFont();

}  // namespace engine
