/*
 * Runs the widgets for converting gems: a carousel for the gem type, the chosen stacks with their
 * cost, a box that shows the cost or a warning, and the item slots. They work together mostly
 * through entries in the player's data, where one widget stores a choice and others look it up.
 * The warning is the exception, as slots reach the box directly through its Instance.
 */
#include "features/equipment/convert/ConvertWidgets.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "features/equipment/Blacksmith.h"
#include "features/equipment/Carousel.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ConvertGemTypeItem, TypeName, OnItemClick)
DESCRIBE_MEMBERS(ConvertGemSelector, centring, selectedMark)
DESCRIBE_MEMBERS(GemsConversionViewConversionTypeSelector::GemTypeSettingsValue, TypeName, IconEconomyID, GemColor)
DESCRIBE_MEMBERS(GemsConversionViewConversionTypeSelector, GemsTypeSettings)
DESCRIBE_MEMBERS(GemsConversionViewGemsToConvertHandler)
DESCRIBE_MEMBERS(GemsConversionViewInfoBox, NoAvailableGemSlotsWarning, ConversionCost,
                 NoAvailableGemSlotsWarningDuration)
DESCRIBE_MEMBERS(ConvertViewUIBindableItem)

using ChosenStacks = GemsConversionViewGemsToConvertHandler;

// Only moves the carousel. The type is chosen when OnFrame finds this item in the middle.
void ConvertGemTypeItem::OnItemClick() {
    GetSceneObject().GetInParents<CenterOnChild>()->CenterOn(GetSceneObject());
}

// Null while the carousel is dragged, when nothing is in the middle, or when the middle object
// isn't a gem type.
ConvertGemTypeItem* ConvertGemSelector::selectedItem() const {
    const SceneObject* middle = Carousel::IsDragging(*centring) ? nullptr : Carousel::GetMiddle(*centring);
    return middle ? middle->Get<ConvertGemTypeItem>() : nullptr;
}

void ConvertGemSelector::OnFrame() {
    constexpr char kSelected[] = "blacksmith.gemsConversion.selectedConversionGemType.itemKey";
    selectedMark->SetActive(selectedItem() != nullptr);
    // Asks for the middle again without regard to dragging, so the stored type follows the
    // carousel during a drag while the mark is hidden. It is stored only when it differs, which
    // avoids a write in every frame.
    const SceneObject* middle = Carousel::GetMiddle(*centring);
    const auto* item = middle ? middle->Get<ConvertGemTypeItem>() : nullptr;
    if (item && DataLookup::GetLookupData<std::string>(kSelected) != item->TypeName)
        Blacksmith::Store(kSelected, item->TypeName);
}

void GemsConversionViewConversionTypeSelector::OnStarted() {
    Table types;
    for (const auto& type : GemsTypeSettings)
        types.Set(type.TypeName, Table{{"economy_id", type.IconEconomyID + "_UI"}});
    // The table has to be in place before the base class starts.
    Blacksmith::Store(CurrentPageSettings().DataID, types);
    Super::OnStarted();
}

// Expects the id without the "_UI" that OnStarted adds for the table. An unknown id is logged and
// gives white.
Colour GemsConversionViewConversionTypeSelector::GetGemColor(const std::string& economyId) const {
    const auto found = std::ranges::find(GemsTypeSettings, economyId, &GemTypeSettingsValue::IconEconomyID);
    if (found != GemsTypeSettings.end()) return found->GemColor;
    Debug::Log("[GemsConversionViewConversionTypeSelector]GetGemColor: Can't find gem {0}'s color settings!",
               economyId);
    return Colour::white;
}

// Stores kSlots null values rather than an empty list, so each slot has an entry that reads as
// empty.
void ChosenStacks::Clear() {
    Blacksmith::Store(kChosen, List(std::vector<Value>(kSlots)));
}

void ChosenStacks::OnStarted() {
    dataIDList = {kChosen};
    Clear();
    Super::OnStarted();
}

// Works out ids and cost afresh from all slots, whichever entry changed. Empty slots and stacks
// that no longer exist are skipped, so the id list can be shorter than kSlots.
void ChosenStacks::OnLookupUpdate(const std::string&, const Value&) {
    List ids;
    int64_t cost = 0;
    for (const Value& path : GemsList()) {
        const Value stack = path ? GetLookupData<Value>(path.ToText()) : Value();
        if (!stack) continue;
        ids.Add(Dot::String("inventory_id", stack, ""));
        // Widened before multiplying: 100000 gems at 30000 gold make 3000000000, too much for an
        // int32_t.
        cost += int64_t(Dot::Integer("num", stack, 0)) * Dot::Integer("conversionGold", stack, 0);
    }
    Blacksmith::Store(kChosenIds, ids);
    Blacksmith::Store(kCost, cost);
}

// Returns a reference so that OnStarted can register the box; the one started last is used.
Ref<GemsConversionViewInfoBox>& GemsConversionViewInfoBox::Instance() {
    static Global<Ref<GemsConversionViewInfoBox>> box;
    return *box;
}

void GemsConversionViewInfoBox::OnStarted() {
    Instance() = this;
    ShowConversionCost();
}

void GemsConversionViewInfoBox::ShowConversionCost() {
    NoAvailableGemSlotsWarning->SetActive(false);
    ConversionCost->SetActive(true);
}

void GemsConversionViewInfoBox::ShowNoAvailableGemSlotsWarning() {
    ConversionCost->SetActive(false);
    NoAvailableGemSlotsWarning->SetActive(true);
    // Stops the earlier countdown, which would otherwise end the new warning early. With a
    // duration of 3 seconds and a second call after 2, the warning would vanish 1 second later
    // instead of 3.
    warning.Stop();
    warning = StartTask([this]() -> Task {
        co_await Seconds(NoAvailableGemSlotsWarningDuration);
        ShowConversionCost();
    });
}

static void WarnOfFullSlots() {
    if (const Ref box = GemsConversionViewInfoBox::Instance()) box->ShowNoAvailableGemSlotsWarning();
}

void ConvertViewUIBindableItem::OnStarted() {
    Super::OnStarted();
    useEmptySlotOnlyForDragSelection = true;
}

// A double click on a chosen stack takes it back, and one on any other stack puts it in the first
// free slot. Empty cells and items still in transition are ignored.
void ConvertViewUIBindableItem::OnDoubleClickSelection() {
    if (GetItemSlotState().isInTransition || ShowEmpty()) return;
    if (IsSelectionSlot) {
        ClearSelection(false, true);
        return;
    }
    const auto entries = ValidSelectionDataIDList();
    const auto free = std::ranges::find_if(
        entries, [](const std::string& entry) { return GetLookupData<std::string>(entry).empty(); });
    if (free != entries.end()) DoSelection(*free, false);
    else if (!entries.empty()) WarnOfFullSlots();
}

UIBindableItemDataLookup* ConvertViewUIBindableItem::OnStopDrag(SceneObject* dropTarget, bool predictDestinationOnly) {
    UIBindableItemDataLookup* destination = Super::OnStopDrag(dropTarget, predictDestinationOnly);
    // A mere prediction of the destination must not bring up the warning.
    if (!predictDestinationOnly && !HasAvailableDragSlot()) WarnOfFullSlots();
    return destination;
}

}  // namespace game
