#pragma once

#include "playerdata/widgets/ColorLibEntry.h"
#include "playerdata/widgets/DataLookup.h"

namespace engine {
class TextWidget;
}

namespace game {

/// Shows the border for the quality that stands at its path, "1" to "6".
class UIItemLvlDataLookup : public DataLookup {
    DESCRIBE(UIItemLvlDataLookup, DataLookup)
public:
    /// The border's sprite; empty for anything else than a quality.
    static std::string LvlToStr(std::string_view quality);
    static Colour GetQualityColor(int32_t quality);

    /// While a tooltip shows what an item can be upgraded to, pictures and borders show that item, too. Empty
    /// otherwise.
    static std::string GetPreviewedItemID() { return GetLookupData<std::string>("next_upgrade_id"); }

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// Shows the name of the item whose id stands at its path, in the colour of its quality.
class UINameDataLookup : public DataLookup {
    DESCRIBE(UINameDataLookup, DataLookup)
public:
    /// The label beside it when a template names none.
    Ref<TextWidget> m_text;

    /// Without a template of the item, the label becomes empty.
    static void ShowName(TextWidget& label, const std::string& itemID);

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// Marks items that are worn. It is bound to the item's "equipment_type".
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
    /// Where the value stands. The bound paths only say when to look.
    std::string DataPath;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
