/*
 * Keeps a record of one item under "tooltip" in the player's data and opens the panel that fits
 * its system and context. A Display call first refuses an empty target or a second tooltip, then
 * replaces the record, and then ChoosePanel finds or clones the panel before OpenPanel activates
 * it. m_currentTooltipObject is what blocks further calls, so HideTooltip or HideTooltipForPress
 * has to reset it before another tooltip can open.
 */
#include "features/tooltips/UITooltipManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/layout/LayoutBox.h"
#include "engine/ui/widgets/Widget.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/util/objects/GameUtils.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/framework/stack/UIStack.h"
#include "ui/framework/widgets/UIResourceComponent.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(TooltipLibraryEntry, systemName, contextName, tooltipObject)
DESCRIBE_MEMBERS(UITooltipManager, tooltipLibrary, tooltipDataPanelRoot, ShowToolTipSound, HideToolTipSound)
DESCRIBE_MEMBERS(UITooltipPressPos, m_Container)

static constexpr char kContext[] = "tooltip.context";

static Global<Ref<UITooltipManager>> instance;

static void Write(std::string_view path, const Value& value) {
    DataLookupsCache::Instance().CacheData(path, value);
}

static Value Read(std::string_view path) {
    return DataLookup::GetLookupData<Value>(path);
}

static void ClearRecord() {
    Write("tooltip", {});
}

/// The path of an equipment slot. The hero is the one selected in the bag or, if the bag hasn't been opened yet, the
/// lead hero, whose equipment is at the top level. Some servers only send that.
static std::string GetSlot(const std::string& type) {
    const auto position = DataLookup::GetLookupData<std::string>("buddyinventory.target");
    // With buddyinventory.pos1 selected and a table of equipment there, the weapon's slot is
    // buddyinventory.pos1.equippedItems.Weapon; otherwise it is equippedItems.Weapon.
    const bool hasOwn = !position.empty() && Read(position + ".equippedItems").As<Table>();
    return (hasOwn ? position + "." : "") + "equippedItems." + type;
}

/// If the item is equipment from the bag, stores the worn pieces for the comparison. Returns the context, which depends
/// on their number.
static const char* WriteComparison(const Table& item) {
    const bool isSpareEquipment =
        Dot::String("system", item, "") == "Equipment" && Dot::String("location", item, "") == "bag_items";
    if (!isSpareEquipment) return "default";

    const std::string type = Dot::String("equipment_type", item, "");
    const std::string slot = GetSlot(type);
    std::vector<std::string> worn;
    if (type == "Ring" || type == "Jewelry") {
        // These types have two slots, such as Ring0 and Ring1. The slots' own paths are stored,
        // and if the first slot is empty, the second becomes the first piece to compare.
        for (const std::string& path : {slot + "0", slot + "1"}) {
            if (Read(path)) worn.push_back(path);
        }
    } else if (const auto piece = DataLookup::GetLookupData<std::string>(slot); !piece.empty()) {
        // Here the slot's text is the path of the worn piece, for example inventory.61, and that
        // is stored instead of the slot's path.
        worn.push_back(piece);
    }

    if (worn.empty()) return "default";
    Write(UITooltipManager::kCompare, worn[0]);
    if (worn.size() == 1) return "double";
    Write(UITooltipManager::kCompare2, worn[1]);
    return "triple";
}

UITooltipManager* UITooltipManager::Instance() {
    // Created here, because the UI stack's template is in a lower folder, which can't refer to this class.
    if (!*instance && UIStack::IsReady()) {
        const auto* tooltips = LoadAsset<SceneObject>("UI/Tooltips");
        // The new object sets instance in its OnCreated, so the result isn't needed here.
        if (tooltips) GameUtils::InstantiateEx(*tooltips, &UIStack::Instance()->GetSceneObject(), "Tooltips");
    }
    if (!*instance) Debug::LogWarning("UITooltipManager is not awake yet!");
    return instance->Get();
}

void UITooltipManager::OnCreated() {
    Super::OnCreated();
    *instance = this;
}

void UITooltipManager::DisplayTooltip(const std::string& dataID) {
    if (IsRefused(dataID)) return;
    // Cleared after the check above, so that a refused call leaves the open tooltip's record
    // alone.
    ClearRecord();
    const Value value = Read(dataID);
    if (!value) return;
    // Follows one reference: equippedItems.Weapon with the text inventory.61 gives the target
    // inventory.61.
    const std::string target = value.As<Table>() ? dataID : value.ToText();
    const Value item = Read(target);
    if (!item.As<Table>()) return;

    Write(kContext, WriteComparison(*item.As<Table>()));
    // An item without a system keeps the present one; if that is empty, ChoosePanel logs a warning
    // and nothing opens.
    m_tooltipSystem = Dot::String("system", item, m_tooltipSystem);
    // Written after the context and the comparison, so that a widget reacting to the target finds
    // them in place.
    Write(kTarget, target);
    ShowWithSound();
}

void UITooltipManager::DisplayTooltipFromUIBindableItem(UIBindableItemDataLookup& tooltipTarget) {
    auto* source = dynamic_cast<ITooltipSource*>(&tooltipTarget);
    // PrepareTooltip runs before DisplayTooltip decides whether to refuse the call.
    DisplayTooltip(source ? source->PrepareTooltip() : tooltipTarget.DefaultDataID());
}

void UITooltipManager::DisplayTooltipSrc(const std::string& dataID, const std::string& tooltipSystem,
                                         const std::string& context) {
    if (IsRefused(dataID)) return;
    Begin(dataID, tooltipSystem, context);
    // Has to follow Begin, which clears the whole record.
    Write(kUnhave, "0");
    ShowWithSound();
}

void UITooltipManager::DisplayTooltipForPress(const std::string& dataID, const std::string& tooltipSystem,
                                              const std::string& context, const Vec3&, ePressTipAnchorType,
                                              bool isSkillPanel, bool isCanUse, bool isHaveUse,
                                              const Delegate<void()>& useCallback) {
    if (IsRefused(dataID)) return;
    Begin(dataID, tooltipSystem, context);
    const SceneObject* panel = ChoosePanel();
    if (!panel) return;
    // Set between choosing and opening, so that the panel has its use state from the start.
    if (auto* skill = panel->Get<ISkillTooltip>()) skill->SetUseState(isSkillPanel, isCanUse, isHaveUse, useCallback);
    OpenPanel();
}

void UITooltipManager::DisplayResSrcTooltip(const std::string& id, const std::string& tooltipSystem,
                                            const std::string& context, const Vec3& pos, ePressTipAnchorType anchor) {
    if (IsRefused(id)) return;
    Begin(id, tooltipSystem, context);
    const SceneObject* panel = ChoosePanel();
    if (!panel) return;
    if (auto* place = panel->Get<UITooltipPressPos>()) place->SetPosAndAnchor(pos, anchor);
    OpenPanel();
}

void UITooltipManager::HideTooltip() {
    HidePanels();
    // From here on, IsRefused lets a new target through.
    m_currentTooltipObject = nullptr;
    m_tooltipSystem.clear();
    CorvaneAudio::PostEvent(HideToolTipSound);
}

void UITooltipManager::HideTooltipForPress() {
    HidePanels();
    // The screen has to be looked up before m_currentTooltipObject is reset. Closing it can lead
    // back into HideTooltip through the panel's OnRemoveFromStack.
    auto* screen = m_currentTooltipObject ? m_currentTooltipObject->Get<UIController>() : nullptr;
    if (screen) screen->Close();
    m_currentTooltipObject = nullptr;
    m_tooltipSystem.clear();
}

void UITooltipManager::Begin(const std::string& target, const std::string& tooltipSystem, const std::string& context) {
    m_tooltipSystem = tooltipSystem;
    ClearRecord();
    Write(kContext, context);
    Write(kTarget, target);
}

SceneObject* UITooltipManager::ChoosePanel() {
    if (m_tooltipSystem.empty()) {
        Debug::LogWarning("Tooltip Target is NULL!!");
        return nullptr;
    }
    const Value written = Read(kContext);
    const std::string context = written ? written.ToText() : "default";
    const auto entry = std::ranges::find_if(tooltipLibrary, [&](const TooltipLibraryEntry& candidate) {
        return candidate.systemName == m_tooltipSystem && candidate.contextName == context;
    });
    // Leaving here keeps m_currentTooltipObject null, so a call without a matching panel doesn't
    // block later ones.
    if (entry == tooltipLibrary.end() || !entry->tooltipObject) return nullptr;

    MessageDialog::HideCurrent();
    const std::string& name = entry->tooltipObject->GetName();
    // A reference into the map, so that the clone assigned below is kept for later openings.
    // Entries whose templates have the same name share one panel.
    Ref<SceneObject>& panel = m_tooltipDataPanelDic[name];
    if (!panel) {
        panel = &Clone(*entry->tooltipObject, tooltipDataPanelRoot ? tooltipDataPanelRoot.Get() : &GetSceneObject());
        // Stays inactive until OpenPanel, so that callers can position it or set its state first.
        panel->SetActive(false);
        panel->SetName(name);
    }
    m_currentTooltipObject = panel;
    return panel.Get();
}

void UITooltipManager::OpenPanel() {
    // Needs the panel that ChoosePanel selected; callers return early if that gave null.
    SceneObject& panel = *m_currentTooltipObject;
    panel.SetActive(true);
    if (auto* screen = panel.Get<UIController>()) screen->Open();
}

void UITooltipManager::ShowWithSound() {
    if (!ChoosePanel()) return;
    OpenPanel();
    CorvaneAudio::PostEvent(ShowToolTipSound);
}

void UITooltipManager::HidePanels() {
    for (const auto& [name, panel] : m_tooltipDataPanelDic) {
        // Applies to each panel created so far, not just the current one.
        if (panel) panel->SetActive(false);
    }
    ClearRecord();
}

static Pivot GetPivot(ePressTipAnchorType anchor) {
    switch (anchor) {
        case ePressTipAnchorType::RightUp: return Pivot::TopRight;
        case ePressTipAnchorType::RightDown: return Pivot::BottomRight;
        case ePressTipAnchorType::LeftUp: return Pivot::TopLeft;
        default: return Pivot::BottomLeft;
    }
}

void UITooltipPressPos::SetPosAndAnchor(const Vec3& pos, ePressTipAnchorType anchor) {
    SceneObject& container = m_Container->GetSceneObject();
    // RightUp makes the top right corner the pivot, so at {0.3, 0.5, 0} the panel extends left and
    // down from that point. The position is set last, so that it holds for the final pivot and
    // layout.
    m_Container->SetPivot(GetPivot(anchor));
    if (auto* box = container.Get<LayoutBox>()) box->LayOut();
    container.SetPosition(pos);
}

}  // namespace game
