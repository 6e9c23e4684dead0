/*
 * Colours team tiles and hero backgrounds by element and shows the element logo of a hero.
 * Elements count from 1, so a table lookup subtracts 1, and a value outside the table gets a
 * fallback. The logo view goes from the stat id at its path to the stat and then to the hero's
 * info.
 */
#include "features/inventory/team/BuddyViews.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/Sprite.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "playerdata/widgets/items/ShowSprite.h"
#include "ui/common/heroes/BuddyAttributesManager.h"

namespace game {

DESCRIBE_MEMBERS(UIBuddyBG, m_Normal, m_Pressed)
DESCRIBE_MEMBERS(UIInventoryViewBuddyBG, m_Colors, m_BG)
DESCRIBE_MEMBERS(BuddyAttributeImageDataLookup)

static std::string GetFrameName(int32_t element) {
    // Element 4 gives "Ty_Tab_Frame_Red", to which the callers add "_Nor" or "_Pressed"; 0 or 6
    // gives the green frame.
    constexpr const char* kColours[] = {"Blue", "Green", "Violet", "Red", "Yellow"};
    return std::string("Ty_Tab_Frame_") + (element >= 1 && element <= 5 ? kColours[element - 1] : "Green");
}

std::string UIBuddyBG::GetNorStr(int32_t element) {
    return GetFrameName(element) + "_Nor";
}

std::string UIBuddyBG::GetPressedStr(int32_t element) {
    return GetFrameName(element) + "_Pressed";
}

void UIBuddyBG::SetAttributeType(int32_t element) {
    m_Normal->SetSpriteName(GetNorStr(element));
    m_Pressed->SetSpriteName(GetPressedStr(element));
}

void UIBuddyBG::SetBGColor(const Colour& colour) {
    m_Normal->SetColour(colour);
    m_Pressed->SetColour(colour);
}

void UIInventoryViewBuddyBG::SetType(int32_t element) {
    // The range follows the list's length: with three colours, element 3 uses index 2 and element
    // 4 the fallback.
    const bool hasColour = element >= 1 && element <= std::ssize(m_Colors);
    if (m_BG) m_BG->SetColour(hasColour ? m_Colors[element - 1] : Colour{1, 0, 0, 1});
}

void BuddyAttributeImageDataLookup::SetChange(const HeroInfoTemplate& hero) {
    ShowSprite(GetSceneObject(), BuddyAttributesManager::AttributeLogo(hero.race));
}

void BuddyAttributeImageDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    const auto statId = GetDefaultLookupData<std::string>();
    const auto& heroes = CharacterTemplateManager::Instance();
    const auto stat = statId.empty() ? nullptr : heroes.GetHeroStat(statId);
    const auto info = stat ? heroes.GetHeroInfo(stat->character_id) : nullptr;
    // If any step finds nothing, the sprite shown before stays.
    if (info) SetChange(*info);
}

}  // namespace game
