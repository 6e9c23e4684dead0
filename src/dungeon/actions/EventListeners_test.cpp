/*
 * Checks the listeners from outside, by running small state machines, raising game events and
 * looking at the active state and the variables. A long table gives each listener an event it must
 * ignore and one it must react to. The other tests cover what the table cannot: that variables are
 * written at once, that a listener is deaf outside its state, and where exactly the health limits
 * lie. The machines start in a waiting state, named Busy when RunState builds them, and reach Yes
 * through the event YES.
 */
#include "dungeon/actions/EventListeners.h"

#include "characters/stats/StatsComponent.h"
#include "dungeon/actions/testing/GraphTest.h"
#include "dungeon/quests/QuestObjectiveModel.h"

namespace game {
namespace {

// Holds three bystanders besides the fixture's hero, so that an event can involve the owner, one
// other object, or neither side of a listener's interest.
class EventListenersTest : public GraphTest {
protected:
    // Builds an event, lets the caller fill in the fields that matter and raises it. Event comes
    // first in the template list because it must be named, while Fill is deduced.
    template <class Event, class Fill>
    static void Raise(Fill fill) {
        Event event;
        fill(event);
        EventManager::Raise(event);
    }
    // The order of the arguments is attacker, then target; swapping them is what tells the attack
    // listener from the damage listener.
    static void Hit(SceneObject& attacker, SceneObject& target) {
        Raise<OnDamageEvent>([&](auto& event) {
            event.attacker = &attacker;
            event.target = &target;
            event.damageAmount = 5;
        });
    }

    SceneObject& owner = SceneObject::Create("owner");
    SceneObject& other = SceneObject::Create("other");
    // Needed for hits in which the owner has no part, as in Hit(third, other).
    SceneObject& third = SceneObject::Create("third");
};

TEST_F(EventListenersTest, FireOnWhatTheyWaitFor) {
    // Like the helpers below, this raises nothing yet but returns a function for the table to call
    // later. The flag is captured by value, since the parameter is gone by then; the spawner is a
    // reference to an object that lives on.
    const auto aggro = [&](SceneObject& spawner, bool begins) {
        return [&spawner, begins] { EventManager::Raise(SpawnerEnemiesAggroEvent(&spawner, begins)); };
    };
    // The new target is a pointer parameter and so is copied into the inner function; null stands
    // for a lost target.
    const auto target = [&](SceneObject& enemy, SceneObject* newTarget) {
        return [&enemy, newTarget] {
            Raise<TargetChangedEvent>([&](auto& event) { event.owner = &enemy, event.newTarget = newTarget; });
        };
    };
    const auto equip = [](bool isEquip, eEquipmentSlot slot) {
        return
            [=] { Raise<EquipmentChangedEvent>([&](auto& event) { event.isEquip = isEquip, event.inSlot = slot; }); };
    };
    const auto spirit = [](eSpiritSlot slot) {
        return [=] { Raise<SpiritEquippedEvent>([&](auto& event) { event.slot = slot; }); };
    };
    // Keeps only the pointer to the text, which is enough because the callers pass string
    // literals.
    const auto objective = [](const char* text) {
        return [=] { Raise<QuestObjectiveCompleteEvent>([&](auto& event) { event.completionStrings = {text}; }); };
    };
    const auto dialogue = [](DialogueEvent::eType type) {
        return [=] { Raise<DialogueEvent>([&](auto& event) { event.type = type; }); };
    };
    const auto interact = [&](SceneObject& object) {
        return
            [&] { Raise<OnInteractEvent>([&](auto& event) { event.player = &hero, event.interactable = &object; }); };
    };
    const auto killed = [&](SceneObject& spawner) {
        return [&] { Raise<AllSpawnerEnemiesKilledEvent>([&](auto& event) { event.spawner = &spawner; }); };
    };
    const auto slotChange = [&](SceneObject& character) {
        return [&] { Raise<SlotLayerChangedEvent>([&](auto& event) { event.character = &character; }); };
    };
    const auto ability = [&](SceneObject& caster) {
        return [&] { Raise<OnAbilityEvent>([&](auto& event) { event.owner = &caster; }); };
    };
    // For rows without a near miss to try. Their first check then only shows that the listener
    // does not fire unasked.
    const auto nothing = [] {};

    // One row per listener setup: the rest of the action's JSON after the class key, an event that
    // must leave the state alone, and one that must end it. The ignored event is chosen to differ
    // in a single point where possible, such as the same hit with the sides swapped or the same
    // slot being emptied.
    const struct {
        std::string action;
        Delegate<void()> ignored;
        Delegate<void()> meant;
    } cases[] = {
        {R"("CORVANE_AttackEventListener", "callEvent": "YES")", [&] { Hit(other, owner); },
         [&] { Hit(owner, other); }},
        {R"("CORVANE_DamagedEventListener", "callEvent": "YES")", [&] { Hit(owner, other); },
         [&] { Hit(other, owner); }},
        {R"("CORVANE_OnDamageListener", "callEvent": "YES")", [&] { Hit(third, other); }, [&] { Hit(other, owner); }},
        {R"("CORVANE_OnDamageListener", "callEvent": "YES", "ignoreRelevance": true)", nothing,
         [&] { Hit(third, other); }},
        {R"("CORVANE_OnDeathListener", "callEvent": "YES")", [&] { EventManager::Raise(OnDeathEvent(&owner, &other)); },
         [&] { EventManager::Raise(OnDeathEvent(&other, &owner)); }},
        {R"("CORVANE_OnSpawnListener", "callEvent": "YES")", [&] { EventManager::Raise(OnSpawnEvent(&other)); },
         [&] { EventManager::Raise(OnSpawnEvent(&owner)); }},
        {R"("CORVANE_OnAbilityUseListener", "callEvent": "YES")", ability(other), ability(owner)},
        {R"("CORVANE_InteractionEventListener", "callEvent": "YES")", interact(other), interact(owner)},
        {R"("CORVANE_AllSpawnerEnemiesKilledEventListener", "callEvent": "YES")", killed(other), killed(owner)},
        {R"("CORVANE_SpawnerFinishedSpawningEventListener", "callEvent": "YES")",
         [&] { EventManager::Raise(SpawnerFinishedSpawningEvent(&other)); },
         [&] { EventManager::Raise(SpawnerFinishedSpawningEvent(&owner)); }},
        {R"("CORVANE_InitialAggroEventListener", "callEvent": "YES")", aggro(owner, false), aggro(owner, true)},
        {R"("CORVANE_TargetDroppedEventListener", "callEvent": "YES")", aggro(other, false), aggro(owner, false)},
        {R"("CORVANE_TargetChangedEventListener", "validTargetEvent": "YES")", target(other, &hero),
         target(owner, &hero)},
        {R"("CORVANE_TargetChangedEventListener", "invalidTargetEvent": "YES")", target(owner, &hero),
         target(owner, nullptr)},
        {R"("CORVANE_SlotLayerChangedEventListener", "callOnEventReceived": "YES")", slotChange(other),
         slotChange(owner)},
        {R"("Corvane_DialogueEventListener", "callEvent": "YES", "eventToListenFor": "stop")",
         dialogue(DialogueEvent::eType::start), dialogue(DialogueEvent::eType::stop)},
        {R"("CORVANE_QuestObjectiveCompletionStringListener", "callEvent": "YES", "completionString": "gate")",
         objective("gates"), objective("gate")},
        {R"("CORVANE_IntroCompleteEventListener", "callEvent": "YES")", nothing,
         [] { EventManager::Raise(IntroCompleteEvent()); }},
        {R"("CORVANE_ItemEquipped", "onItemEquipped": "YES", "itemType": "Helm")", equip(false, eEquipmentSlot::Helm),
         equip(true, eEquipmentSlot::Helm)},
        {R"("CORVANE_SpiritEquipped", "onSpiritEquipped": "YES", "slotType": "AOE")", spirit(eSpiritSlot::Charge),
         spirit(eSpiritSlot::AOE)},
        {R"("CORVANE_DiscardItemEventListener", "eventToCall": "YES")", nothing,
         [] { EventManager::Raise(DiscardItemEvent()); }},
        {R"("CORVANE_FuseOrPowerUpEventListener", "eventToCall": "YES")", nothing,
         [] { EventManager::Raise(FuseOrPowerUpSpiritEvent()); }},
        {R"("CORVANE_SellSpiritEventListener", "eventToCall": "YES")", nothing,
         [] { EventManager::Raise(SellSpiritEvent()); }},
        {R"("CORVANE_OnSacrificeSlotsAppeared", "eventToCall": "YES")", nothing,
         [] { EventManager::Raise(SacrificeSlotsAppearEvent()); }},
        {R"("CORVANE_SpiritAddedForSacrificeEventListener", "eventToCall": "YES")", nothing,
         [] { EventManager::Raise(SpiritAddedForSacrificeEvent()); }},
        {R"("CORVANE_SpiritSelectedEventListener", "eventToCall": "YES")", nothing,
         [] { EventManager::Raise(OnSpiritSelectedEvent()); }},
    };
    for (const auto& [action, ignored, meant] : cases) {
        // Completes the JSON, so that the first row becomes {"@class":
        // "CORVANE_AttackEventListener", "callEvent": "YES"}.
        StateMachine& machine = RunState(owner, R"({"@class": )" + action + "}");
        ignored();
        // A frame passes before each check, so that a wrong reaction would have time to show.
        RunFrame(kFrame);
        EXPECT_EQ(machine.GetActiveStateName(), "Busy") << action;
        // Sent to the same machine, which also proves that the ignored event has not stopped it
        // from listening.
        meant();
        RunFrame(kFrame);
        EXPECT_EQ(machine.GetActiveStateName(), "Yes") << action;
        // All rows share one owner, so the machine has to go before the next row raises its
        // events.
        DestroyNow(&machine);
    }
}

// The variable is read right after the hit with no frame in between, so the listener has to write
// it while the event is being raised.
TEST_F(EventListenersTest, WriteWhatHasHappenedBeforeTheyFire) {
    const struct {
        const char* action;
        SceneObject* expected;
    } cases[] = {{R"({"@class": "CORVANE_DamagedEventListener", "callEvent": "YES", "storeAttacker": "$who"})", &other},
                 {R"({"@class": "CORVANE_OnDamageListener", "callEvent": "YES", "storeDamaged": "$who"})", &owner}};
    for (const auto& [action, expected] : cases) {
        // Declares an empty variable, to which "$who" in the action refers. The hit by other on
        // owner must then store other as attacker and owner as damaged.
        StateMachine& machine = RunState(owner, action, {{"who", {}}});
        Hit(other, owner);
        EXPECT_EQ(Read<SceneObject*>(machine, "who"), expected);
    }
    // The action does not mention AITarget: this listener writes to that variable by a fixed name,
    // so the machine only has to declare it.
    StateMachine& machine = RunState(
        owner, R"({"@class": "CORVANE_TargetChangedEventListener", "validTargetEvent": "YES"})", {{"AITarget", {}}});
    Raise<TargetChangedEvent>([&](auto& event) { event.owner = &owner, event.newTarget = &hero; });
    EXPECT_EQ(Read<SceneObject*>(machine, "AITarget"), &hero);
}

TEST_F(EventListenersTest, OnlyHearWhileTheirStateIsActive) {
    // HIT leads to Deaf from within Listen but to Wrong from anywhere else. A listener that hears
    // a hit outside its state therefore ends up in Wrong instead of going unnoticed.
    StateMachine& machine = Run(owner, R"({"states": [
        {"name": "Deaf", "on": {"LISTEN": "Listen"}},
        {"name": "Listen", "actions": [{"@class": "CORVANE_DamagedEventListener", "callEvent": "HIT"}], "on": {"HIT": "Deaf"}}],
        "on": {"HIT": "Wrong"}})");
    // Listen has not been entered yet, so this hit must have no effect.
    Hit(other, owner);
    RunFrame(kFrame);
    EXPECT_EQ(machine.GetActiveStateName(), "Deaf");
    // The second round shows that leaving the state does not end the listening for good, and that
    // entering it again does not leave two listeners behind, as a second HIT would lead to Wrong.
    for (int round = 0; round < 2; ++round) {
        machine.SendEvent("LISTEN");
        // No frame lies between the two calls, so the state must have been entered by the time
        // SendEvent returns.
        Hit(other, owner);
        RunFrame(kFrame);
        EXPECT_EQ(machine.GetActiveStateName(), "Deaf");
    }
}

TEST_F(EventListenersTest, FiresWhenHealthFallsToTheFraction) {
    auto& stats = *hero.Get<StatsComponent>();
    const float full = stats.GetHealthResource()->MaxValue().Value();
    // Runs on the owner while the hero loses health, because this listener reacts to any
    // character.
    StateMachine& half = RunState(owner, R"({"@class": "CORVANE_OnAtPercentLife", "callEvent": "YES", "percentage": 0.5,
                                             "storeGameObject": "$who"})",
                                  {{"who", {}}});
    StateMachine& death = RunState(hero, R"({"@class": "CORVANE_AboutToDieEventListener", "onReceived": "YES"})");
    // Takes a share of the maximum, so the steps below hold for whatever health the hero has.
    const auto lose = [&](float share) {
        stats.GetHealthResource()->ApplyChange({.amount = -share * full, .owner = &owner});
        RunFrame(kFrame);
    };
    // From full health this leaves 0.6 of the maximum, still above the limit of 0.5.
    lose(0.4f);
    EXPECT_EQ(half.GetActiveStateName(), "Busy");
    // Goes from 0.6 to 0.4 and so crosses the limit in one step, without ever being equal to it.
    lose(0.2f);
    EXPECT_EQ(half.GetActiveStateName(), "Yes");
    EXPECT_EQ(Read<SceneObject*>(half, "who"), &hero);

    // Only announces the damage and takes no health, so the three calls below all start from the
    // same value. The amount is negated because losses are negative in this event.
    const auto threaten = [&](SceneObject& target, float damage) {
        Raise<AboutToTakeDamageEvent>([&](auto& event) { event.target = &target, event.damageAmount = -damage; });
        RunFrame(kFrame);
        return death.GetActiveStateName();
    };
    const float health = stats.GetHealthResource()->Value();
    // One point would be left, so this is not deadly.
    EXPECT_EQ(threaten(hero, health - 1), "Busy");
    EXPECT_EQ(threaten(other, health), "Busy") << "somebody else dies";
    // Leaves exactly 0, which already counts as death. It comes last because the machine then
    // leaves the state that listens.
    EXPECT_EQ(threaten(hero, health), "Yes");
}

}  // namespace
}  // namespace game
