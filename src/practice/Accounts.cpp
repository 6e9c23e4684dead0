/*
 * Answers the practice server's requests for registering, logging in and entering a world, with
 * accounts and characters held in memory. Registering takes three steps by one client: a code is
 * sent, verified, and the verification used up by creating the user. A login by phone first issues
 * an access token, which the next step exchanges for a session; later requests find their account
 * by it or fall back on the guest. Entering a world gives the practice player an empty amendment
 * and a newcomer the differences that DescribeNewcomer puts together.
 */
#include "practice/Accounts.h"

#include "core/bytes/Crypto.h"
#include "core/bytes/Encoding.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/json/JsonParts.h"
#include "engine/base/text/Format.h"

#include <algorithm>
#include <array>
#include <memory>

namespace practice {

using namespace QZ;

namespace {

// LogIn, EnterWorld and GetPresent bind or fill these fields by position, so a change of their
// order must be made there too.
struct Character {
    int64_t uid = 0;
    // At the beginning. The server's data of the character has the present values.
    std::string name;
    int32_t level = 1;
    /// The chosen hero's id; empty for Mira.
    std::string hero;
};

struct Account {
    int64_t id = 0;
    // Empty for the guest, who logs in without one.
    std::string password;
    // Empty until the first login by phone. Each further one replaces it, so just the latest token
    // is accepted.
    std::string accessToken;
    /// The account's characters by world id.
    std::map<int32_t, Character> characters;
};

/// The uid of the practice player, who has exactly the data of the answer files.
constexpr int64_t kPracticePlayer = 1;
constexpr const char* kGuest = "guest";
/// The practice player's code is 480213.
constexpr int64_t kFirstInvitationCode = 480212;

// An account that always exists. The mine's money screens refuse guests, since these have no phone number.
constexpr const char* kReadyPhone = "+66800000000";
constexpr const char* kReadyPassword = "practice";

constexpr const char* kNotice = R"(Welcome to the practice server!

The guest has a hero in world 1. Trade passwords, bank cards, exports and bets need a phone account. One is ready, with the same hero: log out under "Settings", and log in by phone with

+66 800000000
Password: practice

The code for a trade password is always 123456. Other codes appear in the server's terminal.)";

/// What new characters have instead of the practice player's past. Null removes all that is there. Friends, letters,
/// miners and items stay, so that new players can try most screens.
constexpr const char* kBeginning = R"({
    "res": {"xp": {"v": 0}, "alliance-donate": {"v": 0}},
    "myinvitedata": null,
    "dorinorders": [],
    "practiceAccount": {"bets": null},
    "player": {
        "totalMineData": {"totalHistoryDiamond": 0, "totalHistoryGold": 0},
        "totalExchangeDorin": 0, "buffPool": {"duration": 0}
    },
    "practiceMine": {"hasPast": false},
    "buildings": {"port": {"actionCount": 0}, "market": {"currentTrade": 0}},
    "mailbox": {"mails": {"14": null}},
    "alliance": {
        "account": null, "detail": null, "detailMembers": null, "detailApplies": null, "battleAwardInfo": null,
        "campaignInfo": {"haveBattleNum": 0, "list": {"Alliance_1": {"state": 1}, "Alliance_2": {"state": 0}}}
    },
    "alliancesBattle": {"info": null},
    "escortAndRob": {"helpApply": {"list": null}},
    "practiceLegionWar": null,
    "arena": {"info": {"rank": 99, "usedTimes": 0}},
    "practicePvp": {"arenaLog": null, "ladder": null, "run": null},
    "world_boss": {"rankdata": {"r": 0, "d": 0}},
    "vip_reward": null,
    "lottery": {"gold": {"times": 0}},
    "tl_acs": {"4002": {"current": 1, "total": 1}},
    "tasks": {
        "1004": {"state": "running"},
        "3001": {"state": "running", "event_count": {"current_num": 0}},
        "3003": {"state": "running", "event_count": {"current_num": 0}},
        "7001": {"event_count": {"current_num": 0}}
    },
    "user_prize_data": {
        "liveness": {"curr": 0, "activity": null},
        "liveness_reward": null,
        "level_reward": {"300101": null},
        "sign_in": {"count": 0},
        "daily_login": {"login_day_count": 1},
        "sevenday_reward": null,
        "taskliveness": {"curr": 0, "weekFinishNum": 0},
        "taskliveness_reward": null,
        "taskacm": {"curr": 0}
    },
    "infiniteChallenge": {"info": {"currentlayer": 1, "highestlayer": 1}},
    "userCampaignStatus": {
        "normalChapters": {"curPoint": "101", "1": {"campaigns": {"102": {"complete": 0, "star": 0}}}},
        "challengeChapters": {"maxLevel": 0},
        "chapters": {
            "normal_chapters": {"chapter_list": {
                "1": {"campaigns": {
                    "Campaign_1_1": {"complete": 0, "stars": 0},
                    "Campaign_1_2": {"fightable": 0, "complete": 0, "stars": 0}
                }},
                "2": {"fightable": 0, "campaigns": {
                    "Campaign_2_1": {"fightable": 0, "complete": 0, "stars": 0},
                    "Campaign_2_2": {"fightable": 0}
                }}
            }},
            "hero_chapters": {"chapter_list": {"101": {"fightable": 0}}}
        }
    }
})";

/// Teams have a fourth place only from level 20 on, and there are more teams from level 25 on.
constexpr const char* kFirstTeam = R"({
    "formation_info": [{"hero_id": 102}, {"hero_id": 101}, {}, {"hero_id": 103}, {}, {}],
    "team_info": [{"hero_id": 101}, {"hero_id": 102}, {"hero_id": 103}]
})";
// The formation keeps its six places even if nobody stands in them, whereas team_info lists
// members only.
constexpr const char* kEmptyTeam = R"({"formation_info": [{}, {}, {}, {}, {}, {}], "team_info": []})";

/// A hero or partner at the first level.
constexpr const char* kUntrained = R"({
    "starhole": 0,
    "stat": {"level": 1, "xp": 0, "awake": {"level": 0}, "skill_info": {"11001": {"level": 1, "xp": 0}}}
})";

/// The differences between the data of a new character and that of the practice player.
struct Variation {
    std::string family;
    // The factor for amounts, about 1.1 to 1.6 for newcomers.
    double abundance = 1;
};

// Depends on the uid alone, so a character gets the same variation at each login. For uid 5001,
// 5001 % 6 is 3, which gives "Dunmore" and a factor of about 1.4.
Variation ChooseVariation(int64_t uid) {
    constexpr std::array kFamilies{"Ashdown", "Brook", "Calder", "Dunmore", "Fenn", "Garrick"};
    const auto choice = static_cast<size_t>(uid) % kFamilies.size();
    return {kFamilies[choice], 1.1 + 0.1 * double(choice)};
}

// Goes down through nested tables and returns a changed copy. Anything that is not a table comes
// back as it is, so names and amounts inside lists are not varied.
Value Vary(const Value& tree, const Variation& variation) {
    const auto* table = tree.As<Table>();
    if (!table) return tree;
    // The "name" of an item belongs to a thing, not a person, and gets no family name.
    const bool isItem = table->Contains("economy_id");
    Table varied;
    for (const auto& [name, value] : *table) {
        // Letters of any other mtype keep their sender's name.
        const bool isPlayerMail = name == "senderName" && (*table)["mtype"].ToText() == "user";
        const bool isPerson = isPlayerMail || (name == "name" && !isItem && !value.ToText().empty());
        // Amounts up to 1 stay as they are. Larger ones are cut to whole numbers: 7 at a factor of
        // 1.4 becomes 9.
        const bool isAmount = (name == "num" || name == "v") && value.ToNumber() > 1;
        if (isPerson) varied.Set(name, value.ToText() + " " + variation.family);
        else if (isAmount) varied.Set(name, int64_t(value.ToNumber() * variation.abundance));
        else varied.Set(name, Vary(value, variation));
    }
    return varied;
}

/// Each new character has different friends, letters, miners and amounts, so that a screen that still shows the
/// previous player's data is noticed.
Table GetBelongings(int64_t uid) {
    const Variation variation = ChooseVariation(uid);
    // The practice player's own login answer is the pattern for what newcomers have.
    const Value login = JsonParts::Read(Server::GetFolder("answers") / "auth/accountData.json");
    Table belongings;
    for (const char* part : {"friendsInfo", "mailbox", "miners", "inventory"})
        belongings.Set(part, Vary(Dot::Find(part, login), variation));
    // Holds just the varied currencies. The merge in DescribeNewcomer joins them with the other
    // entries of "res" in kBeginning.
    Table balances;
    for (const char* currency : {"gold", "cash", "diamond"})
        balances.Set(currency, Vary(Dot::Find(std::string("res.") + currency, login), variation));
    belongings.Set("res", balances);
    return belongings;
}

// Adds the success message to the fields that the answer already has.
Table Ok(Table result = {}) {
    result.Set("@msg", "OK");
    return result;
}

// The message goes out under both "@msg" and "@error", and the flags mark the refusal as neither
// fatal nor worth a retry.
Table Refuse(const std::string& message) {
    return {{"@msg", message}, {"@error", message}, {"fatal", false}, {"retry", false}};
}

// World 1 is the default, since the guest and the ready account have their character there.
List GetWorlds() {
    const auto world = [](int id, const char* name, const char* state) {
        return Table{{"WID", id}, {"WName", name}, {"State", state}, {"Default", id == 1}};
    };
    return {world(1, "Practice", "Smooth"), world(2, "Ember Coast", "Hot"),  world(3, "Old Quarry", "Down"),
            world(4, "Silver Fen", "Busy"), world(11, "Jade Valley", "New"), world(12, "Frost Reach", "New")};
}

// The state behind all account requests. A request's client is looked up in two maps:
// verifiedPhones, between the check of a code and its use, and sessions, after the login.
class Accounts {
public:
    Accounts(Server& server, SendSms sendSms) : server(server), sendSms(std::move(sendSms)) {
        // Both accounts get a character with the same uid, so they share one hero and one set of
        // player data on the server.
        const std::map<int32_t, Character> characters{{1, {kPracticePlayer, "Mira", 30}}};
        accounts[kGuest] = {.id = 1, .characters = characters};
        accounts[kReadyPhone] = {.id = 2, .password = kReadyPassword, .characters = characters};
    }

    Table SendRegistrationCode(const ApiRequest& request) {
        // Registering needs a phone without an account; SendResetCode has the opposite condition.
        return accounts.contains(PhoneOf(request)) ? Refuse("ID_Account_PhoneTaken") : SendCode(PhoneOf(request));
    }

    Table SendResetCode(const ApiRequest& request) {
        return accounts.contains(PhoneOf(request)) ? SendCode(PhoneOf(request)) : Refuse("ID_Account_PhoneUnknown");
    }

    // Serves both registering and resetting a password. The phone is noted for this client, and
    // CreateUser or ModifyPassword uses the note up.
    Table Verify(const ApiRequest& request) {
        const auto sent = codes.find(PhoneOf(request));
        // A phone that was sent no code gets the same refusal as a wrong code.
        if (sent == codes.end() || sent->second != request.data["rcode"].ToText()) return Refuse("ID_VFCode_ErrorCode");
        verifiedPhones[request.client] = sent->first;
        return Ok();
    }

    Table CreateUser(const ApiRequest& request) {
        // For a client without a verified phone, the lookup adds an empty entry, which the next
        // line refuses.
        const std::string phone = verifiedPhones[request.client];
        if (phone.empty()) return Refuse("ID_Message_ConfirmVRCode");
        // Checked again, because the phone may have been registered since the code was sent.
        if (accounts.contains(phone)) return Refuse("ID_Account_PhoneTaken");
        // The account starts without characters; EnterWorld creates them world by world.
        accounts[phone] = {.id = ++lastId, .password = request.data["securepwd"].ToText()};
        verifiedPhones.erase(request.client);
        return Ok();
    }

    Table ModifyPassword(const ApiRequest& request) {
        const auto account = accounts.find(PhoneOf(request));
        if (account == accounts.end()) return Refuse("ID_Account_PhoneUnknown");
        // Reads and clears the note in one step, so a verification serves one attempt. It is used
        // up even if it was for another phone, and then the old password is needed.
        const bool isVerified = std::exchange(verifiedPhones[request.client], "") == account->first;
        if (!isVerified && account->second.password != request.data["originpwd"].ToText())
            return Refuse("ID_Account_ErrorPw");
        account->second.password = request.data["securepwd"].ToText();
        return Ok();
    }

    Table LogInByPhone(const ApiRequest& request) {
        const auto account = accounts.find(PhoneOf(request));
        if (account == accounts.end()) return Refuse("ID_Account_PhoneUnknown");
        if (account->second.password != request.data["securepwd"].ToText()) return Refuse("ID_Account_ErrorPw");
        account->second.accessToken = Encoding::ToHexString(Crypto::RandomBytes(16));
        // The id is the account's key, the phone with its plus. LogIn looks up "openId" in the
        // same form.
        return Ok({{"id", account->first}, {"oauth", Table{{"openkey", account->second.accessToken}}}});
    }

    Table LogIn(const ApiRequest& request) {
        // Every other authenticator means the guest.
        const bool isByPhone = request.data["authenticator"].ToText() == "tavorin";
        const auto readPhone = [&](const char* field) {
            return Dot::String(std::string("credentials.tavorin.") + field, request.data, "");
        };
        const auto account = accounts.find(isByPhone ? readPhone("openId") : kGuest);
        // Empty for the guest, which matches the guest's account, as that never receives a token.
        const std::string accessToken = isByPhone ? readPhone("accessToken") : "";
        // An account has no token before its first login by phone.
        const bool isKnown = account != accounts.end() && account->second.accessToken == accessToken;
        // The second condition stops a phone login with an empty token, which would otherwise
        // match an account that has not been given one yet.
        if (!isKnown || (isByPhone && accessToken.empty())) return Refuse("ID_Account_ErrorPw");
        const std::string session = Encoding::ToHexString(Crypto::RandomBytes(16));
        // Earlier sessions stay in the map, so several clients can use one account at the same
        // time.
        sessions[session] = account->first;
        List users;
        for (const auto& [world, character] : account->second.characters) {
            const auto [uid, name, level, hero] = GetPresent(character);
            users.Add(Table{{"uid", uid}, {"name", name}, {"wid", world}, {"level", level}});
        }
        return {{"@amend", Table{{"stoken", session},
                                 {"account", Table{{"naid", account->second.id}, {"users", users}}},
                                 {"worldlist", GetWorlds()},
                                 {"notice", Table{{"content", kNotice}}}}}};
    }

    Table CheckName(const ApiRequest& request) {
        return IsTaken(request.data["name"].ToText()) ? Refuse("ID_LUMOX_ERROR_NAME_TAKEN") : Table();
    }

    // Only judges the name. The stored character keeps its first one, and GetPresent looks for the
    // present one in the server's data.
    Table Rename(const ApiRequest& request) {
        const bool isTaken = IsTaken(request.data["name"].ToText());
        return isTaken ? Refuse("ID_LUMOX_ERROR_NAME_TAKEN") : Table{{"@amend", Table()}};
    }

    Table EnterWorld(const ApiRequest& request) {
        auto& characters = AccountOf(request).characters;
        // A request without a world means the default world.
        const int32_t world = Dot::Integer("worldId", request.data, 1);
        if (!characters.contains(world)) {
            const std::string name = Dot::String("userName", request.data, "");
            // After this refusal, the client opens the screen for creating a character.
            if (name.empty() || IsTaken(name)) return Refuse("ID_LUMOX_ERROR_NAME_TAKEN");
            // The level is left at its default of 1. The uid is new even if the account had a
            // character in this world before.
            characters[world] = {.uid = ++lastId, .name = name, .hero = Dot::String("type", request.data, "")};
        }
        const auto& [uid, name, level, hero] = characters[world];
        // Built from the stored beginning, not from GetPresent, so entering again gives a newcomer
        // the same differences.
        Table login = uid == kPracticePlayer ? Table{{"@amend", Table()}} : DescribeNewcomer(uid, name, level, hero);
        // Relies on the returned table sharing its contents with login, as it is not put back.
        Dot::Object("@amend", login).Set("@resume", true);
        return login;
    }

    Table ResetWorld(const ApiRequest& request) {
        // Without a worldId this is 0, which is none of the worlds in GetWorlds. After a removal,
        // EnterWorld asks for a new character.
        AccountOf(request).characters.erase(Dot::Integer("worldId", request.data, 0));
        return {};
    }

private:
    /// The plus ensures that no phone number is equal to the guest's key.
    static std::string PhoneOf(const ApiRequest& request) { return "+" + request.data["phone"].ToText(); }

    Account& AccountOf(const ApiRequest& request) {
        // Requests without a known session act for the guest. The key is there in either case: the
        // constructor adds the guest, sessions get their keys from existing accounts, and accounts
        // are not erased.
        const auto session = sessions.find(request.client);
        return accounts[session == sessions.end() ? kGuest : session->second];
    }

    /// The character with its present name and level.
    Character GetPresent(const Character& character) const {
        // Where the server's data has no name or level, the stored one is used.
        const Table player = server.GetPlayer(ToText(character.uid));
        return {character.uid, Dot::String("user.name", player, character.name),
                Dot::Integer("level", player, character.level), character.hero};
    }

    Table SendCode(const std::string& phone) {
        std::string code;
        // Each byte gives one digit: 27 becomes '7'. The type must be unsigned, since a negative
        // remainder would lead to a character below '0'.
        for (const unsigned char byte : Crypto::RandomBytes(6)) code += char('0' + byte % 10);
        // Replaces the phone's previous code, which Verify then no longer accepts.
        codes[phone] = code;
        sendSms(phone, code);
        return Ok();
    }

    // Searches all worlds of all accounts, not just the world in question. A player's own present
    // name counts as taken too.
    bool IsTaken(const std::string& name) const {
        for (const auto& [phone, account] : accounts) {
            for (const auto& [world, character] : account.characters) {
                if (GetPresent(character).name == name) return true;
            }
        }
        return false;
    }

    // Not owned. It has to outlive this object, as GetPresent reads the players' data through it.
    Server& server;
    const SendSms sendSms;
    // By phone number, or kGuest.
    std::map<std::string, Account> accounts;
    std::map<std::string, std::string> codes;
    /// By ApiRequest::client.
    std::map<std::string, std::string> verifiedPhones;
    /// The keys of the accounts by the sessions' tokens.
    std::map<std::string, std::string> sessions;
    // Counts accounts and characters together. The first number given out is 5001, well clear of
    // the fixed ids 1 and 2.
    int64_t lastId = 5000;
};

}  // namespace

// Returns 0 for a hero that is not listed, including the empty id. DescribeHeroes then sets
// neither the character nor the template of the lead.
int GetStatTemplate(const std::string& hero) {
    // The partners in tables/Character.json who look like the heroes in tables/features/account.json.
    static const std::map<std::string, int> kTemplates{
        {"10000100", 10021}, {"10000200", 10011}, {"10000300", 10018}, {"10000400", 10017}, {"10000500", 10019}};
    const auto found = kTemplates.find(hero);
    return found == kTemplates.end() ? 0 : found->second;
}

/// The teams and heroes of a new character. Its own hero is 101.
static Table DescribeHeroes(const std::string& name, const std::string& hero) {
    Table heroes;
    // Parsed anew for each hero, so that the changes to 101 below cannot reach the others.
    for (int id = 101; id <= 107; ++id) heroes.Set(ToText(id), JSON::Parse(kUntrained));
    // Relies on lead sharing its contents with the entry in heroes, as it is not put back.
    Table lead = Dot::Object("101", heroes);
    lead.Set("name", name);
    lead.Set("star", 2);
    if (const int statTemplate = GetStatTemplate(hero)) {
        lead.Set("character_id", hero);
        lead.Set("template_id", statTemplate);
    }
    Table teams;
    // These three start with the same members, whereas team2 is empty.
    for (const char* team : {"team1", "arena", "zv_challenge_camp"}) teams.Set(team, JSON::Parse(kFirstTeam));
    teams.Set("team2", JSON::Parse(kEmptyTeam));
    const Table nobody{{"buddy", Table{{"buddyid", "heroStats.null"}}}};
    // The port needs just the members of the first team, not their formation.
    const Value port = Dot::Find("team_info", JSON::Parse(kFirstTeam));
    return {{"heroStats", heroes},
            {"userTeam", teams},
            {"buddyinventory", Table{{"pos3", nobody}}},
            {"buildings", Table{{"port", Table{{"team", port}, {"battleRating", 3500}}}}}};
}

// Puts the newcomer's data together in layers, from the general to the particular. Where two
// layers set the same field, the later one is meant to win, so the identity comes last.
Table DescribeNewcomer(int64_t uid, const std::string& name, int32_t level, const std::string& hero) {
    // The name and level are set both at the top and under "user"; GetPresent reads "user.name"
    // and "level". The invitation code follows from the uid: 5001 gives 485213.
    Table identity{{"name", name},
                   {"level", level},
                   {"user", Table{{"uid", uid}, {"name", name}, {"level", level}}},
                   {"player", Table{{"uid", uid}}},
                   {"MyInviteId", kFirstInvitationCode + uid}};
    if (!hero.empty()) identity.Set("character_id", hero);
    // The belongings have to come first. Merged after kBeginning, their mailbox could bring back
    // the letter that it removes.
    Value data = GetBelongings(uid);
    for (const Value& part : {JSON::Parse(kBeginning), Value(DescribeHeroes(name, hero)), Value(identity)})
        data = Dot::DeepCopy(part, data);
    return {{"@amend", data}};
}

void ServeAccounts(Server& server, const SendSms& sendSms) {
    // Each answer below keeps a copy of this pointer, so the accounts last as long as the answers
    // and are shared by all of them.
    const auto accounts = std::make_shared<Accounts>(server, sendSms);
    const auto serve = [&](const std::string& path, Table (Accounts::*answer)(const ApiRequest&)) {
        // The inner function captures by value, because it runs after ServeAccounts has returned.
        server.Answer(path, Answerer([accounts, answer](const ApiRequest& request) -> Value {
                          return (*accounts.*answer)(request);
                      }));
    };
    serve("/user/regbysms", &Accounts::SendRegistrationCode);
    serve("/user/verifysms", &Accounts::Verify);
    serve("/user/createuser", &Accounts::CreateUser);
    serve("/user/login", &Accounts::LogInByPhone);
    serve("/user/forgetpassword", &Accounts::SendResetCode);
    serve("/user/forgetpasswordVerify", &Accounts::Verify);
    serve("/user/modifypassword", &Accounts::ModifyPassword);
    serve("/auth/login", &Accounts::LogIn);
    serve("/auth/check-name", &Accounts::CheckName);
    serve("/account/name", &Accounts::Rename);
    serve("/auth/accountData", &Accounts::EnterWorld);
    serve("/auth/resetWorldUser", &Accounts::ResetWorld);
    // The same for every client, so it is given as a fixed table instead of a method.
    server.Answer("/auth/init", Table{{"auth", Table{{"device", true}, {"tavorin", true}}}});
}

}  // namespace practice
