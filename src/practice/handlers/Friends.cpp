/*
 * Answers the practice requests about friends, vigor, chat and the power ranking. Many friend
 * handlers wrap a small change function in Edit or EditBoth: a Friends object copies one player's
 * friend data, the function changes what it says about the other player, and Friends::Reply
 * returns the whole copy. For the other side of a relation, EditOther does the same with the roles
 * swapped and packs the update under that player's uid for "@players".
 */
#include "core/bytes/Crypto.h"
#include "core/bytes/Encoding.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/json/JsonParts.h"
#include "engine/base/text/Text.h"
#include "practice/Handler.h"
#include "practice/Server.h"

#include <cmath>
#include <functional>

namespace practice {

namespace {

namespace Dot = QZ::Dot;

// Finds a player by the exact uid after a #, or by the start of the name in upper or lower case.
// An empty text is the start of every name and matches all rows.
bool IsMatch(const std::string& text, const std::string& uid, const Value& row) {
    return text == "#" + uid || ToLower(Dot::String("name", row, "")).starts_with(ToLower(text));
}

/// The computing power that the player's own client calculates.
int GetComputingPower(const Table& player) {
    // Adds up the bonus, the miners placed on the roads and their unlocked, charged equipment.
    // With a bonus of 1.5, a miner of 10 and gear of 2.2, the sum of 13.7 is rounded to 14.
    double power = Dot::Double("myinvitedata.leftbonus", player, 0);
    for (const Value& road : Dot::Array("player.mineRoad", player)) {
        for (const Value& id : Dot::Array("miners", road)) {
            const Value& miner = Dot::Find("miners." + id.ToText(), player);
            power += Dot::Double("power.diamond", miner, 0);
            for (const auto& [slot, gear] : Dot::Object("equips", miner)) {
                const bool isUsed = Dot::Bool("unLock", gear, false) && Dot::Double("charge", gear, 0) > 0;
                if (isUsed) power += Dot::Double("power.diamond", gear, 0);
            }
        }
    }
    return int(std::lround(power));
}

/// A character that has been played, as other players see it.
Table DescribeCharacter(const Table& player, int64_t now) {
    // Open clients send a request at least once a minute.
    constexpr int64_t kLongestSilence = 90;
    // The player's data holds the time of their last request. Up to 90 after it, offlineTime is 0;
    // from 91 on, it is the time of that request.
    const int64_t lastRequest = Dot::Long("now", player, 0);
    return {{"uid", Dot::Find("user.uid", player)},
            {"name", Dot::Find("user.name", player)},
            {"level", Dot::Integer("level", player, 1)},
            {"portrait", Dot::Find("player.photo", player)},
            {"battleRating", GetComputingPower(player)},
            {"offlineTime", now - lastRequest > kLongestSilence ? lastRequest : 0}};
}

/// The time of the newest request.
int64_t GetNow(const Table& players) {
    // The newest request of all players serves as the clock, so the times that are compared come
    // from one source. Without players, it is 0.
    int64_t now = 0;
    for (const auto& [uid, player] : players) now = std::max(now, Dot::Long("now", player, 0));
    return now;
}

/// A copy of the player's friend data for editing. Replies contain all of it, since clients take them as full updates.
class Friends {
public:
    /// The uid is that of the other player.
    Friends(int64_t uid, const Table& player, const Table& players)
        : uid(ToText(uid)),
          ownUid(Dot::Find("user.uid", player).ToText()),
          data(Dot::Object("", Copy(player["friendsInfo"]))),
          ally(Dot::Object("alliance.detailMembers." + this->uid, player)),
          players(players),
          now(GetNow(players)) {}

    /// The entry of the player in the request, from any list; null if there is none.
    Value FindRow() const {
        for (const char* list : kLists) {
            if (const Value& row = Dot::Find(list + ("." + uid), data)) return row;
        }
        return {};
    }

    // The key stays with a null value, so the reply still names the entry. FindRow, Mark, Search
    // and CountRows pass over such rows.
    void Drop(const char* list) { Dot::Object(list, data).Set(uid, Value()); }

    void Put(const char* list, int type) {
        // The row is copied, because lists that shared one table would also share its type. Call
        // this before dropping the player from other lists: once no entry is left, the row is
        // built anew without its old fields.
        const Value known = FindRow();
        Table row = known ? Dot::Object("", Copy(known)) : DescribeStranger();
        row.Set("type", type);
        Dot::Object(list, data).Set(uid, row);
    }

    /// Sets a field in all entries of the player.
    void Mark(const char* field, const Value& value) {
        for (const char* list : kLists) {
            if (const Table* row = Dot::Find(list + ("." + uid), data).As<Table>()) Table(*row).Set(field, value);
        }
    }

    void Count(const char* counter) {
        Table info = Dot::Object("info", data);
        info.Set(counter, Dot::Integer(counter, info, 0) + 1);
    }

    // The player's own lists come first, so a known player is found with the row that has their
    // type and friend state. Then come all other characters, without the player's own.
    Table Search(const std::string& text) const {
        Table found;
        for (const char* list : kLists) {
            for (const auto& [key, row] : Dot::Object(list, data)) {
                if (row && IsMatch(text, key, row) && !found.Contains(key)) found.Set(key, row);
            }
        }
        for (const auto& [key, character] : players) {
            const Table row = DescribeCharacter(Dot::Object("", character), now);
            if (key != ownUid && IsMatch(text, key, row) && !found.Contains(key)) found.Set(key, row);
        }
        return found;
    }

    /// Adds the other player to those who have blacklisted this one, or removes them.
    void NoteBlocker(bool hasBlocked) {
        // Leaves the uid out while copying and adds it at the end if needed, so blocking twice
        // doesn't list it twice.
        List blockers;
        for (const Value& blocker : Dot::Array("info.blackedUids", data)) {
            if (blocker.ToText() != uid) blockers.Add(blocker);
        }
        if (hasBlocked) blockers.Add(uid);
        Dot::Object("info", data).Set("blackedUids", blockers);
    }

    Table Reply() {
        UpdateCharacters();
        Table info = Dot::Object("info", data);
        info.Set("friendCount", CountRows("my"));
        info.Set("backlistNum", CountRows("blacklist"));
        info.Set("applyCount", CountRows("apply"));
        return {{"friendsInfo", data}};
    }

private:
    // The order matters to FindRow and Search, which take the first entry they find for a player.
    static constexpr const char* kLists[] = {"my", "recently", "blacklist", "recommend", "apply"};

    // A plain copy of a table shares its contents, so a separate one is made through JSON text.
    // Without it, edits would reach the player's stored data.
    static Value Copy(const Value& tree) { return QZ::JSON::Parse(QZ::JSON::Stringify(tree).value_or("")); }

    Table DescribeStranger() const {
        // A played character describes itself and an alliance member gives name and level. For
        // others, the name is made from the uid, as in Player 42, and the level is 1.
        if (const Table* character = players[uid].As<Table>()) return DescribeCharacter(*character, now);
        return {{"uid", uid},
                {"name", Dot::String("name", ally, "Player " + uid)},
                {"level", Dot::Integer("level", ally, 1)}};
    }

    /// Other characters may have a new name or level by now.
    void UpdateCharacters() {
        for (const char* list : kLists) {
            for (const auto& [key, row] : Dot::Object(list, data)) {
                const Table* character = players[key].As<Table>();
                if (row && character) Dot::DeepCopy(DescribeCharacter(*character, now), row);
            }
        }
    }

    int CountRows(const char* list) const {
        int count = 0;
        for (const auto& [key, row] : Dot::Object(list, data)) count += bool(row);
        return count;
    }

    // Members are initialised in the order of their declaration, and the initialiser of ally reads
    // uid, so uid has to stay above it.
    const std::string uid;
    const std::string ownUid;
    const Table data;
    /// The other player's entry among the alliance's members; null if there is none.
    const Table ally;
    const Table players;
    const int64_t now;
};

constexpr int kStranger = 0, kMy = 1, kBlacklist = 2, kRecently = 3;

int64_t GetTarget(const Table& request) {
    return Dot::Long("uid", request, 0);
}

template <void (*change)(Friends&)>
Table Edit(const Table& request, const Table& player, const Table& players) {
    Friends friends(GetTarget(request), player, players);
    change(friends);
    return friends.Reply();
}

/// The part of an answer that changes the other player's friend data. Most of them only exist as practice data.
Table EditOther(const std::string& uid, const Table& player, const Table& players,
                const std::function<void(Friends&)>& change) {
    // Here the requesting player is the one the data talks about, and the other player is its
    // owner. Without stored data there is nothing to update, and the result is empty.
    const Table* other = players[uid].As<Table>();
    if (!other) return {};
    Friends friends(Dot::Long("user.uid", player, 0), *other, players);
    change(friends);
    const Table update{{"component", "FriendManager"}, {"message", "sync"}, {"payload", friends.Reply()}};
    return {{uid, Table{{"@async", List{Value(update)}}}}};
}

template <void (*change)(Friends&), void (*changeOther)(Friends&)>
Table EditBoth(const Table& request, const Table& player, const Table& players) {
    Table reply = Edit<change>(request, player, players);
    reply.Set("@players", EditOther(ToText(GetTarget(request)), player, players, changeOther));
    return reply;
}

const Handler getInfo("/friend/getInfo", [](const Table& request, const Table& player, const Table& players) -> Table {
    Friends friends(GetTarget(request), player, players);
    if (GetTarget(request) != 0) friends.Put("recently", kRecently);
    Table reply = friends.Reply();
    Dot::Object("friendsInfo", reply).Set("history", List());
    return reply;
});

const Handler search("/friend/search", [](const Table& request, const Table& player, const Table& players) -> Table {
    const Table found = Friends(0, player, players).Search(request["text"].ToText());
    if (found.Size() == 0) return {};
    return {{"friendsInfo", Table{{"search", found}}}};
});

void ReceiveVigor(Friends& friends) {
    friends.Mark("isCanReceiveVigor", false);
    friends.Count("haveVigorReceiveNum");
}

Table TakeVigor(const Table& request, const Table& player, const Table& players) {
    // Checks the stored data first, then lets Edit change a fresh copy. ReceiveVigor clears the
    // flag, so a gift is taken once: 12 vigor becomes 17, and the next request is refused until
    // the friend sends more.
    const Value friendRow = Friends(GetTarget(request), player, players).FindRow();
    if (!Dot::Bool("isCanReceiveVigor", friendRow, false)) return Handler::Refuse("This friend has sent no vigor.");
    Table reply = Edit<ReceiveVigor>(request, player, players);
    reply.Set("res", Table{{"vigor", Table{{"v", Dot::Integer("res.vigor.v", player, 0) + 5}}}});
    return reply;
}
const Handler receiveVigor("/friend/receiveVigor", TakeVigor);

// Put has to come first, since it takes the row from the lists that are cleared below, such as
// apply. Mark then also reaches an entry in recently, which stays.
void Befriend(Friends& friends) {
    friends.Put("my", kMy);
    friends.Mark("isFriend", true);
    friends.Drop("apply");
    friends.Drop("recommend");
    friends.Drop("blacklist");
    friends.NoteBlocker(false);
}

void Unfriend(Friends& friends) {
    friends.Mark("isFriend", false);
    friends.Drop("my");
    friends.Drop("recently");
}

// Put needs the row that Unfriend clears from my and recently. Unfriend then marks the new
// blacklist entry as no friend.
void Block(Friends& friends) {
    friends.Put("blacklist", kBlacklist);
    Unfriend(friends);
}

void Unblock(Friends& friends) {
    friends.Drop("blacklist");
}

void SendVigor(Friends& friends) {
    friends.Mark("isHaveSendVigor", true);
    friends.Count("haveVigorSendNum");
}

// The other half of SendVigor: it sets the flag in the receiver's data that TakeVigor asks for.
void OfferVigor(Friends& friends) {
    friends.Mark("isCanReceiveVigor", true);
}

void NoteBlocker(Friends& friends) {
    friends.NoteBlocker(true);
    Unfriend(friends);
}

void ForgetBlocker(Friends& friends) {
    friends.NoteBlocker(false);
}

void AddContact(Friends& friends) {
    friends.Put("recently", kRecently);
}

/// Only players with a client can answer, so practice players accept at once.
Table Apply(const Table& request, const Table& player, const Table& players) {
    const std::string uid = ToText(GetTarget(request));
    const bool hasAppliedToo(Dot::Find("friendsInfo.apply." + uid, player));
    // An application from the other side counts as consent, so both become friends at once.
    if (hasAppliedToo || !players.Contains(uid)) return EditBoth<Befriend, Befriend>(request, player, players);

    // The application goes into the other player's data alone, and the reply has no friendsInfo
    // for the applicant. Applying also takes the applicant off the list of those who have
    // blacklisted that player.
    return {{"@players", EditOther(uid, player, players, [&](Friends& friends) {
                 friends.NoteBlocker(false);
                 friends.Put("apply", kStranger);
                 friends.Mark("verifyInfo", request["verifyInfo"]);
             })}};
}

Table ApplyToBlocked(const Table& request, const Table& player, const Table& players) {
    // Entries of the second reply replace those of the first by name. If Apply befriends at once,
    // its friendsInfo wins, which has the blacklist entry cleared as well. If it just sends an
    // application, the friendsInfo from Unblock stays.
    Table reply = Edit<Unblock>(request, player, players);
    for (const auto& [name, value] : Apply(request, player, players)) reply.Set(name, value);
    return reply;
}
const Handler add("/friend/add", Apply);
const Handler addFromBlacklist("/friend/addFromBlacklist", ApplyToBlocked);
const Handler agree("/friend/agree", EditBoth<Befriend, Befriend>);
const Handler deleteFriend("/friend/delete", EditBoth<Unfriend, Unfriend>);
const Handler removeContact("/friend/remove", Edit<Unfriend>);
const Handler blacklist("/friend/blacklist", EditBoth<Block, NoteBlocker>);
const Handler removeBlacklist("/friend/removeBlacklist", EditBoth<Unblock, ForgetBlocker>);
const Handler sendVigor("/friend/sendVigor", EditBoth<SendVigor, OfferVigor>);
// The plus turns the lambda into the function pointer that Edit takes. It changes nothing, but
// Reply still brings names, levels and counts up to date.
const Handler getApplyList("/friend/getApplyList", Edit<+[](Friends&) {}>);
const Handler reject("/friend/reject", Edit<+[](Friends& friends) { friends.Drop("apply"); }>);
const Handler launchChat("/friend/launchChat", Edit<AddContact>);

const Handler sendChat("/chat/send", [](const Table& request, const Table& player, const Table& players) -> Table {
    const List arguments = Dot::Array("arguments", request);
    const Table message{{"id", QZ::Encoding::ToHexString(QZ::Crypto::RandomBytes(16))},
                        {"channel", arguments[0]},
                        {"text", arguments[1]},
                        {"attributes", arguments[2]},
                        {"ts", player["now"]}};
    const Table event{{"message", "messages"}, {"payload", List{message}}};
    const std::string receiver = Dot::Find("private_uid", arguments[2]).ToText();
    if (receiver.empty()) return {{"@everybody", event}};

    const std::string sender = Dot::Find("user.uid", player).ToText();
    // A sender on the receiver's blacklist gets the message back as usual, but nothing goes to the
    // receiver, and the answer doesn't say so.
    if (Dot::Find(receiver + ".friendsInfo.blacklist." + sender, players)) return {{"@async", List{event}}};

    // The receiver needs the contact to show who has written.
    const Table parts = EditOther(receiver, player, players, AddContact);
    // The message goes behind the friend update in the list, so the contact comes first. Practice
    // players without data have no list to add to.
    if (parts.Contains(receiver)) Dot::Array(receiver + ".@async", parts).Add(event);
    return {{"@async", List{event}}, {"@players", parts}};
});

/// The mine's ranking. The answer file has the other players, the strongest one first.
const Handler rankPower("/leaderboards/rank_personal_power", [](const Table&, const Table& player) -> Table {
    const Value ranking = QZ::JsonParts::Read(Server::GetFolder("answers") / "leaderboards/rank_personal_power.json");
    std::vector<Value> rows = Dot::Array("rank.personal.power", ranking).Items();
    const int power = GetComputingPower(player);
    const Table own{{"u", Dot::Find("user.uid", player)},
                    {"un", Dot::Find("user.name", player)},
                    {"l", Dot::Find("player.level", player)},
                    {"photo", Dot::Find("player.photo", player)},
                    {"f", power}};
    // The player goes before the first weaker row, so equals stay ahead: a power of 60 among 90,
    // 60 and 30 gets place 2, counted from 0. If nobody is weaker, the row goes to the end.
    rows.insert(std::ranges::find_if(rows, [&](const Value& row) { return Dot::Integer("f", row, 0) < power; }), own);
    // Places must be numbered before the extra row is put in front, which would shift them by one.
    // Both of the player's rows share one table, so the front one shows the place too.
    for (int place = 0; place < std::ssize(rows); ++place) Dot::Object("", rows[place]).Set("r", place);
    // Clients take the first row for the player's own place.
    rows.insert(rows.begin(), own);
    return {{"rank", Table{{"personal", Table{{"power", List(rows)}}}}}};
});

const Handler like("/friend/like", Edit<+[](Friends& friends) { friends.Mark("likeState", "Like"); }>);
const Handler unlike("/friend/unlike", Edit<+[](Friends& friends) { friends.Mark("likeState", "Unlike"); }>);

}  // namespace

}  // namespace practice
