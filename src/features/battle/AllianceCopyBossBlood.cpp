/*
 * Turns each update of the dungeon's NPC data into a bar, a label and a floating damage number.
 * Updates also record whether the boss has no health left, and the event at the end of the loading
 * screen uses that flag to offer the way out. Enabling the widget resets both remembered values,
 * so nothing carries over from an earlier visit.
 */
#include "features/battle/AllianceCopyBossBlood.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/graph/StateMachine.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/Label.h"
#include "features/alliance/AllianceDungeon.h"
#include "gamedata/Messages.h"
#include "gamedata/PlayerData.h"
#include "render/atlas/DynamicUISprite.h"
#include "scenes/CampaignLogic.h"
#include "shell/events/EventManager.h"
#include "shell/events/GameStateEvents.h"
#include "ui/common/messages/FloatingUIManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/progress/GetShare.h"
#include "ui/framework/screens/LoadingLogic.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(AllianceCopyBossBlood, m_UIBloodBar, m_HpLabel, IconSprite, m_FloatingUIManager)

static constexpr int32_t kBossHasFallen = 902226;

void AllianceCopyBossBlood::OnCreated() {
    Super::OnCreated();
    EventManager::AddListener(this, &AllianceCopyBossBlood::OnHideLoadingFinished);
}

void AllianceCopyBossBlood::OnEnabled() {
    // With 0 here, the first update only records the health and shows no damage.
    m_LastHp = 0;
    m_IsNoHp = false;
    if (const auto dungeon = AllianceDungeon::Instance().CopyInfo->CurrentCopyInfo)
        IconSprite->SetSpriteName(dungeon->BossIcon() + "_Main");
    Super::OnEnabled();
}

/// The sum over all NPCs of the boss, which can have several.
static int64_t SumBossHealth(const Table& npcs) {
    int64_t hp = 0;
    for (const auto& [locator, npc] : npcs) {
        if (!npc.As<Table>() || Dot::String("role", npc, "") != "a_boss") continue;
        hp += ParseInt32(Dot::String("hp", npc, "")).value_or(0);
    }
    return hp;
}

void AllianceCopyBossBlood::OnLookupUpdate(const std::string& dataID, const Value& value) {
    if (dataID.empty() || value.IsNone()) return;
    const auto npcs = GetDefaultLookupData<Value>();
    if (!npcs.As<Table>()) return Debug::LogError("npcData == null");

    int64_t hp = SumBossHealth(*npcs.As<Table>());
    // Taken before the limit below, which would turn a living boss into a dead one if the maximum
    // is missing and reads as 0.
    m_IsNoHp = hp == 0;
    const int32_t maxHp = Dot::Integer("campaigns.boss_max_hp", GetPlayerData(), 0);
    if (hp > maxHp) {
        Debug::LogError("allianceCopy blood data is illegale hp={0} maxHp={1}", hp, maxHp);
        hp = maxHp;
    }
    m_UIBloodBar->SetValue(GetShare(static_cast<double>(hp), maxHp));
    m_HpLabel->SetText(Format("{0}/{1}", hp, maxHp));
    // A fall from 500 to 380 shows 120, while a rise shows nothing.
    if (m_LastHp != 0 && hp < m_LastHp) m_FloatingUIManager->ShowFloatingUI(ToText(m_LastHp - hp));
    m_LastHp = hp;
}

void AllianceCopyBossBlood::OnHideLoadingFinished(const HideLoadingFinishedEvent&) {
    // Clearing the flag while reading it keeps a later loading screen from asking again, unless
    // another update finds no health.
    if (!std::exchange(m_IsNoHp, false)) return;
    if (!GetGameFlow() || GetGameFlow()->GetActiveStateName() != "CampaignView") return;
    AskToConfirm(kBossHasFallen, {}, [] {
        DataLookupsCache::Instance().CacheData("campaigns.buff", Value());
        CampaignLogic::GetInstance().RequestQuitCampaign();
    });
}

}  // namespace game
