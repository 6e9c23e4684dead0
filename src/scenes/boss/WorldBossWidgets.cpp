/*
 * Turns the world boss's entries in the player data into a health bar, labels and a ranking list,
 * and writes the event's rules once at the start. The health and ranking widgets ignore the
 * arguments of OnLookupUpdate and read their whole table again, so an update without a table
 * leaves the last display in place. The health bar also remembers the last valid health, from
 * which it works out each drop. The rules come from the event template instead, so later player
 * data doesn't change them.
 */
#include "scenes/boss/WorldBossWidgets.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/ui/controls/ProgressBar.h"
#include "features/common/ActivityUtil.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "scenes/boss/UIWorldBoss.h"
#include "ui/common/messages/FloatingUIManager.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIWorldBossBlood, m_UIBloodBar, m_HpLabel, m_FloatingUIManager)
DESCRIBE_MEMBERS(UIWorldBossRankScrollItem, m_RankLabel, m_NameLabel, m_DamageLabel)
DESCRIBE_MEMBERS(UIWorldBossRankScroll)
DESCRIBE_MEMBERS(UIWorldBossRankLogic, m_RankLabel, m_NameLabel, m_DamageLabel, m_Scroll)
DESCRIBE_MEMBERS(UIWorldBossRuleLogic, m_RuleLabel, m_BossDescLabel, m_ActivityId)

/// The level that the rules name.
constexpr int kRuleLevel = 20;

void UIWorldBossBlood::OnEnabled() {
    // Damage dealt while the widget was disabled must not float up as one blow. With 0 here, the
    // next valid update only records the health.
    m_LastLeft = 0;
    Super::OnEnabled();
}

void UIWorldBossBlood::OnLookupUpdate(const std::string&, const Value&) {
    const Value blood = Dot::Find(DefaultDataID(), GetPlayerData());
    if (!blood.As<Table>()) return;
    m_Max = Dot::Long("m", blood, m_Max);
    m_Left = Dot::Long("l", blood, m_Left);
    // This keeps the division below from a zero or negative maximum, as no m_Left is both at least
    // 0 and at most a negative m_Max. m_LastLeft stays, so the next valid update measures its drop
    // from the last health shown.
    if (m_Max == 0 || m_Left < 0 || m_Left > m_Max)
        return Debug::LogError("worldboss blood data is illegale max={0} left={1}", m_Max, m_Left);
    m_UIBloodBar->SetValue(static_cast<float>(m_Left) / static_cast<float>(m_Max));
    m_HpLabel->SetText(Format("{0}/{1}", m_Left, m_Max));
    // A fall from 900 to 750 floats 150, and a rise floats nothing. While m_LastLeft is 0 nothing
    // can float either, since m_Left isn't negative here.
    if (m_Left < m_LastLeft && m_FloatingUIManager) m_FloatingUIManager->ShowFloatingUI(ToText(m_LastLeft - m_Left));
    m_LastLeft = m_Left;
}

void UIWorldBossRankScrollItem::Fill(const UIWorldBossRankScrollItemData& item) {
    m_RankLabel->SetText(ToText(item.rank));
    m_NameLabel->SetText(item.name);
    m_DamageLabel->SetText(ToText(item.damage));
    // White is set too, because a cell that is filled again would otherwise keep the colour of its
    // earlier rank.
    Colour colour = Colour::white;
    if (item.rank == 1) colour = {1, 0, 0};
    if (item.rank == 2) colour = {1, 0.87f, 0};
    for (const auto& label : {m_RankLabel, m_NameLabel, m_DamageLabel}) label->SetColour(colour);
}

void UIWorldBossRankLogic::OnLookupUpdate(const std::string&, const Value&) {
    const Value ranking = Dot::Find(DefaultDataID(), GetPlayerData());
    if (!ranking.As<Table>()) return;
    // Without this list the scroll keeps its old rows, but the player's own rank and damage below
    // are still updated.
    if (const auto* ranks = Dot::Find("ranks", ranking).As<List>()) {
        std::vector<UIWorldBossRankScrollItemData> rows;
        for (const Value& row : *ranks)
            rows.push_back({Dot::Integer("r", row, 0), Dot::Integer("d", row, 0), Dot::String("n", row, "")});
        // Rows of equal rank keep the order they have in the data.
        std::ranges::stable_sort(rows, {}, &UIWorldBossRankScrollItemData::rank);
        m_Scroll->SetDataItems(rows);
    }
    m_RankLabel->SetText(ToText(Dot::Integer("r", ranking, 0)));
    m_DamageLabel->SetText(ToText(Dot::Integer("d", ranking, 0)));
}

void UIWorldBossRuleLogic::OnStarted() {
    const auto activity = EventTemplateManager::Instance().GetSpecialActivity(m_ActivityId);
    if (!activity) return;
    const auto parsed = WorldBossUtil::ParseWindows(activity->start_end_time);
    if (!parsed) Debug::LogError("Time Condition is illegal {0}", activity->start_end_time);
    // Illegal hours don't suppress the rules: the text then has the opening time alone, and a
    // count of 0.
    const List windows = parsed.value_or(List());
    std::string times = ActivityUtil::TransferTime(activity->open_time);
    // Without the blank, the times would run together.
    for (const Value& window : windows)
        times += Format(" {0}-{1}", Dot::String("s", window, ""), Dot::String("e", window, ""));
    // The count is taken from the first window and stands for them all.
    const int32_t count = windows.Size() > 0 ? Dot::Integer("c", windows[0], 0) : 0;
    m_RuleLabel->SetText(
        Localizer::Format("ID_WORLD_BOSS_RULE", times, kRuleLevel, Localizer::GetString("ID_TIMES_UNLIMIT"), count));
    m_BossDescLabel->SetText(Localizer::GetString("ID_WORLD_BOSS_DESC"));
}

}  // namespace game
