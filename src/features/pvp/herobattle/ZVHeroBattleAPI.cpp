/*
 * Takes in the server's two hero battle nodes, the running match and the player's run, and hands
 * each to ZVHeroBattleModel. Fields whose key is missing keep their value, so partial updates add
 * up in the node and the model is given the whole node each time. The hero ids stay strings here.
 */
#include "features/pvp/herobattle/ZVHeroBattleAPI.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "features/pvp/herobattle/ZVHeroBattleModel.h"

namespace game {

using namespace QZ;

/// Doesn't change the ids if the key is missing.
static void ReadIds(std::string_view key, const Value& obj, std::vector<std::string>& ids) {
    const auto* list = Dot::Find(key, obj).As<List>();
    if (!list) return;
    // An empty list still clears the ids, and entries that aren't strings are skipped, so the
    // result can be shorter than the server's list.
    ids.clear();
    for (const Value& entry : *list) {
        if (const auto* id = entry.As<std::string>()) ids.push_back(*id);
    }
}

void ZVHeroBattleAPI::HeroBattleData::OnUpdate(const Value& obj) {
    Status = Dot::String("status", obj, Status);
    OpenUid = Dot::Long("opUid", obj, OpenUid);
    NextTS = Dot::Integer("nextTs", obj, NextTS);
    if (const auto* sides = Dot::Find("sides", obj).As<List>()) {
        // The sides are replaced as a whole, so a name or id list missing from an entry ends up
        // empty instead of keeping its old value.
        Sides.clear();
        for (const Value& entry : *sides) {
            ClientSideData& side = Sides.emplace_back();
            side.Uid = Dot::Long("uid", entry, 0);
            side.Name = Dot::String("name", entry, "");
            side.Level = Dot::Integer("level", entry, 0);
            ReadIds("bandTplIds", entry, side.BandTplIds);
            ReadIds("selectedTplIds", entry, side.SelectHeroIds);
        }
    } else {
        Debug::Log("sides == null");
    }
    ZVHeroBattleModel::GetInstance().SetChoiceData(*this);
}

void ZVHeroBattleAPI::HeroBattleMatchBase::OnUpdate(const Value& obj) {
    VictoryCount = Dot::Integer("win", obj, VictoryCount);
    DefeatCount = Dot::Integer("lost", obj, DefeatCount);
    IsGetReward = Dot::Bool("isGetReward", obj, IsGetReward);
    ReadIds("freeHeroes", obj, FreeHeros);
    ReadIds("baseHeroes", obj, BaseHeroes);
    ZVHeroBattleModel::GetInstance().SetMatchBase(*this);
}

}  // namespace game
