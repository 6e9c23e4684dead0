/*
 * Fills one column per hero from "combat.heroHp" in the player's data, then shows the banner and
 * pops the team in. Health comes from that list, while the template and the maximum are looked up
 * through the hero's id. The player can leave after the pop-in.
 */
#include "features/battle/results/ExpeditionRatingDialog.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/placement/Grid.h"
#include "features/common/items/UIGameItem.h"
#include "gamedata/PlayerData.h"
#include "ui/common/progress/GetShare.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ExpeditionRatingDialog, m_HeroItems, m_HeroBloods, m_Heros, m_HerosGrid, m_Victory, m_VicFx,
                 m_DefeatFx, OnVictoryAnimFinished)

void ExpeditionRatingDialog::OnEnabled() {
    m_Heros->SetActive(false);
    m_Victory->SetActive(false);
    InitRating();
    ShowOutcome(*m_VicFx, *m_DefeatFx);
    StartTask(DoHerosAnimation());
}

void ExpeditionRatingDialog::InitRating() {
    // The loop still runs without the list: each entry then lacks a hero, and ShowSlot hides its
    // column.
    if (!Dot::Find("combat.heroHp", GetPlayerData()).As<List>()) Debug::LogWarning("No team data for Team=Expedition");
    for (size_t slot = 0; slot < m_HeroItems.size(); ++slot)
        ShowSlot(slot, Dot::Find(Format("combat.heroHp[{0}]", slot), GetPlayerData()));
}

void ExpeditionRatingDialog::ShowSlot(size_t slot, const Value& entry) {
    const std::string heroId = Dot::String("hero_id", entry, "");
    const std::string templateId =
        heroId.empty() ? "" : Dot::String("heroStats." + heroId + ".template_id", GetPlayerData(), "");
    // The column with both, so that the other heroes stand in the middle.
    m_HeroItems[slot]->GetSceneObject().GetParent()->SetActive(!templateId.empty());
    if (templateId.empty()) return;

    const int32_t hp = Dot::Integer("hp", entry, 0);
    // The first slot counts as the lead hero, so the order of the list affects the maximum.
    const double maximum = GetHp(heroId, slot == 0);
    // GetHp returns 0 for an unknown partner. The bar is then full, and nothing is divided by 0.
    m_HeroBloods.at(slot)->SetValue(maximum < 1 ? 1 : GetShare(hp, maximum));
    m_HeroItems[slot]->SetGray(hp < 1);
    m_HeroItems[slot]->UpdateUI(templateId, UIGameItem::TYPE_HERO);
}

Task ExpeditionRatingDialog::DoHerosAnimation() {
    co_await EndOfFrame();
    // Also activated after a defeat, since ShowOutcome has already chosen between the two effects.
    m_Victory->SetActive(true);
    m_HerosGrid->Reposition();
    co_await PopIn(m_Heros, -100, 0);
    onShownAnimCompleted();
}

}  // namespace game
