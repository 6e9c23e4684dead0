/*
 * Runs one choice of targets at a time on a shared instance. SetTargetingInfo resets it and stores
 * the candidates, and Setup marks the fighters, if need be in a later UpdateTargets once the
 * battle runs. UpdateTargets passes the finger's position to FollowFinger, which keeps the touched
 * candidate as the selection, and reports true when the finger lifts. OnSelectionMade has to come
 * before OnSkillSelectionDone, because it needs the team and slots that the latter wipes.
 */
#include "combat/hud/skills/CombatTargetSelectController.h"

#include "characters/looks/CharacterColorScale.h"
#include "combat/CombatLogic.h"
#include "combat/camera/MyFollowCamera.h"
#include "combat/fighter/Combatant.h"
#include "combat/live/ZVCombatEventReceiver.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/ui/events/UIEvents.h"
#include "render/settings/RenderSettingsManager.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/UIController.h"

namespace game {

using Selection = CombatTargetSelectController;

namespace {

enum class Ring { None, Orange, Red, Green };

void ShowRing(const Combatant* fighter, Ring ring) {
    // Without a red ring the fighter's other rings are left untouched too. The rest are optional,
    // and the black one goes off whichever ring is asked for.
    if (!fighter || !fighter->redRing) return;
    fighter->redRing->SetActive(ring == Ring::Red);
    if (fighter->orangeRing) fighter->orangeRing->SetActive(ring == Ring::Orange);
    if (fighter->greenRing) fighter->greenRing->SetActive(ring == Ring::Green);
    if (fighter->blackRing) fighter->blackRing->SetActive(false);
}

void Dim(const Combatant& fighter, bool dimmed) {
    if (fighter.colorScale) fighter.colorScale->SetIrrelevance(dimmed);
}

bool Contains(const std::vector<int32_t>& slots, int32_t slot) {
    return std::ranges::find(slots, slot) != slots.end();
}

/// The driver of either protocol, while its battle runs.
const CombatDriver* GetDriver() {
    const auto* driver = CombatDriver::Current();
    return driver && driver->IsCombatInit() ? driver : nullptr;
}

bool IsPlayerTalking() {
    const auto* menus = GlobalMenuManager::Instance();
    for (const char* view : {"ChatHudView", "FriendHud"}) {
        const UIController* screen = menus && menus->HasMenuCreator(view) ? menus->GetMenu(view) : nullptr;
        if (screen && screen->IsOpen()) return true;
    }
    return false;
}

/// The diagonal through a fighter's capsule, where it stands at rest.
std::pair<Vec3, Vec3> GetFootAndHead(const Combatant& fighter, const CapsuleCollider& capsule, float towardsFront) {
    // An upright capsule with height 2 and radius 0.5 gives, for a towardsFront of 1, a foot 0.5
    // in front of the fighter on the ground and a head 2 up and 0.5 behind. With -1 the diagonal
    // leans the other way.
    const float reach = capsule.direction == Axis::Z ? capsule.height / 2 : capsule.radius;
    const float height = capsule.direction == Axis::Y ? capsule.height : capsule.centre.y + capsule.radius;
    const Quat rotation = fighter.GetSceneObject().GetRotation();
    return {fighter.OriginPosition() + rotation * Vec3(0, 0, towardsFront * reach),
            fighter.OriginPosition() + rotation * Vec3(0, height, -towardsFront * reach)};
}

}  // namespace

Selection& Selection::Instance() {
    static Global<Selection> instance(Lifetime::Account);
    return *instance;
}

// The reset also clears ignoresInput and hasSeenRelease: touches count again, but a finger still
// down from the last choice must lift first.
void Selection::SetTargetingInfo(const CombatantIndex& sender, int32_t teamIndex, int32_t maxTargetsForSkill,
                                 std::vector<int32_t> targetIndices, std::vector<int32_t> requiredIndices) {
    *this = {};
    skillSender = sender;
    targetTeam = teamIndex;
    maxTargets = maxTargetsForSkill;
    candidates = std::move(targetIndices);
    required = std::move(requiredIndices);
    Setup();
}

void Selection::Setup() {
    // Without a running battle nothing is marked yet, and UpdateTargets tries again in each frame.
    // The flag keeps the marking to once per selection.
    if (isSetUp || candidates.empty() || !GetDriver()) return;
    isSetUp = true;
    if (auto* looks = RenderSettingsManager::Instance()) looks->SetActiveRenderSettings("FadeRenderSettings");
    for (Combatant* fighter : GetDriver()->GetCombatants()) {
        const CombatantIndex index = fighter->Index();
        const bool isInTargetTeam = index.TeamIndex == targetTeam;
        const bool isCandidate = isInTargetTeam && Contains(candidates, index.IndexOnTeam);
        // In the target team only the candidates stay bright, and in the other team only the
        // sender.
        const bool matters = isInTargetTeam ? isCandidate : index == skillSender;
        ShowRing(fighter, isCandidate ? Ring::Orange : Ring::None);
        Dim(*fighter, !matters && !fighter->IsLaunch());
        // Old effects go first, as the lines below may add new ones to the same fighter.
        fighter->RemoveSelectionFX(false);
        if (index == skillSender) fighter->SetupSelectFX();
        if (isCandidate && targetTeam != skillSender.TeamIndex) fighter->SetupSelectableFX();
    }
}

bool Selection::UpdateTargets() {
    // In the idle state both values are -1, so nothing is reported until a selection is set.
    if (targetTeam < 0 && maxTargets != 0) return false;
    if (IsPlayerTalking()) return false;
    // A skill that needs no target is done without a touch. The -1 keeps the next call from
    // reporting it again.
    if (maxTargets == 0) {
        maxTargets = -1;
        return true;
    }
    const auto* live = ZVCombatEventReceiver::Instance();
    if (ignoresInput || !GetDriver() || (live && !live->BattleStartFXPlayed)) return false;
    Setup();
    if (!isSetUp) return false;

    // The mouse counts as a finger while its button is down.
    const auto touches = GetInput().GetTouches();
    // Only the first touch counts, and the comparison relies on the phases from Ended on being the
    // finished ones. The result stays true in later frames, so the caller has to end the selection
    // once it gets it.
    if (touches.empty() || touches[0].phase >= TouchPhase::Ended) {
        hasSeenRelease = true;
        return sendOnRelease;
    }
    if (hasSeenRelease) FollowFinger(touches[0].position);
    return false;
}

void Selection::FollowFinger(const Vec2& position) {
    // A button in front of a fighter gets the press instead.
    std::optional<int32_t> slot = UIEvents::IsOverUI() ? std::nullopt : FindClosestTarget(position);
    // The delegate runs for any candidate touched, even one that the required list rejects on the
    // next line.
    if (slot) MyFollowCamera::delTouchCharacter()();
    if (slot && !required.empty() && !Contains(required, *slot)) slot.reset();

    // One frame is enough: on a touchpad or a slow machine a tap lasts no longer.
    sendOnRelease = slot.has_value();
    // A finger resting on the same candidate ends here, so its effect isn't started anew in each
    // frame. When it moves on, or off all candidates, the former choice is dropped and its ring
    // turns orange again.
    if (std::exchange(touched, slot) == slot) return;
    for (const int32_t former : std::exchange(selected, {})) ShowRing(GetCandidate(former), Ring::Orange);
    if (slot) Select(*slot, position);
}

std::optional<int32_t> Selection::FindClosestTarget(const Vec2& position) const {
    const Camera* camera = Camera::GetMain();
    std::optional<int32_t> closest;
    float shortest = std::numeric_limits<float>::max();
    for (const int32_t slot : candidates) {
        const Combatant* fighter = GetCandidate(slot);
        if (!camera || !fighter || !fighter->GetCollider()) continue;
        const auto [foot, head] = GetFootAndHead(*fighter, *fighter->GetCollider(), targetTeam == 1 ? 1 : -1);
        const Vec3 low = camera->WorldToScreen(foot);
        const Vec3 high = camera->WorldToScreen(head);
        const float distance = glm::distance((low + high) / 2.f, Vec3(position, 0));
        // For a diagonal 200 long the distance to its middle must be below 100. Among several such
        // fighters the nearest wins, and a tie keeps the earlier slot.
        if (distance >= shortest || distance >= glm::distance(low, high) / 2) continue;
        shortest = distance;
        closest = slot;
    }
    return closest;
}

void Selection::Select(int32_t slot, const Vec2& position) {
    selected.push_back(slot);
    // The slot comes from FindClosestTarget, which has already made sure that the fighter and the
    // main camera exist.
    Combatant& fighter = *GetCandidate(slot);
    ShowRing(&fighter, targetTeam == 0 ? Ring::Green : Ring::Red);
    const Camera& camera = *Camera::GetMain();
    // A screen position has no depth of its own, so the fighter's is used to place the effect
    // under the finger at the fighter's distance.
    const float depth = camera.WorldToScreen(fighter.GetSceneObject().GetPosition()).z;
    fighter.PlaySelectedFX(camera.ScreenToWorld({position, depth}));
}

std::vector<int32_t> Selection::FullTargetList() {
    // With three candidates and three required slots, touching one selects all three. Only the
    // sizes are compared, and an empty choice stays empty.
    if (!selected.empty() && candidates.size() == required.size()) selected = candidates;
    // Too many targets are only logged; the list isn't shortened.
    if (maxTargets > 0 && std::ssize(selected) > maxTargets) QZ::Debug::LogError("TOO MANY TARGETS");
    return selected;
}

void Selection::OnSelectionMade() {
    // Set before the driver is checked, so that touches are ignored even if the battle has already
    // ended.
    ignoresInput = true;
    if (!GetDriver()) return;
    auto* looks = RenderSettingsManager::Instance();
    if (looks && !looks->defaultSettings.empty()) looks->SetActiveRenderSettings(looks->defaultSettings);
    if (targetTeam < 0) return;
    for (Combatant* fighter : GetDriver()->GetCombatants()) {
        if (fighter->Index().TeamIndex == targetTeam) ShowRing(fighter, Ring::None);
        Dim(*fighter, false);
        fighter->RemoveSelectionFX(false);
    }
    const bool isOwnTeam = targetTeam == CombatLogic::Instance().LocalPlayerTeamIndex;
    // Has to follow the loop above, which would switch these rings off again.
    for (const int32_t slot : FullTargetList()) ShowRing(GetCandidate(slot), isOwnTeam ? Ring::Green : Ring::Red);
}

void Selection::OnSkillSelectionDone() {
    // Everything but this flag is reset, so touches stay ignored until AcceptInput or the next
    // SetTargetingInfo.
    const bool wasMade = ignoresInput;
    *this = {};
    ignoresInput = wasMade;
}

void Selection::Cancel() {
    // Emptied first, so that OnSelectionMade finds no chosen fighters to leave rings under. It is
    // skipped if Setup never marked anybody.
    selected.clear();
    if (isSetUp) OnSelectionMade();
    OnSkillSelectionDone();
}

void Selection::AcceptInput() {
    // If the last selection was ended, its candidates are gone, so NeedsTargets is true from here
    // until new ones are set.
    ignoresInput = false;
    selected.clear();
}

void Selection::HideRings(const Combatant& fighter) {
    ShowRing(&fighter, Ring::None);
}

std::string Selection::GetTargetName(int32_t index) const {
    const Combatant* fighter = GetCandidate(index);
    return fighter ? fighter->myName() : "already deleted";
}

Combatant* Selection::GetCandidate(int32_t slot) const {
    // A slot counts within the target team, so the same number means another fighter once the team
    // changes. Null without a running battle.
    return GetDriver() ? GetDriver()->GetCombatant({targetTeam, slot}) : nullptr;
}

}  // namespace game
