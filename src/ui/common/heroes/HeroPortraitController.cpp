/*
 * Draws a hero's portrait from the player's data or from given numbers. Fill finds the hero's
 * table, chooses the level and hands over to FillByData, which goes from the stat template to the
 * character info that names the icon. The lookups answer a missing entry with null or an empty
 * text, so an unknown hero gives a bare portrait instead of stopping the screen. HeroStatsDialog
 * shares nothing with this and only switches two containers.
 */
#include "ui/common/heroes/HeroPortraitController.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/placement/Grid.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/TextWidget.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "playerdata/widgets/items/UIItemLvlDataLookup.h"
#include "render/atlas/DynamicUISprite.h"
#include "ui/common/heroes/BuddyAttributesManager.h"

namespace game {

using namespace QZ;
using CharacterConstants::eRaceAttribute;

DESCRIBE_MEMBERS(HeroPortraitController, iconSprite, qualityBorderSprite, levelLabel, selected, stars, starsGrid)
DESCRIBE_MEMBERS(HeroStatsDialog, m_inv_container, m_stats_container, OnInvClick, OnStatsClick)

void HeroPortraitController::SetHeadIcon(const std::string& headIcon) {
    iconSprite->SetSpriteName(headIcon);
}

void HeroPortraitController::SetQuality(int32_t nQuality) {
    qualityBorderSprite->SetSpriteName(UIItemLvlDataLookup::LvlToStr(ToText(nQuality)));
}

void HeroPortraitController::Fill(int64_t heroId) {
    // Must come first, because GetHeroStats() without an argument looks up the stored id.
    id = heroId;
    const Value stats = GetHeroStats();
    const bool isLead = Dot::String("type", stats, "") == "hero";
    // The lead hero has no level of its own here: it takes the player's. For a missing hero the
    // type is empty, so the second branch runs and gives 0.
    const int32_t level = isLead ? Dot::Integer("level", GetPlayerData(), 0) : Dot::Integer("stat.level", stats, 0);
    FillByData(level, Dot::Integer("template_id", stats, 0), Dot::Integer("star", stats, 0));
}

void HeroPortraitController::FillByData(int32_t level, int32_t tempLateId, int32_t star) {
    const auto tpl = CharacterTemplateManager::Instance().GetHeroStat(tempLateId);
    ShowLevel(ToText(level));
    qualityBorderSprite->SetSpriteName(tpl ? QulityLogo(*tpl) : "");
    SetHeadIcon(tpl ? CharacterLogo(*tpl) : "");
    ShowStars(star);
}

// The empty level text also hides the label's parent, whereas filling with a missing hero shows
// the level "0". The object in selected is left as it is.
void HeroPortraitController::Clean() {
    id = 0;
    SetHeadIcon("");
    qualityBorderSprite->SetSpriteName("");
    ShowLevel("");
    ShowStars(0);
}

void HeroPortraitController::ShowLevel(const std::string& text) {
    if (!levelLabel) return;
    levelLabel->SetText(text);
    SceneObject* display = levelLabel->GetSceneObject().GetParent();
    // A label that stands directly on the portrait must not hide all of it.
    if (display != &GetSceneObject()) display->SetActive(!text.empty());
}

void HeroPortraitController::ShowStars(int32_t count) {
    ShowFirst(stars, count);
    // Comes after the switching, so that the grid is laid out for the stars now shown.
    if (starsGrid && !stars.empty()) starsGrid->Reposition();
}

Value HeroPortraitController::GetHeroStats(int64_t heroId) {
    const std::string path = "heroStats." + ToText(heroId);
    const Value stats = Dot::Find(path, GetPlayerData());
    // Anything but a table counts as missing too, so callers get either a table or an empty value.
    if (stats.As<Table>()) return stats;
    Debug::LogError("HeroPortraitController: heroStats not found, dataId = {0}", path);
    return {};
}

std::shared_ptr<const HeroInfoTemplate> HeroPortraitController::GetCharacterInfo(int32_t characterId) {
    return CharacterTemplateManager::Instance().GetHeroInfo(characterId);
}

std::shared_ptr<const HeroInfoTemplate> HeroPortraitController::GetCharacterInfo(const HeroStatTemplate& tpl) {
    return GetCharacterInfo(tpl.character_id);
}

// Goes from the stored id to the hero's table, its template_id, the stat template and that
// template's character_id. A break at any step ends in null, and a missing table is logged as
// well.
std::shared_ptr<const HeroInfoTemplate> HeroPortraitController::GetCharacterInfo() const {
    const auto tpl = CharacterTemplateManager::Instance().GetHeroStat(Dot::Integer("template_id", GetHeroStats(), 0));
    return tpl ? GetCharacterInfo(*tpl) : nullptr;
}

std::string HeroPortraitController::CharacterLogo(const HeroInfoTemplate& info) {
    // "Icon_Mira" becomes "Icon_Mira_Main". An empty name stays empty, since an empty sprite name
    // is how a portrait is cleared.
    return info.icon.empty() ? "" : info.icon + "_Main";
}

std::string HeroPortraitController::CharacterLogo(const HeroStatTemplate& tpl) {
    const auto info = GetCharacterInfo(tpl);
    return info ? CharacterLogo(*info) : "";
}

std::string HeroPortraitController::AttributeLogo(eRaceAttribute race) {
    // The replacement is made before the call, because BuddyAttributesManager gives an empty name
    // for a race of 0.
    return BuddyAttributesManager::AttributeLogo(race == eRaceAttribute::None ? eRaceAttribute::Huo : race);
}

// Both containers follow one flag, so exactly one is active after a click.
void HeroStatsDialog::ShowPage(bool isInventory) {
    m_inv_container->SetActive(isInventory);
    m_stats_container->SetActive(!isInventory);
}

}  // namespace game
