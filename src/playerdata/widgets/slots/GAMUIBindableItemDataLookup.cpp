/*
 * Spreads the item of a slot over the widgets below it. An update first goes through the base
 * class; then UpdateUI() binds each widget to one key of the item's path, and the widgets fetch
 * their values themselves. Two switches act on this: SetAllowUIUpdate() freezes the slot and its
 * widgets, and SetForceEmpty() hides the parts without unbinding them.
 */
#include "playerdata/widgets/slots/GAMUIBindableItemDataLookup.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/SetShown.h"
#include "playerdata/widgets/items/UIImageDataLookup.h"
#include "playerdata/widgets/items/UIItemLvlDataLookup.h"
#include "playerdata/widgets/labels/UILabelDataLookup.h"

namespace game {

DESCRIBE_MEMBERS(GAMUIBindableItemDataLookup, QuantityLabel, Image, LvlBorder, Name, EMask, IconVfx, ShowIconVfxDataId)

static void Bind(DataLookup* widget, const std::string& item, const char* key) {
    // An empty slot gets an empty path, not a bare ".num".
    if (widget) widget->SetDefaultDataID(item.empty() ? "" : item + key);
}

void GAMUIBindableItemDataLookup::OnLookupUpdate(const std::string& dataID, const Value& value) {
    Super::OnLookupUpdate(dataID, value);
    if (allowUIUpdate) UpdateUI();
}

void GAMUIBindableItemDataLookup::UpdateUI() {
    const std::string item = FinalDataID();
    // The quantity comes back only beside an active image. An update while the slot is forced
    // empty, with its image hidden, therefore doesn't bring the number back.
    if (IsNonStackable()) SetShown(QuantityLabel, false);
    else if (Image && Image->GetSceneObject().IsActive()) SetShown(QuantityLabel, true);
    Bind(QuantityLabel.Get(), item, ".num");
    Bind(Image.Get(), item, ".economy_id");
    Bind(LvlBorder.Get(), item, ".qualityLevel");
    Bind(Name.Get(), item, ".economy_id");
    Bind(EMask.Get(), item, ".equipment_type");
    UpdateIconVfx(item);
}

void GAMUIBindableItemDataLookup::UpdateIconVfx(const std::string& item) {
    if (!IconVfx) return;
    const bool hasKey = !item.empty() && !ShowIconVfxDataId.empty();
    const Value value = hasKey ? GetLookupData<Value>(item + "." + ShowIconVfxDataId) : Value();
    // A missing or unreadable value counts as false. The result is kept so that
    // SetForceEmpty(false) can restore the effect without reading the data.
    m_showVfx = ParseBool(value.ToText()).value_or(false);
    IconVfx->SetActive(m_showVfx);
}

bool GAMUIBindableItemDataLookup::IsNonStackable() const {
    // An item without "system" counts as stackable.
    const std::string system = QZ::Dot::String("system", GetLookupData<Value>(FinalDataID()), "");
    return system == "Equipment" || system == "LuckStonePlaceHolder";
}

int32_t GAMUIBindableItemDataLookup::CurrentQuantityNum() const {
    return QZ::Dot::Integer("num", GetLookupData<Value>(FinalDataID()), 0);
}

void GAMUIBindableItemDataLookup::SetCurrentQuantityNum(int32_t value) {
    // Only the text is replaced; the label stays bound to its path.
    if (QuantityLabel) QuantityLabel->SetLabelText(ToText(value));
}

void GAMUIBindableItemDataLookup::SetForceEmpty(bool value) {
    Super::SetForceEmpty(value);
    // A frozen slot keeps the visibility of its parts.
    if (!allowUIUpdate) return;
    SetShown(QuantityLabel, !value && !IsNonStackable());
    SetShown(Image, !value);
    SetShown(LvlBorder, !value);
    SetShown(EMask, !value);
    SetShown(IconVfx, !value && m_showVfx);
}

void GAMUIBindableItemDataLookup::SetAllowUIUpdate(bool value) {
    allowUIUpdate = value;
    for (auto* widget : GetSceneObject().GetAllBelow<DataLookup>()) {
        // Widgets on the slot's own object, this one included, are left out; the slot obeys
        // allowUIUpdate instead.
        if (&widget->GetSceneObject() != &GetSceneObject()) widget->SetAllowLookupUpdate(value);
    }
    // Catches up with the changes that were ignored meanwhile.
    if (value) UpdateUI();
}

void GAMUIBindableItemDataLookup::ShowParts(bool areShown) {
    // The casts give the list one common pointer type. IconVfx is a plain scene object and isn't
    // affected.
    for (DataLookup* part : {static_cast<DataLookup*>(QuantityLabel.Get()), static_cast<DataLookup*>(Image.Get()),
                             static_cast<DataLookup*>(LvlBorder.Get()), static_cast<DataLookup*>(Name.Get()),
                             static_cast<DataLookup*>(EMask.Get())}) {
        SetShown(part, areShown);
    }
}

}  // namespace game
