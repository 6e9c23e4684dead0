/*
 * Fills a partner's card from an entry of "heroStats". ShowUI finds the hero's templates for the
 * icon, frame and element, and reads level and stars from the entry itself. The two static methods
 * build sprite names from an element and can be used without a card.
 */
#include "features/partners/UIBuddyShowItem.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/partners/SmallPartnerPacketRule.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "ui/common/textures/ZVIconMaskHelper.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIBuddyShowItem, TextureCmp, QuantityLevelSprite, QuantityLevelExtraSprite, LevelLabel, LevelBGSprite,
                 StarList)

static std::string GetElementName(eRoleAttr attr, const char* caller) {
    if (attr == eRoleAttr::Shui) return "Shui";
    if (attr == eRoleAttr::Huo) return "Huo";
    if (attr != eRoleAttr::Feng) Debug::LogError("{0} error for attr={1}", caller, int32_t(attr));
    return "Feng";
}

std::string UIBuddyShowItem::AttrToLevelBG(eRoleAttr attr) {
    return "Ty_Grade_Icon_" + GetElementName(attr, "AttrToLevelBG");
}

// For Huo, this gives "Ty_Partner_Star_Huo".
std::string UIBuddyShowItem::AttrToLogo(eRoleAttr attr) {
    return "Ty_Partner_Star_" + GetElementName(attr, "AttrToLogo");
}

void UIBuddyShowItem::ShowUI(const Table& heroStatData) {
    const std::string templateId = Dot::String("template_id", heroStatData, "");
    // Returns before any widget is touched, so a reused card keeps its previous content.
    if (templateId.empty()) return Debug::LogError("hero_templateid is IsNullOrEmpty");

    const auto& heroes = CharacterTemplateManager::Instance();
    const auto stat = heroes.GetHeroStat(templateId);
    const auto info = stat ? heroes.GetHeroInfo(stat->character_id) : nullptr;
    // Without info, the names are set to empty texts, which replace those of the hero shown
    // before.
    TextureCmp->SetTextureName(info ? info->icon : "");
    const std::string frame = info ? SmallPartnerPacketRule::QUALITY_2_BG_LINE_LIST[info->role_grade] : "";
    QuantityLevelSprite->SetSpriteName(frame);
    if (QuantityLevelExtraSprite) QuantityLevelExtraSprite->SetSpriteName(frame);
    LevelBGSprite->SetSpriteName(info ? AttrToLevelBG(info->char_type) : "");

    LevelLabel->SetText(Dot::Integer("stat.level", heroStatData, 0));
    const int32_t stars = Dot::Integer("star", heroStatData, 0);
    ShowFirst(StarList, stars);
}

}  // namespace game
