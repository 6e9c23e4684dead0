/*
 * Writes an item's look into its widgets and skips a widget that isn't set. UpdateUI looks up
 * icon, name and frame by id and type and hands them to the setters. The setters share m_IsGray,
 * which locks the frame and greys the icon, so call SetGray before UpdateUI to have both follow
 * it.
 */
#include "features/common/items/UIGameItem.h"

#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/common/GameItemUtil.h"
#include "playerdata/widgets/items/UIItemLvlDataLookup.h"
#include "playerdata/widgets/labels/UILabelDataLookupKM.h"
#include "render/atlas/DynamicUISprite.h"

namespace game {

DESCRIBE_MEMBERS(UIGameItem, m_IconSprite, m_QuantityLevel, m_NumLabel, m_NameLabel, m_NameLabelShade, m_IsGray)

void UIGameItem::UpdateUI(const std::string& id, const std::string& type) {
    const IconNameLvl look = GameItemUtil::GetIconNameLvl(id, type);
    SetIcon(look.icon);
    SetName(look.name);
    SetQuantityLevel(look.lvl);
}

void UIGameItem::SetGray(bool value) {
    // The frame must be set while m_IsGray is still false, because SetQuantityLevel ignores calls
    // once it is true. After SetGray(false), the frame stays at "1" until the next
    // SetQuantityLevel.
    if (value) SetQuantityLevel("1");
    m_IsGray = value;
}

void UIGameItem::SetQuantityLevel(std::string_view level) {
    if (m_QuantityLevel && !m_IsGray) m_QuantityLevel->SetSpriteName(UIItemLvlDataLookup::LvlToStr(level));
}

void UIGameItem::SetName(const std::string& name) {
    if (m_NameLabel) m_NameLabel->SetText(name);
    if (m_NameLabelShade) m_NameLabelShade->SetText(name);
}

void UIGameItem::SetIcon(const std::string& spriteName) {
    if (!m_IconSprite) return;
    m_IconSprite->SetSpriteName(spriteName);
    m_IconSprite->SetGray(m_IsGray);
}

void UIGameItem::SetNum(int32_t num) {
    if (m_NumLabel) m_NumLabel->SetText("x" + ToText(num));
}

void UIGameItem::SetNoXNum(double num) {
    constexpr int kSignificantDigits = 5;
    if (m_NumLabel) m_NumLabel->SetText(UILabelDataLookupKM::FormatCashString(num, kSignificantDigits));
}

void UIGameItem::SetActive(bool value) {
    GetSceneObject().SetActive(value);
}

}  // namespace game
