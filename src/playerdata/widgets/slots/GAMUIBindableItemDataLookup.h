#pragma once

#include "playerdata/widgets/slots/UIBindableItemDataLookupWithGAMVFX.h"

namespace game {

class UIImageDataLookup;
class UIItemEquipedDataLookup;
class UIItemLvlDataLookup;
class UILabelDataLookup;
class UINameDataLookup;

/// The slot of bags, equipment and gems. It binds the widgets below it to its item, each of which shows one property.
class GAMUIBindableItemDataLookup : public UIBindableItemDataLookupWithGAMVFX {
    DESCRIBE(GAMUIBindableItemDataLookup, UIBindableItemDataLookupWithGAMVFX)
public:
    Ref<UILabelDataLookup> QuantityLabel;
    Ref<UIImageDataLookup> Image;
    // Optional widgets of the template
    Ref<UIItemLvlDataLookup> LvlBorder;
    Ref<UINameDataLookup> Name;
    Ref<UIItemEquipedDataLookup> EMask;
    /// Shown while the item says "true" under this key.
    Ref<SceneObject> IconVfx;
    std::string ShowIconVfxDataId;

    /// True for equipment, which shows no quantity.
    bool IsNonStackable() const;
    int32_t CurrentQuantityNum() const;
    /// Shows this quantity until the data changes.
    void SetCurrentQuantityNum(int32_t value);

    /// While off, the slot and the widgets below it ignore changes of the data.
    void SetAllowUIUpdate(bool value);
    void UpdateUI();
    void HideItem() { ShowParts(false); }
    void ShowItem() { ShowParts(true); }

    void SetForceEmpty(bool value) override;
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    void ShowParts(bool areShown);
    void UpdateIconVfx(const std::string& item);

    bool m_showVfx = false;
    bool allowUIUpdate = true;
};

}  // namespace game
