/*
 * Builds a dungeon hero from the server's table and keeps its gold and stamina up to date. Gold
 * goes through SetGold(), which tells the rest of the game. Stamina has no timer: Stamina() adds
 * what has regenerated since LastStaminaTick whenever it is asked, and NormalizedStamina() relies
 * on it.
 */
#include "dungeon/services/CharacterData.h"

#include "characters/data/GlobalBalanceData.h"
#include "core/json/Dot.h"
#include "core/runtime/Time.h"
#include "shell/events/CharacterEvents.h"
#include "shell/events/EventManager.h"

#include <algorithm>
#include <cmath>

namespace QZ::Lumox {

CharacterData::CharacterData(const Value& data) : Id(Dot::Integer("characterId", data, -1)) {
    if (Id < 0) return;
    PortraitId = Dot::String("portraitId", data, "");
    // An entry that isn't a table becomes an empty value instead of being skipped, so the later
    // entries keep their positions.
    for (const Value& entry : Dot::Array("inventory", data)) Inventory.Add(entry.As<Table>() ? entry : Value());
    Properties = Dot::Object("properties", data, {});
    if (const Table* stats = Dot::Find("stats", data).As<Table>()) {
        if (const Table* stamina = (*stats)["stamina"].As<Table>()) {
            MaxStamina = Dot::Integer("max", *stamina, 0);
            FractionalStamina = Dot::Single("current", *stamina, 0);
            LastStaminaTick = Time::Now();
        }
        // The setter raises GoldChangedEvent for any amount but 0, before the object is complete.
        SetGold(Dot::Integer("gold", *stats, 0));
        Equipment = Dot::Object("equipment", *stats, {});
        Spirits = Dot::Object("spirits", *stats, {});
        General = Dot::Object("general", *stats, {});
    }
    CreatedOn = Dot::Integer("createdOn", data, 0);
    LastDungeonCompleted = Dot::Integer("lastDungeonCompleted", data, 0);
}

void CharacterData::SetGold(int32_t gold) {
    if (_gold == gold) return;
    // Stored before the event, so that a handler that calls Gold() gets the new amount.
    _gold = gold;
    game::EventManager::Raise(game::GoldChangedEvent{.newGold = gold});
}

int32_t CharacterData::Stamina() {
    const int32_t now = Time::Now();
    const int interval = game::GlobalBalanceData::Instance().regenInterval;
    // With an interval of 300, 450 units of time add 1.5 points. An interval of 0 would divide by
    // zero, so nothing regenerates then.
    if (interval > 0)
        FractionalStamina += 1.0f / static_cast<float>(interval) * static_cast<float>(int64_t{now} - LastStaminaTick);
    // std::clamp needs an upper bound that isn't below the lower one, hence the guard against a
    // negative maximum.
    FractionalStamina = std::clamp(FractionalStamina, 0.0f, static_cast<float>(std::max(MaxStamina, 0)));
    LastStaminaTick = now;
    return static_cast<int32_t>(std::floor(FractionalStamina));
}

float CharacterData::NormalizedStamina() {
    const int32_t stamina = Stamina();
    // Counts whole points only: 7.9 of 10 gives 0.7.
    return MaxStamina > 0 ? static_cast<float>(stamina) / static_cast<float>(MaxStamina) : 0;
}

}  // namespace QZ::Lumox
