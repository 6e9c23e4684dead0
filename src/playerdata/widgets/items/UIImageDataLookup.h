#pragma once

#include "playerdata/widgets/DataLookup.h"

namespace engine {
class TextWidget;
}

namespace game {

/// Shows the icon of the item whose id is at its path.
class UIImageDataLookup : public DataLookup {
    DESCRIBE(UIImageDataLookup, DataLookup)
public:
    /// Chooses another size or style of the icon: appended to its name after a "_".
    std::string m_PostFix;
    /// Shows the item's name in the colour of its quality. May be none.
    Ref<TextWidget> m_ItemName;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// Shows the picture whose name is at its path.
class UIImageOnlyDataLookup : public DataLookup {
    DESCRIBE(UIImageOnlyDataLookup, DataLookup)
public:
    std::string m_PostFix;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

struct SpriteLibEntry {
    DESCRIBE_RECORD(SpriteLibEntry)

    std::string Key;
    std::string SpriteName;
};

/// Shows the picture that SpriteLib has for the value. If IsValueTriggered is off, the value is the picture's name.
class UIImageAdvancedDataLookup : public DataLookup {
    DESCRIBE(UIImageAdvancedDataLookup, DataLookup)
public:
    bool IsValueTriggered = false;
    std::vector<SpriteLibEntry> SpriteLib;
    /// Shown for values without a picture.
    std::string DefaultSpriteName;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// Shows the texture whose name is at its path.
class ImageDataLookup : public DataLookup {
    DESCRIBE(ImageDataLookup, DataLookup)
public:
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
