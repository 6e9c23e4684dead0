/*
 * Stacks a banner for each skill that has one, on the side of its sender, and clears the stacks
 * again. OnSkillActionListener borrows a banner, fills it, scrolls the team's older ones up and
 * slides the new one in. Leaving takes two steps: a change of team, the timer in OnFrame or a full
 * stack only marks banners as Waiting, and a DeactiveLoop task for each team then slides them out
 * and returns them to their pool. The list of banners runs from oldest to newest, which numbering
 * and scrolling rely on.
 */
#include "combat/hud/overlays/SkillTipHUDController.h"

#include "combat/CombatLogic.h"
#include "combat/events/CombatGameEvents.h"
#include "combat/fighter/Combatant.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/frame/Clock.h"
#include "engine/ui/motion/Motion.h"
#include "shell/events/EventManager.h"

namespace game {

using Controller = SkillTipHUDController;
using Horizontal = SkillTipHUD::eHorizontalState;

DESCRIBE_MEMBERS(SkillTipHUDController, leftSide, rightSide, ChallengerSkillTipHUD, DefenderSkillTipHUD, appearDuration,
                 disappearDuration, disappearDelay, disappearTimer, appearCurve, disappearCurve, padding)

constexpr float kBannerHeight = 84;
constexpr float kMarkTravel = 500;
constexpr int kX = 0, kY = 1;

static Global<Ref<Controller>> instance;

static bool HasBanner(const SkillTemplate& skill) {
    return (skill.Type == eSkillType::NORMAL && !skill.IsDefault) || skill.Type == eSkillType::MANUAL ||
           skill.Type == eSkillType::COMBO;
}

static ComboCondition ConditionOf(eSkillTriggerType trigger) {
    switch (trigger) {
        case eSkillTriggerType::ON_DOUBLE_HIT: return ComboCondition::DoubleHit;
        case eSkillTriggerType::ON_BEAT_BACK: return ComboCondition::Back;
        case eSkillTriggerType::ON_LITTLE_FLOW: return ComboCondition::LittleFlow;
        case eSkillTriggerType::ON_LARGE_FLOW: return ComboCondition::LargeFlow;
        case eSkillTriggerType::ON_BEAT_DOWN: return ComboCondition::Down;
        default: return ComboCondition::None;
    }
}

/// Moves a banner along one axis, so that its slides and its scrolling don't replace each other.
static void Slide(SkillTipHUD& banner, int axis, float from, float to, Motion motion) {
    // Reads the position anew at each step and writes one coordinate, so that a motion on the
    // other axis at the same time isn't undone.
    const auto place = [object = Ref(&banner.GetSceneObject()), axis](float value) {
        Vec3 position = object->GetLocalPosition();
        position[axis] = value;
        object->SetLocalPosition(position);
    };
    place(from);
    const Tracked& owner = axis == kX ? static_cast<Tracked&>(banner) : banner.GetSceneObject();
    Change(owner, from, to, place, std::move(motion));
}

static void MakeDue(SkillTipHUD& banner) {
    // A banner already sliding out is left alone, or DeactiveLoop would find it Waiting and start
    // its way out a second time.
    if (banner.HorizontalState != Horizontal::Disappearing) banner.HorizontalState = Horizontal::Waiting;
}

Controller* Controller::Instance() {
    return instance->Get();
}

void Controller::OnCreated() {
    *instance = this;
    leftPool.Fill(*ChallengerSkillTipHUD, *leftSide, MAX_NUM_COMBATANTS);
    rightPool.Fill(*DefenderSkillTipHUD, *rightSide, MAX_NUM_COMBATANTS);
}

void Controller::OnEnabled() {
    StartTask(DeactiveLoop(CombatLogic::ChallengerTeamIndex));
    StartTask(DeactiveLoop(CombatLogic::DefenderTeamIndex));
    EventManager::AddListener(this, &Controller::OnSkillActionListener);
    EventManager::AddListener(this, &Controller::OnCombatExitEventListener);
}

void Controller::OnDisabled() {
    EventManager::RemoveListener(this, &Controller::OnSkillActionListener);
    EventManager::RemoveListener(this, &Controller::OnCombatExitEventListener);
    StopTasks();
    for (const Ref<SkillTipHUD>& banner : std::exchange(banners, {})) {
        if (banner) PutHUDInPool(*banner);
    }
    disappearTime.reset();
}

void Controller::OnFrame() {
    // Pause holds back the check but doesn't move the deadline, so one that passes meanwhile takes
    // effect on the first frame after the pause.
    if (Pause || !disappearTime || GetClock().time <= *disappearTime) return;
    DeactiveAll();
    disappearTime.reset();
}

void Controller::OnSkillActionListener(const CombatSkillActionEvent& event) {
    Pause = false;
    const Combatant& sender = *event.Sender;
    const int32_t team = sender.Index().TeamIndex;
    // Comes before the check for a banner, so that the former team's banners become due even if
    // the new team opens with a default skill.
    if (std::exchange(actingTeam, team) != team) DeactiveAll();
    if (!event.SkillData || !sender.Data || !HasBanner(*event.SkillData)) return;

    SkillTipHUD& banner = sender.IsOnOpponentSide() ? rightPool.Get() : leftPool.Get();
    banner.TeamIndex = team;
    banner.TriggerCombo = event.TriggerCombo;
    // Fill takes the last entry of the list for the previous banner, and ScrollUpAll moves the
    // team's entries, so the new banner may be added only after both.
    Fill(banner, *event.SkillData, sender.Data->Portrait + "_Main");
    ScrollUpAll();
    ActiveHUD(banner);
    banners.push_back(&banner);

    // An action that triggers a combo clears the deadline, so the timer leaves the banners up
    // until a later banner sets one. Otherwise each new banner restarts the time for all.
    disappearTime = event.TriggerCombo ? std::nullopt : std::optional(GetClock().time + disappearTimer);
    if (std::ranges::count(banners, team, &SkillTipHUD::TeamIndex) > MAX_ESTABLISHED_COUNT) DeactiveTop();
}

void Controller::Fill(SkillTipHUD& banner, const SkillTemplate& skill, const std::string& portrait) const {
    const SkillTipHUD* previous = Last() && Last()->TeamIndex == actingTeam ? Last() : nullptr;
    // A combo skill carries on from any type of the same team, the others only from their own.
    // Normal, combo, combo count 1, 2, 3, and a normal skill after that starts at 1 again.
    const bool continuesChain = previous && (skill.Type == eSkillType::COMBO || skill.Type == previous->SkillType);
    const int32_t sn = continuesChain ? previous->Sn + 1 : 1;
    if (skill.Type == eSkillType::COMBO)
        banner.InitComboSkill(portrait, skill.Name, sn, ConditionOf(skill.TriggerType));
    else if (skill.Type == eSkillType::MANUAL) banner.InitManualSkill(portrait, skill.Name, sn);
    else banner.InitNormalSkill(portrait, skill.Name, sn);
}

void Controller::ActiveHUD(SkillTipHUD& hud) {
    const auto establish = [&hud] {
        // A banner can be marked Waiting while it still slides in. Without this check the mark
        // would be overwritten and the banner would stay.
        if (hud.HorizontalState == Horizontal::Appearing) hud.HorizontalState = Horizontal::Established;
    };
    hud.HorizontalState = Horizontal::Appearing;
    const float outwards = IsLeft(hud) ? -1 : 1;
    Slide(hud, kX, outwards * CONTENT_WIDTH, 0,
          {.seconds = appearDuration, .curve = appearCurve, .onFinished = {&hud, establish}});
    hud.comboCondition->SetLocalPosition({-outwards * kMarkTravel, 0, 0});
    MoveTo(*hud.comboCondition, Vec3(0), {.seconds = appearDuration, .curve = appearCurve, .local = true});
}

void Controller::ScrollUpAll() {
    auto distance = int(banners.size());
    for (const Ref<SkillTipHUD>& banner : banners) {
        if (banner->TeamIndex == actingTeam) ScrollUpHUD(*banner, --distance);
    }
}

void Controller::ScrollUpHUD(SkillTipHUD& hud, int distance) {
    const float slotHeight = padding + kBannerHeight;
    // Starts at least a banner's height above the slot below, so that it clears that slot at once
    // and glides only the rest. With a padding of 16 and distance 1 it goes from 184, or from its
    // present height if that is greater, to 200.
    const float from =
        std::max(hud.GetSceneObject().GetLocalPosition().y, slotHeight * float(distance) + kBannerHeight);
    const auto establish = [&hud] { hud.VerticalState = SkillTipHUD::eVerticalState::Established; };
    hud.VerticalState = SkillTipHUD::eVerticalState::Scrolling;
    Slide(hud, kY, from, slotHeight * float(distance + 1),
          {.seconds = appearDuration, .curve = appearCurve, .onFinished = {&hud, establish}});
}

void Controller::DeactiveHUD(SkillTipHUD& hud) {
    const auto putAway = [this, &hud] {
        std::erase(banners, &hud);
        PutHUDInPool(hud);
    };
    hud.HorizontalState = Horizontal::Disappearing;
    // Starts from the present x, so that a banner caught on its way in turns round without a jump.
    Slide(hud, kX, hud.GetSceneObject().GetLocalPosition().x, IsLeft(hud) ? -CONTENT_WIDTH : CONTENT_WIDTH,
          {.seconds = disappearDuration, .curve = disappearCurve, .onFinished = {&hud, putAway}});
}

void Controller::DeactiveAll() {
    for (const Ref<SkillTipHUD>& banner : banners) MakeDue(*banner);
}

void Controller::DeactiveTop() {
    if (SkillTipHUD* oldest = FindOldest(actingTeam)) MakeDue(*oldest);
}

Task Controller::DeactiveLoop(int32_t team_index) {
    while (true) {
        SkillTipHUD* oldest = FindOldest(team_index);
        // Only the team's oldest banner is looked at. While it slides out it is still in the list
        // but no longer Waiting, so the next one has to wait until it is put away, even if
        // disappearDelay is shorter than the slide.
        const bool isDue = oldest && oldest->HorizontalState == Horizontal::Waiting;
        if (isDue) DeactiveHUD(*oldest);
        co_await Seconds(isDue ? disappearDelay : 0);
    }
}

SkillTipHUD* Controller::FindOldest(int32_t team) const {
    const auto oldest = std::ranges::find(banners, team, &SkillTipHUD::TeamIndex);
    return oldest == banners.end() ? nullptr : oldest->Get();
}

void Controller::PutHUDInPool(SkillTipHUD& hud) {
    hud.Reset();
    (IsLeft(hud) ? leftPool : rightPool).Put(hud);
}

}  // namespace game
