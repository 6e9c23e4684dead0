/*
 * Plays the server's records on the fighters and the HUD. HandleEventQueue takes them one by one
 * from the queue of CombatSyncData and hands each to its Play method. Damage and buff records are
 * only set aside, so they have to come before the skill record, whose targets are collected from
 * them. A started skill sets isPlaying, which holds the queue back until EndSkill clears it along
 * with the records set aside. Action records pass the turn to the player or the opponent, or
 * finish the battle.
 */
#include "combat/fighter/Combatant.h"
#include "combat/hud/ZVCombatHudController.h"
#include "combat/live/ZVCombatEventReceiver.h"
#include "combat/states/DeathStates.h"
#include "combat/story/StoryDrivers.h"
#include "combat/sync/CombatManager.h"
#include "combat/sync/CombatSyncData.h"
#include "core/runtime/Debug.h"
#include "gamedata/templates/heroes/SkillTemplateManager.h"

namespace game {

using namespace QZ;

static bool IsOwnSide(int32_t team) {
    return CombatLogic::Instance().IsPlayerOrChallengerSide(team);
}

// Damage and buffs belong to a single skill. Any that stayed behind would add their targets to the
// next one in CollectTargets.
static void ForgetSkillRecords() {
    CombatSyncData::Instance().DamageDatas.clear();
    CombatSyncData::Instance().BuffDatas.clear();
}

/// The fighter's own record may be many messages ahead of this.
static const CombatCharacterAttrSyncData* FindNextUpdate(const CombatantIndex& index) {
    // Looks ahead without dequeuing. The first match is the fighter's next update, and the result
    // points into a record that still waits in the queue, so use it before the next Dequeue.
    for (const auto& record : CombatSyncData::Instance().EventQueue) {
        if (record->EventType != eCombatDataSyncEventType::Character) continue;
        const auto& update = static_cast<const CombatCharacterAttrSyncData&>(*record);
        if (update.Index == index) return &update;
    }
    return nullptr;
}

void ZVCombatEventReceiver::HandleEventQueue() {
    CombatSyncData& store = CombatSyncData::Instance();
    // Records that can't be played yet stay in the queue in their order, so nothing is lost while
    // the teams load or the start effect runs.
    if (!areTeamsReady || isPlaying || store.EventQueue.empty() || !BattleStartFXPlayed) return;
    if (battleState == BattleState::BattleOver) return;
    const auto record = store.EventQueue.Dequeue();
    Debug::Log("HandleEventQueue eventType={0}", ToText(record->EventType));
    // WatchForStalls counts resumes that brought nothing. Any record proves the connection works,
    // so only an unbroken series of them ends the session: three resumes are sent, and the fourth
    // silence is fatal.
    progress.fruitlessResumes = 0;

    using enum eCombatDataSyncEventType;
    switch (record->EventType) {
        case Team: return PlayTeam(static_cast<const CombatTeamSyncData&>(*record));
        case Character: return PlayCharacter(static_cast<const CombatCharacterAttrSyncData&>(*record));
        case Skill: return PlaySkill(static_cast<const CombatSkillSyncData&>(*record));
        case Damage: return store.DamageDatas.push_back(static_cast<const CombatDamageSyncData&>(*record));
        case Buff: return store.BuffDatas.push_back(static_cast<const CombatBuffSyncData&>(*record));
        case SyncAction: return PlayAction(static_cast<const CombatSyncActionData&>(*record));
        case SkillStart: return ForgetSkillRecords();
        case Error:
        case None: return;
    }
}

void ZVCombatEventReceiver::PlayTeam(const CombatTeamSyncData& team) {
    auto* hud = ZVCombatHudController::Instance();
    if (!hud) return Debug::LogError("Team event: ZVCombatHudController.Instance is null");
    if (IsOwnSide(team.TeamId)) hud->UpdateTeamInfo(team);
}

void ZVCombatEventReceiver::PlayCharacter(const CombatCharacterAttrSyncData& update) {
    Combatant* fighter = GetCombatant(update.Index);
    if (!fighter) return Debug::LogError("handle Character event : combatant = null ");

    const int32_t shownHp = fighter->GetHP();
    // A difference of 1 is tolerated: 100 shown against 99 is silent, 98 is logged. The
    // subtraction is done in 64 bits because the difference of two 32-bit values can overflow. The
    // server's value is shown in either case.
    if (std::abs(int64_t{shownHp} - update.Hp) >= 2) {
        Debug::LogError("sync hp error local={0},server={1} combatant={2},maxHp={3}", shownHp, update.Hp,
                        update.Index.ToString(), update.MaxHp);
    }
    fighter->SetShownHP(update.Hp);
    // shownHp is still the value from before the update. A fighter who falls from 40 to 0 gets
    // TryDeath here, one who already stood at 0 doesn't get it again.
    if (shownHp >= 1) fighter->TryDeath();

    if (fighter->IsAlive()) {
        fighter->UpdateBuff(update.BuffDatas);
        if (fighter->IsOnOpponentSide()) fighter->UpdateEnergyBar(update.SpecialSkillData->CD);
    }
    const auto* hud = ZVCombatHudController::Instance();
    AutoCombatItem* item = hud && hud->AutoMode ? hud->FindAutoItem(fighter->Data->ActionId) : nullptr;
    if (item) item->SetDeadOrNot();
}

void ZVCombatEventReceiver::PlayAction(const CombatSyncActionData& action) {
    Debug::Log("HandleEventQueue actionType={0}", ToText(action.ActionType));
    RaiseRevivedFighters();
    if (action.ActionType == eCombatSyncAction::FirstCombat) progress.isFirstBattle = true;
    if (action.ActionType == eCombatSyncAction::Finish) Finish();
    // FirstCombat and Finish are done at this point; only a WaitAction that names its actor moves
    // the turn.
    if (action.ActionType != eCombatSyncAction::WaitAction || !action.CurActor) return;
    const bool isOwnTurn = IsOwnSide(action.CurActor->TeamId);
    // Keeps IsServerDue from counting an opponent's long thinking as silence. On the player's own
    // turn NeedSetSkill does the same.
    progress.awaitsOpponent = !isOwnTurn;
    if (auto* hud = ZVCombatHudController::Instance()) hud->ActionOrder->BeginWith(action.CurActor);
    if (isOwnTurn) AskForSkill(action.CurActor);
}

/// A revival can be among the messages that a resume skips.
void ZVCombatEventReceiver::RaiseRevivedFighters() {
    for (Combatant* fighter : GetCombatants()) {
        // Both can hold at once: the fighter counts as living again but hasn't left the dead
        // state.
        if (fighter->IsAlive() && fighter->IsDead()) fighter->OnReady();
    }
}

void ZVCombatEventReceiver::AskForSkill(const CombatCharacterPtr& actor) {
    auto* hud = ZVCombatHudController::Instance();
    if (!hud || progress.isOutcomeKnown) return;
    CombatSyncData& store = CombatSyncData::Instance();
    store.NeedSetSkill = true;
    store.BuffDatas.clear();
    // The opening skill counts as 1, so the first combo after it is shown as 2.
    progress.comboNum = 1;
    // Done at the first own turn of a battle only; InitCombat resets progress and with it this
    // flag.
    if (!std::exchange(progress.haveShadows, true)) {
        for (Combatant* fighter : GetCombatants()) fighter->SetupShadow();
    }
    if (hud->AutoMode) hud->AutoSkillSelect(actor);
    else hud->ShowSkillPanel(actor);
}

void ZVCombatEventReceiver::Finish() {
    progress.isFinished = true;
    progress.awaitsOpponent = false;
    // Runs at once, or after the closing story if there is one. The player may have left the
    // battle during that story, and then the server is told nothing.
    const auto acknowledge = [this] {
        if (isConversing) ConversationEnd();
        if (!hasExited) CombatManager::Instance().LastEventPlayed(CombatLogic::Instance().CombatId, 0, {});
    };
    // Clearing the flag keeps a second Finish record from showing the story again.
    auto* story = std::exchange(progress.isFirstBattle, false) ? StartFirstStory::Instance() : nullptr;
    if (!story) return acknowledge();
    ConversationStart();
    story->Exit({this, acknowledge});
}

void ZVCombatEventReceiver::PlaySkill(const CombatSkillSyncData& record) {
    // The server has chosen for a player who took too long.
    const bool isChoiceOver = std::exchange(CombatSyncData::Instance().NeedSetSkill, false);
    if (auto* panel = ZVCombatHudController::Instance(); panel && isChoiceOver) panel->WithdrawChoice();

    Combatant* attacker = GetCombatant(record.SourceIndex);
    const auto skillTemplate = SkillTemplateManager::Instance().GetTemplate(record.SkillID);
    if (!attacker || !skillTemplate) {
        Debug::LogError("Skill {0} of {1} is skipped: the {2} is unknown", record.SkillID,
                        record.SourceIndex.ToString(), attacker ? "skill" : "fighter");
        // isPlaying is still false here, so the queue goes on with the next frame.
        return ForgetSkillRecords();
    }
    const bool isRevival = skillTemplate->MoveName() == "Revive";
    // Has to precede PlayRevive, which clears it again when there is no revival to wait for.
    isPlaying = true;
    progress.awaitsOpponent = false;
    // WatchForStalls stops this fighter's skill if it runs too long.
    progress.attacker = attacker;
    // Neither is the turn of the fighter whose portrait comes first.
    progress.isOutOfTurn = record.IsCombo || isRevival;
    // Null for opponents, so their skills touch neither the auto items nor the combo counter.
    auto* hud = attacker->IsOnOpponentSide() ? nullptr : ZVCombatHudController::Instance();
    if (hud && hud->AutoMode) AutoAction(attacker->Data->ActionId);
    if (isRevival) return PlayRevive(*attacker);

    const auto skill = std::make_shared<CombatSkillEvent>();
    skill->SkillId = record.SkillID;
    skill->IsCombo = record.IsCombo;
    skill->Sender = record.SourceIndex;
    // A target that isn't on the stage is left out, and CollectTargets may then choose another.
    if (record.TargetIndex && GetCombatant(*record.TargetIndex)) skill->Target = record.TargetIndex;
    CollectTargets(*attacker, *skill);
    attacker->ZVTargets = skill->Targets;
    attacker->StartSkill(skill);
    if (hud && record.IsCombo) hud->CombatComboCtrl->PlayComboFX(++progress.comboNum);
}

void ZVCombatEventReceiver::PlayRevive(Combatant& fighter) {
    // The fighter may still be reeling from the fatal blow.
    if (!fighter.IsDead()) fighter.TryDeath();
    const bool isLying = fighter.IsDead();
    auto& death = fighter.GetActionState<DeathActionState>();
    death.Revive = true;
    // The update itself can't be played while isPlaying holds the queue, so its HP are shown ahead
    // of time. When its turn comes, the values already agree.
    if (const auto* update = FindNextUpdate(fighter.Index()); update && isLying) fighter.SetShownHP(update->Hp);
    if (isLying) return;
    // TryDeath didn't lay the fighter down, so the queue is released instead of waiting for a
    // revival.
    isPlaying = false;
    fighter.SetActionState(death);
    Debug::LogError("moveState != MoveController.CombatantMoveState.kDeath");
}

void ZVCombatEventReceiver::CollectTargets(const Combatant& attacker, CombatSkillEvent& skill) const {
    const auto add = [&](const CombatantIndex& target) {
        // Fighters missing from the stage and repeated targets are skipped: damage to A, A and B
        // plus a buff on A gives A, B.
        if (GetCombatant(target) && std::ranges::count(skill.Targets, target) == 0) skill.Targets.push_back(target);
    };
    const CombatSyncData& store = CombatSyncData::Instance();
    for (const CombatDamageSyncData& damage : store.DamageDatas) add(damage.TargetIndex);
    for (const CombatBuffSyncData& buff : store.BuffDatas) add(buff.TargetIndex);
    if (skill.Target) add(*skill.Target);
    if (!skill.Targets.empty()) return;

    Debug::LogError("skillEvent.Target == null && skillEvent.Targets.Count <= 0");
    // Falls back to the first enemy who isn't dead. If there is none, Targets stays empty and the
    // skill starts all the same.
    for (const Combatant* other : GetCombatants()) {
        if (other->Index().TeamIndex != attacker.Index().EnemyTeamIndex() || other->IsDead()) continue;
        skill.Target = other->Index();
        return add(other->Index());
    }
}

// The caller must have checked that there is a HUD. An action without an item leaves the item
// raised before as it is.
void ZVCombatEventReceiver::AutoAction(int32_t actionId) {
    AutoCombatItem* item = ZVCombatHudController::Instance()->FindAutoItem(actionId);
    if (!item) return;
    item->DoAction();
    if (progress.raisedItem) progress.raisedItem->FinishAction();
    progress.raisedItem = item;
}

void ZVCombatEventReceiver::EndSkill(Combatant& fighter) {
    isPlaying = false;
    // The records have to last until the skill is over, and must be gone before the queue delivers
    // those of the next.
    ForgetSkillRecords();
    auto* hud = ZVCombatHudController::Instance();
    if (hud && fighter.Data && !progress.isOutOfTurn) hud->Action(fighter.Data);
}

bool ZVCombatEventReceiver::StartEffect(const CombatDamageSyncData& damage) {
    Combatant* target = GetCombatant(damage.TargetIndex);
    // Negative damage is healing. Zero still counts as a blow and goes to the base class, as does
    // an effect on an unknown target.
    if (!target || damage.Damage >= 0) return Super::StartEffect(damage);
    // As a blow, healing would make its target flinch and show no number.
    const auto heal = std::make_shared<HealEffectEvent>();
    heal->Sender = damage.SourceIndex;
    heal->Target = damage.TargetIndex;
    // Damage of -120 becomes 120 healed and 120 shown.
    heal->Heal = heal->Show = -damage.Damage;
    target->StartEffect(heal);
    return true;
}

std::vector<CombatDamageSyncData> ZVCombatEventReceiver::GetDamageDataList(int hitTimes, const CombatantIndex& source,
                                                                           const CombatantIndex& target,
                                                                           int32_t skillId) {
    return CombatSyncData::Instance().GetDamageDataList(hitTimes, source, target, skillId);
}

eSpecialBuffState ZVCombatEventReceiver::GetCurrentBuffState(const CombatCharacterSyncData& fighter) const {
    return CombatSyncData::Instance().GetCurrentBuffState(fighter);
}

}  // namespace game
