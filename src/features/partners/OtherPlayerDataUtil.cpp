/*
 * Fetches another player's team and reshapes it like the player's own data. InitCheckOnly decides
 * whether the cached copy will do; otherwise RequestOtherPlayerData asks the server and caches the
 * reply before the callback runs. OtherPlayerData then converts the raw data of one team into
 * positions, items, heroes and skills, with paths that start at kRoot.
 */
#include "features/partners/OtherPlayerDataUtil.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "features/partners/SmallPartnerPacketRule.h"
#include "gamedata/PlayerData.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "service/EndPoint.h"
#include "service/Hub.h"
#include "service/Response.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

namespace game {

using namespace QZ;

using namespace SmallPartnerPacketRule;

namespace OtherPlayerDataUtil {

std::string GetPath(int64_t uid) {
    return Format("{0}.{1}", OTHER_PLAYER_DATA, uid);
}

// The cached copy is used only if it contains this type of team and its "ts" is still in the
// future. A player cached with just "team1" is therefore requested again for "arena". A missing
// "ts" reads as 0 and counts as expired.
void InitCheckOnly(int64_t uid, const std::string& type, const std::string& dataType, const Table& data,
                   const Action<>& callback) {
    const Value& cached = Dot::Find(GetPath(uid), GetPlayerData());
    const bool hasTeam = !Dot::Find("userTeam." + type, cached).IsNone();
    // Here the callback runs before this function returns, whereas after a request it runs later.
    // Callers must be ready for both.
    if (hasTeam && Time::Now() < Dot::Long("buddyinventory.ts", cached, 0)) return callback();
    RequestOtherPlayerData(uid, type, dataType, data, callback);
}

void RequestOtherPlayerData(int64_t uid, const std::string& type, const std::string& dataType, const Table& data,
                            const Action<>& callback) {
    Lumox::EndPoint& endPoint = Lumox::Hub::Instance().ApiEndPoint();
    const auto request = endPoint.Post(REQUEST_OTHER_PLAYER_DATA);
    request->AddData({{REQUEST_OTHER_PLAYER_DATA_PARAM0, uid},
                      {REQUEST_OTHER_PLAYER_DATA_PARAM1, type},
                      {REQUEST_OTHER_PLAYER_DATA_PARAM2, dataType},
                      {REQUEST_OTHER_PLAYER_DATA_PARAM3, data},
                      {"needEquip", true}});
    request->numRetries = 1;
    endPoint.Service(request, [callback](Lumox::Response& response) {
        // On failure the callback isn't called, so a caller mustn't rely on it to end a waiting
        // state.
        if (!eResponseCodeUIExtensions::CheckAndShowModal(response))
            return Debug::LogError("RequestOtherPlayerData failed: {0}", response.error.ToText());
        // GetPath looks for a player by uid below this path, so the reply has to be keyed by uid.
        // It is cached first so that the callback can read it.
        DataLookupsCache::Instance().CacheDataIgnoreNull(OTHER_PLAYER_DATA, response.hashtable());
        callback();
    });
}

// Hero 12 becomes the path "heroStats.12" below kRoot, and the path of each worn item gets the
// same prefix. An id of 0 means an empty position: its path ends in "null" and its equipment is
// left out.
static Table ConvertPosition(int32_t heroId, const Value& position) {
    const std::string hero = Format("{0}.heroStats.{1}", kRoot, heroId != 0 ? ToText(heroId) : "null");
    Table converted{{"buddy", Table{{"buddyid", hero}}}};
    const auto* worn = Dot::Find("equippedItems", position).As<Table>();
    if (heroId == 0 || !worn) return converted;
    Table items;
    for (const auto& [slot, path] : *worn) items.Set(slot, Format("{0}.{1}", kRoot, path.ToText()));
    converted.Set("equippedItems", items);
    return converted;
}

Table OtherPlayerData(const Value& data, const std::string& teamType) {
    const Value& team = Dot::Find("userTeam." + teamType, data);
    Table positions;
    // The number of positions so far gives the next key: "pos0", then "pos1". Empty members are
    // added too, otherwise the later ones would move up and get the equipment of another position.
    for (const Value& member : Dot::Array("team_info", team)) {
        const std::string key = Format("pos{0}", positions.Size());
        positions.Set(key,
                      ConvertPosition(Dot::Integer("hero_id", member, 0), Dot::Find("buddyinventory." + key, data)));
    }

    Table heroes, skills;
    for (const Value& hero : Dot::Array("formation_info", team)) {
        if (hero.IsNone()) continue;
        heroes.Set(ToText(Dot::Integer("id", hero, 0)), DataLookupsCache::CloneData(hero));
        // Partners are kept in heroStats, but only skills of entries of type "hero" go into the
        // team's skill_info.
        if (Dot::String("type", hero, "") != "hero") continue;
        for (const Value& skill : Dot::Array("skillList", hero)) {
            const int32_t id = Dot::Integer("id", skill, 0);
            // Keys count from "1" without gaps, even if several entries contribute skills.
            skills.Set(ToText(skills.Size() + 1), Table{{"skill_id", id}, {"id", id}});
        }
    }
    return {{"buddyinventory", positions},
            {"inventory", DataLookupsCache::CloneData(Dot::Object("inventory", data))},
            {"heroStats", heroes},
            {"userTeam", Table{{teamType, Table{{"skill_info", skills}}}, {"current_team", teamType}}}};
}

}  // namespace OtherPlayerDataUtil

}  // namespace game
