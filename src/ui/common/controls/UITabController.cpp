/*
 * Switches pages by activating the objects of one TabLibEntry and deactivating those of the
 * others. m_tabObj is the button last pressed and shownTab the one whose page is on screen; they
 * differ from a press until the switch, which the transition mask may delay. OnTabPressed records
 * the press and runs PressEventList, then ShowTabObj, called directly or by the mask, works out
 * the page from m_tabObj.
 */
#include "ui/common/controls/UITabController.h"

#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/widgets/TextWidget.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"
#include "ui/framework/screens/ScreenTransitionMask.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(TabLibEntry, TabObj, PressedTabObj, GameViewObj, GameObj3D, TabTitle)
DESCRIBE_MEMBERS(UITabController, TabLibPrefabs, NormalTextColor, SelectedTextColor, ShowBlackTransition,
                 PressEventList, OnTabPressed)

void UITabController::OnStarted() {
    for (TabLibEntry& entry : TabLibPrefabs) {
        if (entry.TabObj) BindButton(entry);
    }
    // A tab selected before the start, for instance by SelectTab, has set m_tabObj and must not
    // give way to the first one.
    if (!m_tabObj) InitTab();
}

void UITabController::BindButton(TabLibEntry& entry) {
    SceneObject& tabObj = *entry.TabObj;
    // The bar alone says which tab is marked: a toggle would also mark one that stays locked.
    if (auto* toggle = tabObj.Get<Toggle>()) {
        if (toggle->activeMark) {
            // From here on the mark is shown and hidden by SetActive, so its alpha must be full
            // whatever the toggle left there.
            toggle->activeMark->SetAlpha(1);
            entry.PressedTabObj = &toggle->activeMark->GetSceneObject();
            entry.PressedTabObj->SetActive(IsShown(&tabObj));
        }
        Destroy(toggle);
    }
    auto& button = tabObj.GetOrAdd<Button>();
    // A button that already has a handler keeps it alone; adding ours to a template's would handle
    // each click twice.
    if (!button.onClick) button.onClick.Add(this, [this, tab = Ref(&tabObj)] { OnTabPressed(tab.Get()); });
}

const TabLibEntry* UITabController::FindEntry(const SceneObject* tabObj) const {
    // A null button matches nothing, not even an entry whose TabObj is unset.
    const auto isOfTab = [&](const TabLibEntry& entry) { return tabObj && entry.TabObj.Get() == tabObj; };
    const auto found = std::ranges::find_if(TabLibPrefabs, isOfTab);
    return found == TabLibPrefabs.end() ? nullptr : &*found;
}

std::string UITabController::CurTabName() const {
    return m_tabObj ? m_tabObj->GetName() : "";
}

int UITabController::CurTabIndex() const {
    const TabLibEntry* entry = FindEntry(m_tabObj.Get());
    // The entry lies inside the vector, so its distance from the start is the index: 2 for the
    // third tab.
    return entry ? int(entry - TabLibPrefabs.data()) : -1;
}

void UITabController::SelectTab(int index) {
    if (index >= 0 && index < std::ssize(TabLibPrefabs)) OnTabPressed(TabLibPrefabs[index].TabObj.Get());
}

SceneObject* UITabController::SelectPage(std::string_view path) {
    for (const TabLibEntry& entry : TabLibPrefabs) {
        SceneObject* page = entry.GameViewObj.Get();
        // This compares plain beginnings: a page "Shop" takes "Shop/Gems" but also "Shopping", so
        // the order of the entries matters.
        if (!page || !path.starts_with(page->GetName())) continue;
        OnTabPressed(entry.TabObj.Get());
        // The page is returned even if an override refused the press or the mask has yet to
        // switch.
        return page;
    }
    return nullptr;
}

void UITabController::OnTabPressed(SceneObject* tabObj) {
    // Set before the handlers run, so that CurTabName and CurTabIndex already give them the new
    // tab.
    m_tabObj = tabObj;
    PressEventList();
    if (IsShown(tabObj)) return;
    auto* mask = ShowBlackTransition ? ScreenTransitionMask::Instance() : nullptr;
    if (mask) mask->ShowMask({this, &UITabController::ShowTabObj});
    else ShowTabObj();
}

void UITabController::InitTab() {
    if (TabLibPrefabs.empty()) return;
    m_tabObj = TabLibPrefabs.front().TabObj;
    // Otherwise ShowTabObj would return early if the first tab were the shown one.
    shownTab = nullptr;
    ShowTabObj();
}

void UITabController::ShowTabObj() {
    const TabLibEntry* entry = FindEntry(m_tabObj.Get());
    // Presses may have changed m_tabObj while the mask closed: with A shown, pressing B and then A
    // leaves nothing to switch.
    if (!entry || IsShown(m_tabObj.Get())) return;
    // Hiding comes first because entries may share an object, which must end up active, and
    // because it clears shownTab.
    HideAllGameViewAndPressedTabObj();
    shownTab = m_tabObj;
    SetSelected(*entry, true);
    // An item that flew on the former page never arrives.
    if (entry->GameViewObj) GetItemSlotState().isInTransition = false;
}

void UITabController::HideAllGameViewAndPressedTabObj() {
    shownTab = nullptr;
    for (const TabLibEntry& entry : TabLibPrefabs) SetSelected(entry, false);
}

void UITabController::SetSelected(const TabLibEntry& entry, bool isSelected) const {
    for (const auto& object : {entry.GameViewObj, entry.GameObj3D, entry.PressedTabObj}) {
        if (object) object->SetActive(isSelected);
    }
    if (entry.TabTitle) entry.TabTitle->SetColour(isSelected ? SelectedTextColor : NormalTextColor);
}

}  // namespace game
