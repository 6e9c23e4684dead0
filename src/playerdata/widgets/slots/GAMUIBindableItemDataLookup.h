#pragma once

#include "playerdata/widgets/slots/UIBindableItemDataLookupWithGAMVFX.h"

namespace game {

class UIImageDataLookup;
class UIItemEquipedDataLookup;
class UIItemLvlDataLookup;
class UILabelDataLookup;
class UINameDataLookup;

/// The slot of bags, equipment and gems. It binds the widgets below it to its item, and they show its parts.
class GAMUIBindableItemDataLookup : public UIBindableItemDataLookupWithGAMVFX {
    DESCRIBE(GAMUIBindableItemDataLookup, UIBindableItemDataLookupWithGAMVFX)
public:
    Ref<UILabelDataLookup> QuantityLabel;
    Ref<UIImageDataLookup> Image;
    // A template may leave these out.
    Ref<UIItemLvlDataLookup> LvlBorder;
    Ref<UINameDataLookup> Name;
    Ref<UIItemEquipedDataLookup> EMask;
    /// Shown while the item says "true" under this key.
    Ref<SceneObject> IconVfx;
    std::string ShowIconVfxDataId;

    /// Of equipment there is only one, so no quantity is shown.
    bool IsNonStackable() const;
    int32_t CurrentQuantityNum() const;
    /// Shows another number until the data changes.
    void SetCurrentQuantityNum(int32_t value);

    /// While it is off, the slot and all below it stay as they are, whatever the data.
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
