/*
 * Draws the tiles of the team's positions and keeps the rest of the screen in step with the
 * selected one. OnEnabled fills the tiles, remembers each hero's element in m_PosType and selects
 * position 0. OnPosClick, also called for a BuddySwitchEvent, stores the position's path and
 * updates the pressed marks, preview, buttons and background, and then UpdateRoleInfo writes the
 * name and level. Position 0 is the lead, whose level and name are read from the top of the
 * player's data.
 */
#include "features/inventory/team/BuddyController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/inventory/HeroParts.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "playerdata/widgets/items/ShowSprite.h"
#include "shell/events/EventManager.h"
#include "ui/common/heroes/BuddyAttributesManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(BuddyController, m_BuddyPosTarget, tiles, m_TargeInfo, m_Colors, m_BtnSkill, m_BtnGift,
                 m_PassiveSkillTitleLabel, m_InventoryViewBG, elementLogo, m_SkillGrid, m_CharacterRotator, OnPosClick)

static int32_t GetElement(const Value& hero) {
    // Gives 0 if there is no hero, whereas InitAttributeTypeByPos returns -1 for an empty
    // position.
    return hero ? int32_t(BuddyAttributesManager::GetAttributeType(Dot::Integer("template_id", hero, 0))) : 0;
}

void BuddyController::OnEnabled() {
    EventManager::AddListener(this, &BuddyController::OnBuddySwitch);
    // Must precede OnPosClick, which reads the elements stored here.
    InitAttributeTypeBGs();
    OnPosClick(0);
}

void BuddyController::OnDisabled() {
    // Pairs with OnEnabled, so a disabled component doesn't react to switches and enabling it
    // again doesn't register it twice.
    EventManager::RemoveListener(this, &BuddyController::OnBuddySwitch);
}

void BuddyController::InitAttributeTypeBGs() {
    // Stops at the shorter of the two lists. A position without a tile keeps the element 0 it
    // started with.
    for (size_t i = 0; i < tiles.size() && i < m_PosType.size(); ++i)
        m_PosType[i] = InitAttributeTypeByPos(TeamPositions::kPaths[i], *tiles[i]);
}

int32_t BuddyController::InitAttributeTypeByPos(const std::string& path, UIBuddyBG& tile) {
    const Value hero = TeamPositions::GetHero(path);
    const std::string statId = Dot::String("template_id", hero, "");
    SceneObject& object = tile.GetSceneObject();
    object.SetActive(!statId.empty());
    // A hidden tile keeps its old picture and stars; they are set again when the position has a
    // hero.
    if (statId.empty()) return -1;

    if (const SceneObject* icon = object.FindPath("Icon"))
        ShowSprite(*icon, BuddyAttributesManager::GetTemplateIcon(statId));
    if (const SceneObject* stars = object.FindPath("Star")) {
        // Sibling indices start at 0, so a hero with 3 stars shows the children 0, 1 and 2 and
        // hides the rest.
        for (SceneObject* star : stars->GetChildren())
            star->SetActive(star->GetSiblingIndex() < Dot::Integer("star", hero, 0));
    }
    return GetElement(hero);
}

Colour BuddyController::InitAttributeTypeBGByPos(const std::string& path, UIBuddyBG& tile) {
    // An empty position has element 0 and so gets the fallback colour of GetColorByType.
    const Colour colour = GetColorByType(GetElement(TeamPositions::GetHero(path)));
    tile.SetBGColor(colour);
    return colour;
}

Colour BuddyController::GetColorByType(int32_t element) const {
    if (m_Colors.empty()) return {1, 0, 0, 1};
    // Elements count from 1: element 3 takes m_Colors[2]. Element 0, negative ones and those past
    // the end take the first colour.
    return element >= 1 && element <= std::ssize(m_Colors) ? m_Colors[element - 1] : m_Colors[0];
}

void BuddyController::OnPosClick(int32_t position) {
    // Switch events also arrive here, so a position outside the team is ignored before it is used
    // as an index.
    if (position < 0 || position >= std::ssize(TeamPositions::kPaths)) return;
    const std::string path = TeamPositions::kPaths[position];
    DataLookupsCache::Instance().CacheData(m_BuddyPosTarget, path);
    // Turns off the mark of the previous tile in the same pass, so no record of the last selection
    // is needed.
    for (int32_t i = 0; i < std::ssize(tiles); ++i) tiles[i]->m_Pressed->GetSceneObject().SetActive(i == position);

    if (auto* rotator = FindPart<ICharacterRotator>(m_CharacterRotator)) rotator->SwitchPreviewAvatar(position);
    if (m_BtnSkill) m_BtnSkill->SetActive(position != 0);
    if (m_BtnGift) m_BtnGift->SetActive(position == 0);
    // The element dates from the last InitAttributeTypeBGs. After a hero changes, call that first,
    // or the background shows the old element.
    if (m_InventoryViewBG) m_InventoryViewBG->SetType(m_PosType[position]);
    if (elementLogo) elementLogo->SetDefaultDataID("{" + path + ".buddy.buddyid}.template_id");
    UpdateRoleInfo(path, position);
}

void BuddyController::UpdateRoleInfo(const std::string& path, int32_t position) {
    if (auto* skills = FindPart<ISkillPanel>(m_SkillGrid)) skills->RenderBuddySkillPanel(path, position);
    const SceneObject* label = m_TargeInfo ? m_TargeInfo->FindPath("Name/Label") : nullptr;
    // Without the label, the name, level and title are skipped. The skill panel is already updated
    // by then.
    if (!label) return Debug::LogError("m_TargeInfo == null");

    const Value hero = TeamPositions::GetHero(path);
    const auto& heroes = CharacterTemplateManager::Instance();
    const auto stat = heroes.GetHeroStat(Dot::Integer("template_id", hero, 0));
    // Not an early exit: without a stat the template's name is empty, and the label still gets
    // whatever name and level are stored.
    if (!stat) Debug::LogError("hero stat = null");

    const bool isLead = position == 0;
    const std::string ownName = stat ? heroes.GetHeroName(stat->character_id) : "";
    // A stored name wins; the template's name is only the default.
    const std::string name = Dot::String("name", isLead ? Value(GetPlayerData()) : hero, ownName);
    // The lead's level is the player's own "level". For the others it is "stat.level" in the
    // hero's table, and 0 if that is missing.
    const int32_t level = isLead ? Dot::Integer("level", GetPlayerData(), 0) : Dot::Integer("stat.level", hero, 0);
    label->Get<Label>()->SetText(name + "  " + Localizer::Format("ID_LEVEL_FORMAT", level));
    if (m_PassiveSkillTitleLabel)
        m_PassiveSkillTitleLabel->SetText(Localizer::GetString(isLead ? "ID_COMBA" : "ID_PASSIVE"));
}

}  // namespace game
