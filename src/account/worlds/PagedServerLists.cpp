/*
 * Fills a two-level server list from loosely typed tables: a region's record carries its worlds,
 * and fields are read by key with a default for what is absent. Pressing a region highlights it
 * and hands its worlds to the server list, which redraws from the top; pressing a world chooses it
 * and closes the menu. The items don't copy their records: they look them up in their list through
 * dataIndex whenever they are filled or clicked.
 */
#include "account/worlds/PagedServerLists.h"

#include "account/worlds/ServerCells.h"
#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/SpringPanel.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Panel.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "render/atlas/DynamicUISprite.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIServerListItem, m_Normal, m_WName_N, m_WID_N, m_State_N, m_Portrait, m_WName_P, m_WID_P, m_State_P,
                 m_UName, m_Level, m_Vip, m_Icon)
DESCRIBE_MEMBERS(UIServerList, ServerTemplate_Portraint, ServerTemplate_Server, m_Title)
DESCRIBE_MEMBERS(UIRegionListItem, m_WName, m_HightLight)
DESCRIBE_MEMBERS(UIRegionList, m_UIServerList, HasChar)

/// Null if there is no data for the slot.
static Value RecordOf(const ReadableUIListItem& item) {
    // With 7 records, the indexes -1 and 7 both give a null value, which lets callers hide the
    // slot or ignore the click.
    if (!item.m_List || item.dataIndex < 0 || size_t(item.dataIndex) >= item.m_List->m_ItemsData.Size()) return {};
    return item.m_List->m_ItemsData[item.dataIndex];
}

std::optional<std::string> UIServerListItem::GetCharIcon(int32_t infoId) {
    const auto hero = CharacterTemplateManager::Instance().GetHeroInfo(infoId);
    if (!hero) return {};
    return hero->icon + "_Skill";
}

void UIServerListItem::InitData() {
    const Value world = RecordOf(*this);
    GetSceneObject().SetActive(bool(world));
    if (!world) return;
    const bool hasCharacter = Dot::Integer("HasChar", world, 0) == 1;
    // The two layouts exclude each other, and the same flag picks the labels below, so the texts
    // go to the visible one.
    m_Portrait->SetActive(hasCharacter);
    m_Normal->SetActive(!hasCharacter);
    (hasCharacter ? m_WName_P : m_WName_N)->SetText(Dot::String("WName", world, ""));
    (hasCharacter ? m_WID_P : m_WID_N)->SetText(Dot::Integer("WID", world, 0));
    ShowWorldState(hasCharacter ? *m_State_P : *m_State_N, Dot::Enum("State", world, Lumox::GameWorld::eState::Smooth));
    if (!hasCharacter) return;
    m_Icon->SetSpriteName(Dot::String("Icon", world, "") + "_Main");
    m_UName->SetText(Dot::String("UName", world, ""));
    m_Level->SetText(Localizer::Format("ID_LEVEL_FORMAT", Dot::Integer("Level", world, 0)));
    m_Vip->SetText(Localizer::Format("ID_VIP_LEVEL_FORMAT", Dot::Integer("Vip", world, 0)));
}

void UIServerListItem::OnClick() {
    if (const Value world = RecordOf(*this)) PickWorld(Dot::Integer("WID", world, 0));
}

void UIServerList::ShowServers(const List& servers, bool isPortraitForm) {
    ClearSlots();
    ServerTemplate_Portraint->SetActive(isPortraitForm);
    ServerTemplate_Server->SetActive(!isPortraitForm);
    m_Title->GetSceneObject().SetActive(isPortraitForm);

    // The former region may have been scrolled, so position and clip offset both return to zero.
    // The spring is stopped too, or it could go on moving the panel.
    Panel& panel = SlotsContainerUIPanel();
    panel.GetSceneObject().SetLocalPosition(Vec3(0));
    panel.SetClipOffset(Vec2(0));
    if (auto* spring = panel.GetSceneObject().Get<SpringPanel>()) {
        spring->target = Vec3(0);
        spring->SetEnabled(false);
    }
    m_ItemsData = servers;
    DrawList();
}

void UIRegionListItem::HighLight(bool state) {
    m_HightLight->SetActive(state);
}

void UIRegionListItem::InitData() {
    const Value region = RecordOf(*this);
    m_WName->SetText(Dot::String("RName", region, ""));
    GetSceneObject().SetActive(bool(region));
}

void UIRegionListItem::OnClick() {
    if (auto* regions = dynamic_cast<UIRegionList*>(m_List.Get())) regions->SelectedItem(*this);
}

void UIRegionList::SelectedByIndex(int index) {
    // The index counts slots, so an empty list ignores even 0.
    if (index < 0 || index >= std::ssize(Slots())) return;
    if (auto* item = dynamic_cast<UIRegionListItem*>(Slots()[index].Get())) SelectedItem(*item);
}

void UIRegionList::SelectedItem(UIRegionListItem& item) {
    // Pressing the selected region again leaves the worlds and their scroll position alone.
    if (m_SelectItem && m_SelectItem->dataIndex == item.dataIndex) return;
    if (m_SelectItem) m_SelectItem->HighLight(false);
    m_SelectItem = &item;
    item.HighLight(true);
    // Only slot 0 can show portraits, and only if HasChar was set before the selection; slot 1
    // gets the plain form either way.
    m_UIServerList->ShowServers(Dot::Array("Servers", RecordOf(item)), item.slotIndex == 0 && HasChar);
}

}  // namespace game
