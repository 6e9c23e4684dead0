/*
 * Shows each fighter's tips one by one, while those of different fighters run side by side. The
 * listeners look up the settings for an attribute or tip type, build the text and call
 * ServiceNext, which starts a ShowQueue task for a fighter that has none. That task takes the tips
 * in order, has Show borrow a widget from the pool for each, and waits out the tip's duration
 * before the next.
 */
#include "combat/hud/overlays/CombatTipsHUDController.h"

#include "characters/moves/effects/FXHelper.h"
#include "combat/events/CombatGameEvents.h"
#include "combat/fighter/Combatant.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "shell/events/EventManager.h"

namespace game {

using namespace QZ;
using Controller = CombatTipsHUDController;

DESCRIBE_MEMBERS(CombatTipsHUDController::AttributeSettings, Attribute, MotionDuration, Text)
DESCRIBE_MEMBERS(CombatTipsHUDController::TipsSettings, TipType, MotionDuration, Text)
DESCRIBE_MEMBERS(CombatTipsHUDController, tipTemplate, attributeSettings, tipsSettings)

static Vec3 HeadOf(const Combatant& fighter) {
    // The point is read when a tip is queued, so a tip that waits its turn appears where the head
    // was then.
    return fighter.GetFXHelper().HeadNubTransform().GetPosition();
}

void Controller::OnCreated() {
    // Two of them would show each tip twice.
    static Global<Ref<Controller>> newest;
    if (const Ref former = std::exchange(*newest, this)) Destroy(&former->GetSceneObject());
    pool.Fill(*tipTemplate, GetSceneObject(), MAX_NUM_COMBATANTS);
}

void Controller::OnEnabled() {
    EventManager::AddListener(this, &Controller::OnAttributesListener);
    EventManager::AddListener(this, &Controller::OnTipsListener);
    EventManager::AddListener(this, &Controller::OnCombatExit);
}

void Controller::OnDisabled() {
    EventManager::RemoveListener(this, &Controller::OnAttributesListener);
    EventManager::RemoveListener(this, &Controller::OnTipsListener);
    EventManager::RemoveListener(this, &Controller::OnCombatExit);
    ClearTips();
}

void Controller::ClearTips() {
    // Tasks and queues have to go together: an entry left without its task would make ServiceNext
    // take the fighter for busy, and its tips would pile up unseen.
    StopTasks();
    queues.clear();
    pool.PutAll();
}

void Controller::OnAttributesListener(const CombatAttributesEvent& event) {
    const Combatant& fighter = *event.Combatant;
    if (event.Changed.IsInit() || fighter.IsDead()) return;
    for (const auto& [attribute, change] : event.Delta.IntAttrs()) {
        const auto settings = std::ranges::find(attributeSettings, attribute, &AttributeSettings::Attribute);
        // One event can change several attributes, and each with a settings entry and a change
        // other than 0 queues its own tip. A change of -5 gives a down arrow and a falling tip.
        if (change == 0 || settings == attributeSettings.end()) continue;
        const std::string text = Localizer::GetString(settings->Text) + (change > 0 ? "↑" : "↓");
        ServiceNext(fighter.Index(), {change > 0 ? eMotionStyle::Up : eMotionStyle::Down, settings->MotionDuration,
                                      text, HeadOf(fighter)});
    }
}

void Controller::OnTipsListener(const CombatTipsEvent& event) {
    const Combatant& fighter = *event.Combatant;
    const TipsEffectEvent& tips = *event.EffectEvent;
    const auto settings = std::ranges::find(tipsSettings, tips.TipsType, &TipsSettings::TipType);
    if (fighter.IsDead() || settings == tipsSettings.end()) return;
    const bool namesBuff = tips.TipsType == eTipsEffectType::ImmuneImpact;
    // Only ImmuneImpact puts a buff's name before the text. Without a template the text stands
    // alone.
    const auto buff = namesBuff ? BuffTemplateManager::Instance().GetTemplate(tips.TargetImpactId) : nullptr;
    const std::string text = (buff ? buff->Name : "") + Localizer::GetString(settings->Text);
    ServiceNext(fighter.Index(), {eMotionStyle::Stay, settings->MotionDuration, text, HeadOf(fighter)});
}

void Controller::ServiceNext(const CombatantIndex& index, TipsEntity entity) {
    // Has to be asked before the next line, since queues[index] creates the entry that marks the
    // fighter as busy.
    const bool isBeingShown = queues.contains(index);
    queues[index].Enqueue(std::move(entity));
    if (!isBeingShown) StartTask(ShowQueue(index));
}

Task Controller::ShowQueue(CombatantIndex index) {
    while (!queues[index].empty()) {
        const TipsEntity tip = queues[index].Dequeue();
        Show(tip.MotionStyle, tip.Text, tip.Position, tip.MotionDuration);
        // The entry is erased only after the last wait, so a tip that arrives while the last one
        // is up joins this queue instead of starting a second task.
        co_await Seconds(tip.MotionDuration);
    }
    queues.erase(index);
}

void Controller::Show(eMotionStyle motionStyle, const std::string& text, const Vec3& position, float duration) {
    if (pool.IsEmpty())
        Debug::LogWarning(
            "HUD pool length too small. GetHUDFromPool() called but pool is empty. New HUD instance created");
    CombatTipsHUD& tip = pool.Get();
    tip.Show(motionStyle, text, position, duration, {this, [this, &tip] { pool.Put(tip); }});
}

}  // namespace game
