#pragma once

#include "playerdata/widgets/ColorLibEntry.h"
#include "playerdata/widgets/DataLookup.h"

namespace engine {
class TextWidget;
}

namespace game {

/// Shows the border for the quality at its path, "1" to "6".
class UIItemLvlDataLookup : public DataLookup {
    DESCRIBE(UIItemLvlDataLookup, DataLookup)
public:
    /// The name of the border's sprite; empty if the text isn't a quality.
    static std::string LvlToStr(std::string_view quality);
    static Colour GetQualityColor(int32_t quality);

    /// The item that a tooltip shows as the result of an upgrade; empty if there is none. Pictures and borders show
    /// that item, too.
    static std::string GetPreviewedItemID() { return GetLookupData<std::string>("next_upgrade_id"); }

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// Shows the name of the item whose id is at its path, in the colour of its quality.
class UINameDataLookup : public DataLookup {
    DESCRIBE(UINameDataLookup, DataLookup)
public:
    /// If the template names none, the label on the same object.
    Ref<TextWidget> m_text;

    /// Shows "" for an unknown item.
    static void ShowName(TextWidget& label, const std::string& itemID);

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// Marks items that a hero wears. Bound to the item's "equipment_type".
class UIItemEquipedDataLookup : public DataLookup {
    DESCRIBE(UIItemEquipedDataLookup, DataLookup)
public:
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// Gives the sprite beside it a colour for each value.
class UISpriteColorTintDataLookup : public DataLookup {
    DESCRIBE(UISpriteColorTintDataLookup, DataLookup)
public:
    std::vector<ColorLibEntry> ColorLib;
    /// The path of the value. Changes at the bound paths only trigger the update.
    std::string DataPath;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
