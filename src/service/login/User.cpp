/*
 * Fills a user from a table and keeps its name in the settings. Load passes the stored table
 * through Update, which ignores the "uid" that Save wrote, as Id is fixed at construction.
 */
#include "service/login/User.h"

#include "core/bytes/SecurePrefs.h"
#include "core/json/Dot.h"

namespace QZ::Lumox {

void User::Update(const Value& data) {
    // The current value serves as the default throughout, so a table with only "level" changes
    // Level and nothing else.
    Name = Dot::String("name", data, Name);
    Email = Dot::String("email", data, Email);
    GameCenterId = Dot::String("gcid", data, GameCenterId);
    FacebookId = Dot::String("fbid", data, FacebookId);
    CohortDate = Dot::Integer("cohort", data, CohortDate);
    Revenue = Dot::Integer("revenue", data, Revenue);
    WorldId = Dot::Integer("wid", data, WorldId);
    RealmId = Dot::Integer("rid", data, RealmId);
    Level = Dot::Integer("level", data, Level);
    Icon = Dot::String("icon", data, Icon);
    CharacterId = Dot::Integer("charid", data, CharacterId);
    Vip = Dot::Integer("vip", data, Vip);
    CreateTime = Dot::Integer("time_join", data, CreateTime);
}

void User::Save(std::string_view key) const {
    SecurePrefs::SetJSON(key, Table{{"uid", Id.Value()}, {"name", Name}});
}

void User::Load(std::string_view key) {
    Update(SecurePrefs::GetJSON(key));
}

}  // namespace QZ::Lumox
