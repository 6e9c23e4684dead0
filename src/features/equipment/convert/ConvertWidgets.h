#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/CenterOnChild.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/widgets/lists/UICarouselDataLookup.h"
#include "playerdata/widgets/slots/GAMUIBindableItemDataLookup.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"

namespace game {

/// A type of gems on the carousel. A tap moves it to the middle.
class ConvertGemTypeItem : public Component {
    DESCRIBE(ConvertGemTypeItem, Component)
public:
    std::string TypeName;

    void OnItemClick();
};

/// Stores the type in the middle of the carousel in the player's data, and highlights it.
class ConvertGemSelector : public Component {
    DESCRIBE(ConvertGemSelector, Component)
public:
    Ref<CenterOnChild> centring;
    Ref<SceneObject> selectedMark;

    /// Null while the player drags the carousel.
    ConvertGemTypeItem* selectedItem() const;
    void OnFrame() override;
};

/// A carousel whose items are created from GemsTypeSettings. No screen has it yet.
class GemsConversionViewConversionTypeSelector : public UICarouselDataLookup {
    DESCRIBE(GemsConversionViewConversionTypeSelector, UICarouselDataLookup)
public:
    struct GemTypeSettingsValue {
        DESCRIBE_RECORD(GemTypeSettingsValue)
        std::string TypeName;
        std::string IconEconomyID;
        Colour GemColor = Colour::white;
    };
    std::vector<GemTypeSettingsValue> GemsTypeSettings;

    Colour GetGemColor(const std::string& economyId) const;
    void OnStarted() override;
};

/// Stores the list of selected stacks. Calculates their inventory ids and the total cost from it.
class GemsConversionViewGemsToConvertHandler : public DataLookup {
    DESCRIBE(GemsConversionViewGemsToConvertHandler, DataLookup)
public:
    static constexpr char kChosen[] = "blacksmith.gemsConversion.gemsToConvert";
    static constexpr char kChosenIds[] = "blacksmith.gemsConversion.inventoryIds";
    static constexpr char kCost[] = "blacksmith.gemsConversion.conversionTotalCost";
    static constexpr size_t kSlots = 8;

    /// The paths of the selected stacks; empty slots have no path.
    static List GemsList() { return GetLookupData<List>(kChosen); }
    static void Clear();
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnStarted() override;
    void OnDisabled() override { Clear(); }
};

/// Shows the cost or, for a short time, a warning that there is no free slot.
class GemsConversionViewInfoBox : public Component {
    DESCRIBE(GemsConversionViewInfoBox, Component)
public:
    Ref<SceneObject> NoAvailableGemSlotsWarning, ConversionCost;
    float NoAvailableGemSlotsWarningDuration = 2;

    static Ref<GemsConversionViewInfoBox>& Instance();
    void ShowConversionCost();
    void ShowNoAvailableGemSlotsWarning();
    void OnStarted() override;

private:
    TaskHandle warning;
};

/// A stack of gems in the list or in a conversion slot.
class ConvertViewUIBindableItem : public GAMUIBindableItemDataLookup {
    DESCRIBE(ConvertViewUIBindableItem, GAMUIBindableItemDataLookup)
public:
    void OnDoubleClickSelection() override;
    void OnToolTipSelection() override { OnDoubleClickSelection(); }
    UIBindableItemDataLookup* OnStopDrag(SceneObject* dropTarget, bool predictDestinationOnly) override;
    void OnStarted() override;
};

}  // namespace game
