/*
 * Runs short lessons on top of the current battle. A setup method calls Begin, looks up the
 * fighters or the event to show, sets showsSomething and lights the fighters through the
 * spotlight. OnFrame then waits for IsOver, cleans up and calls back; a setup that returned early
 * leaves showsSomething false, so the callback comes with the next OnFrame. CleanGuide has to undo
 * whatever a setup changed, because Begin also uses it to drop a lesson that is still running.
 */
#include "features/guide/battle/BattleLessons.h"

#include "engine/base/Describe.h"
#include "engine/ui/events/Input.h"
#include "engine/ui/widgets/Widget.h"
#include "engine/ui/widgets/WidgetBounds.h"
#include "features/guide/MengBanController.h"
#include "gamedata/templates/heroes/SkillTemplateManager.h"

namespace game {

using Event = GuidedBattle::Event;

DESCRIBE_MEMBERS(BattleLesson, SenderTipPrefab, TargetTipPrefab)
DESCRIBE_MEMBERS(SelectTargetHelper, ButtonController, IndexOnTeam)
DESCRIBE_MEMBERS(NormalAttackHelper)
DESCRIBE_MEMBERS(ComboSkillHelper)
DESCRIBE_MEMBERS(SelectSkillHelper, SkillButton)
DESCRIBE_MEMBERS(SkipSelectHelper, SkipButton)

GuidedBattle* BattleLesson::Begin(const Delegate<void()>& callback) {
    // The old lesson ends without its callback. This must precede the lines below, since
    // CleanGuide deactivates the object and empties OnFinish.
    if (isGuiding) CleanGuide();
    GetSceneObject().SetActive(true);
    OnFinish = callback;
    isGuiding = true;
    showsSomething = false;
    return GuidedBattle::Current().Get();
}

void BattleLesson::OnFrame() {
    if (!isGuiding || (showsSomething && !IsOver())) return;
    // CleanGuide comes first, since the callback may start the next lesson on this helper.
    const Delegate<void()> callback = OnFinish;
    // CleanGuide empties OnFinish, hence the copy above.
    CleanGuide();
    callback();
}

bool BattleLesson::IsOver() const {
    return !GetInput().GetTouches().empty();
}

void BattleLesson::CleanGuide() {
    isGuiding = false;
    OnFinish = {};
    spotlight.Clear();
    // The markers are attached to the fighters, so deactivating this object would not remove them.
    // The exchange leaves an empty list for the next lesson.
    for (const auto& marker : std::exchange(markers, {})) Destroy(marker.Get());
    GetSceneObject().SetActive(false);
}

SceneObject* BattleLesson::PlaceMarker(const SceneObject* prefab, SceneObject& fighter) {
    if (!prefab) return nullptr;
    SceneObject& marker = Clone(*prefab, &fighter);
    marker.SetName(prefab->GetName());
    marker.SetLocalPosition(Vec3(0));
    markers.push_back(&marker);
    return &marker;
}

void BattleLesson::PlaceMarkers(const GuidedBattle& battle, const Event& skill) {
    const auto sender = battle.FindFighter(skill.sender);
    const auto target = battle.FindFighter(skill.target);
    // Without both fighters there is no direction for the arrow, so neither marker is placed.
    if (!sender || !target) return;
    SceneObject* arrow = PlaceMarker(SenderTipPrefab.Get(), *sender->body);
    if (arrow) arrow->SetRotation(SenderTipPrefab->GetRotation() * LookRotation(target->hitPoint - sender->hitPoint));
    PlaceMarker(TargetTipPrefab.Get(), *target->body);
}

// Picking a target

static int32_t GetTargetTeam(const GuidedBattle::Skill& skill) {
    // Teams are numbered 0 and 1, so 1 - ownerTeam is the other side: an enemy skill of team 0
    // gives 1, one of team 1 gives 0. A missing template or another select type falls back to team
    // 1.
    const auto row = SkillTemplateManager::Instance().GetTemplate(skill.templateId);
    if (row && row->SelectType == eSkillSelectType::MANUAL_ENEMY) return 1 - skill.ownerTeam;
    if (row && row->SelectType == eSkillSelectType::MANUAL_TEAMMATE) return skill.ownerTeam;
    return 1;
}

void SelectTargetHelper::SetupGuide(const std::string& tip, const Delegate<void()>& callback) {
    GuidedBattle* battle = Begin(callback);
    if (!battle) return;
    const auto target = battle->FindFighter({GetTargetTeam(battle->GetSkill(*ButtonController)), IndexOnTeam});
    // Returning before HoldTurn matters: a lesson without a target ends by itself and must not
    // hold the turn.
    if (!target) return;
    showsSomething = true;
    spotlight.Show(*battle, {target->place});
    battle->HoldTurn();
    const Vec3 belowHead = MengBanController::WorldToMask(target->GetHeadPosition(), {0, -50});
    MengBanController::Instance().SetMiddle(belowHead, {100, 100}, int32_t(eTipAnchorType::up), tip, false);
}

// A touch that picks nothing doesn't end this lesson, unlike the default. A vanished battle does,
// or the lesson would wait for a choice that can't come.
bool SelectTargetHelper::IsOver() const {
    const Ref<GuidedBattle> battle = GuidedBattle::Current();
    return !battle || battle->HasChosen(*ButtonController);
}

// Attacks and combos

static const Event* FirstNormalAttackEvent(const Event& node) {
    // Direct children come first, and just then the automatic ones are searched deeper. With the
    // children [automatic A holding skill S1, skill S2] the result is S2, although A stands
    // earlier. The node itself is not considered.
    for (const Event& child : node.children) {
        if (child.isSkill) return &child;
    }
    for (const Event& child : node.children) {
        if (const Event* found = child.isAutomatic ? FirstNormalAttackEvent(child) : nullptr) return found;
    }
    return nullptr;
}

void NormalAttackHelper::SetupGuide(const Delegate<void()>& callback) {
    const GuidedBattle* battle = Begin(callback);
    // The found event may lie inside this stop, so the stop has to stay alive until the markers
    // are placed.
    const auto stop = battle ? battle->GetStop() : std::nullopt;
    const Event* attack = stop ? FirstNormalAttackEvent(stop->event) : nullptr;
    if (!attack) return;
    showsSomething = true;
    spotlight.Show(*battle, attack->involved);
    PlaceMarkers(*battle, *attack);
}

static const Event* FirstComboEvent(const Event& node) {
    // Searches depth first, starting with the node itself, and passes over automatic children with
    // all that is below them. With the children [automatic A holding skill S1, plain B holding
    // manual skill S2] the result is S2.
    if (node.isSkill && !node.isAutomatic) return &node;
    for (const Event& child : node.children) {
        if (const Event* found = child.isAutomatic ? nullptr : FirstComboEvent(child)) return found;
    }
    return nullptr;
}

std::optional<Event> ComboSkillHelper::BeginCombo(const Delegate<void()>& callback) {
    const GuidedBattle* battle = Begin(callback);
    const auto stop = battle ? battle->GetStop() : std::nullopt;
    // Starts at the stop's parent, unlike the normal attack, so the siblings of the stopped event
    // are searched too.
    const Event* combo = stop ? FirstComboEvent(stop->parent) : nullptr;
    if (!combo) return std::nullopt;
    showsSomething = true;
    spotlight.ShowAmongBright(*battle, combo->involved);
    // Returned as a copy, because the event may lie inside the local stop.
    return *combo;
}

void ComboSkillHelper::SetupComboStateGuide(const Delegate<void()>& callback) {
    // The battle needs no null check here: BeginCombo returns an event just when Begin found a
    // battle.
    if (const auto combo = BeginCombo(callback)) PlaceMarkers(*GuidedBattle::Current(), *combo);
}

static void SetHoleShining(bool isShining) {
    MengBanController& mask = MengBanController::Instance();
    if (SceneObject* light = mask.m_Middle->GetSceneObject().FindPath("liuguang")) light->SetActive(isShining);
    mask.m_ClickFx->SetActive(!isShining);
}

void ComboSkillHelper::SetupComboTipGuide(const Delegate<void()>& callback) {
    SceneObject* tip = BeginCombo(callback) ? GuidedBattle::Current()->GetLastSkillTip() : nullptr;
    // Without a tip, the fighters stay lit and the lesson still waits for a touch, since
    // BeginCombo has already set showsSomething.
    if (!tip) return;
    const Bounds bounds = GetWidgetBounds(*tip);
    wrapper = &SceneObject::Create("Wrapper", tip);
    auto& widget = wrapper->Add<Widget>();
    // Turns centre and extents into corner and size: centre (10, 5) with extents (40, 15) gives
    // the corner (-30, -10) and the size 80 by 30.
    widget.SetRect(bounds.centre.x - bounds.extents.x, bounds.centre.y - bounds.extents.y, 2 * bounds.extents.x,
                   2 * bounds.extents.y);
    MengBanController::Instance().SetMiddle(widget, int32_t(eTipAnchorType::upright), "");
    SetHoleShining(true);
    showsHole = true;
}

void ComboSkillHelper::CleanGuide() {
    Super::CleanGuide();
    // Lessons without a hole leave the shared mask alone. The exchange also makes a repeated call
    // harmless to a mask that something else has since opened.
    if (!std::exchange(showsHole, false)) return;
    Destroy(wrapper.Get());
    SetHoleShining(false);
    MengBanController::Instance().Hide();
}

}  // namespace game
