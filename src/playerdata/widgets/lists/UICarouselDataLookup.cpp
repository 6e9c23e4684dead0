/*
 * Makes the list's row endless by moving its slots round. When the clipped panel moves,
 * UpdateOnMove refreshes the selection and, if a gap opens on one side, carries one slot there
 * from the other end. firstCell records these moves, and GetCell reads it so that a redraw fills
 * the same range of cells.
 */
#include "playerdata/widgets/lists/UICarouselDataLookup.h"

#include "engine/base/Describe.h"
#include "engine/ui/controls/CenterOnChild.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(UICarouselDataLookup, SelectionDataID)

void UICarouselDataLookup::OnStarted() {
    // CreateSlot adds a DragScrollView only if this is set, so it must come before the first draw.
    IsScrollable = true;
    Super::OnStarted();
    SlotsContainer->GetOrAdd<CenterOnChild>();
    SlotsContainerUIPanel().onClipMove.Add(this, [this](Panel&) { UpdateOnMove(); });
    UpdateSelection();
}

// Wraps the slots round the range that starts at firstCell: with 5 slots and firstCell 7, slot 0
// gives -7 % 5 = -2, corrected to 3, and so cell 10. There must be at least one slot.
int UICarouselDataLookup::GetCell(int slotIndex) const {
    const int count = int(Slots().size());
    const int place = (slotIndex - firstCell) % count;
    return firstCell + (place < 0 ? place + count : place);
}

void UICarouselDataLookup::CenterOnSlot(int slotIndex) {
    StartTask([this, slotIndex]() -> Task {
        co_await NextFrame();
        if (slotIndex >= int(Slots().size())) co_return;
        SlotsContainer->GetOrAdd<CenterOnChild>().CenterOn(Slots()[slotIndex]->GetSceneObject());
    });
}

void UICarouselDataLookup::UpdateSelection() {
    UIBindableItemDataLookup* slot = SlotInCenterOfClipping();
    if (selectedSlot == slot) return;
    selectedSlot = slot;
    if (!slot) return;
    const std::string item = slot->DefaultDataID();
    const auto place = std::ranges::find(Slots(), slot);
    const bool isOwn = place != Slots().end();
    Table selection{{"itemKey", nullptr}, {"index", isOwn ? int(place - Slots().begin()) : -1}};
    if (!item.empty()) selection.Set("itemKey", GetItemKeyFromDataID(item));
    DataLookupsCache::Instance().CacheData(SelectionDataID, selection);
}

void UICarouselDataLookup::UpdateOnMove() {
    UpdateSelection();
    const float amount = ScrollAmount();
    const bool isMovingLeft = std::exchange(lastScrollAmount, amount) > amount;
    if (Slots().empty()) return;

    const auto placeOf = [](const auto& slot) { return slot->GetSceneObject().GetLocalPosition().x; };
    const auto [leftmost, rightmost] = std::ranges::minmax_element(Slots(), {}, placeOf);
    const ClipRegion view = SlotsContainerUIPanel().GetFinalClipRegion();
    const bool hasGap = isMovingLeft ? placeOf(*rightmost) < view.centre.x + view.size.x / 2
                                     : placeOf(*leftmost) > view.centre.x - view.size.x / 2;
    if (!hasGap) return;
    // With 5 slots and firstCell 0, moving left makes firstCell 1 and puts the leftmost slot into
    // cell 5, while moving right puts the rightmost one into cell -1.
    firstCell += isMovingLeft ? 1 : -1;
    const int cell = isMovingLeft ? firstCell + int(Slots().size()) - 1 : firstCell;
    const auto& moved = isMovingLeft ? *leftmost : *rightmost;
    moved->GetSceneObject().SetLocalPosition(GetCellPosition(cell));
}

}  // namespace game
