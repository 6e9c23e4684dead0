#include "core/bytes/Crypto.h"
#include "core/bytes/Encoding.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/base/Text.h"
#include "practice/Handler.h"

namespace practice {

namespace {

namespace Dot = QZ::Dot;

/// A copy of the player's friend data for editing. Replies contain all of it, since clients take them as full updates.
class Friends {
public:
    Friends(const Table& request, const Table& player)
        : uid(ToText(Dot::Long("uid", request, 0))),
          data(Dot::Object("", Copy(player["friendsInfo"]))),
          ally(Dot::Object("alliance.detailMembers." + uid, player)) {}

    /// The entry of the player in the request, from any list; null if there is none.
    Value FindRow() const {
        for (const char* list : kLists) {
            if (const Value& row = Dot::Find(list + ("." + uid), data)) return row;
        }
        return {};
    }

    void Drop(const char* list) { Dot::Object(list, data).Set(uid, Value()); }

    void Put(const char* list, int type) {
        const Value known = FindRow();
        const Table stranger{{"uid", uid},
                             {"name", Dot::String("name", ally, "Player " + uid)},
                             {"level", Dot::Integer("level", ally, 1)}};
        Table row = known ? Dot::Object("", Copy(known)) : stranger;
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

    Table Search(const std::string& text) const {
        Table found;
        for (const char* list : kLists) {
            for (const auto& [key, row] : Dot::Object(list, data)) {
                const bool isMatch =
                    text == "#" + key || ToLower(Dot::String("name", row, "")).starts_with(ToLower(text));
                if (row && isMatch && !found.Contains(key)) found.Set(key, row);
            }
        }
        return found;
    }

    Table Reply() {
        Table info = Dot::Object("info", data);
        info.Set("friendCount", CountRows("my"));
        info.Set("backlistNum", CountRows("blacklist"));
        info.Set("applyCount", CountRows("apply"));
        return {{"friendsInfo", data}};
    }

private:
    static constexpr const char* kLists[] = {"my", "recently", "blacklist", "recommend", "apply"};

    static Value Copy(const Value& tree) { return QZ::JSON::Parse(QZ::JSON::Stringify(tree).value_or("")); }

    int CountRows(const char* list) const {
        int count = 0;
        for (const auto& [key, row] : Dot::Object(list, data)) count += bool(row);
        return count;
    }

    std::string uid;
    Table data;
    /// The player's entry among the alliance's members; null if there is none.
    Table ally;
};

constexpr int kMy = 1, kBlacklist = 2, kRecently = 3;

template <void (*change)(Friends&)>
Table Edit(const Table& request, const Table& player) {
    Friends friends(request, player);
    change(friends);
    return friends.Reply();
}

const Handler getInfo("/friend/getInfo", [](const Table& request, const Table& player) -> Table {
    Friends friends(request, player);
    if (Dot::Long("uid", request, 0) != 0) friends.Put("recently", kRecently);
    Table reply = friends.Reply();
    Dot::Object("friendsInfo", reply).Set("history", List());
    return reply;
});

const Handler search("/friend/search", [](const Table& request, const Table& player) -> Table {
    const Table found = Friends(request, player).Search(request["text"].ToText());
    if (found.Size() == 0) return {};
    return {{"friendsInfo", Table{{"search", found}}}};
});

const Handler receiveVigor("/friend/receiveVigor", [](const Table& request, const Table& player) -> Table {
    Friends friends(request, player);
    friends.Mark("isCanReceiveVigor", false);
    friends.Count("haveVigorReceiveNum");
    Table reply = friends.Reply();
    reply.Set("res", Table{{"vigor", Table{{"v", Dot::Integer("res.vigor.v", player, 0) + 5}}}});
    return reply;
});

void Befriend(Friends& friends) {
    friends.Put("my", kMy);
    friends.Mark("isFriend", true);
    friends.Drop("apply");
    friends.Drop("recommend");
    friends.Drop("blacklist");
}

void Unfriend(Friends& friends) {
    friends.Mark("isFriend", false);
    friends.Drop("my");
    friends.Drop("recently");
}

void Block(Friends& friends) {
    friends.Put("blacklist", kBlacklist);
    Unfriend(friends);
}

void SendVigor(Friends& friends) {
    friends.Mark("isHaveSendVigor", true);
    friends.Count("haveVigorSendNum");
}

// Nobody can answer an application, so it is accepted immediately.
const Handler add("/friend/add", Edit<Befriend>);
const Handler addFromBlacklist("/friend/addFromBlacklist", Edit<Befriend>);
const Handler agree("/friend/agree", Edit<Befriend>);
const Handler deleteFriend("/friend/delete", Edit<Unfriend>);
const Handler removeContact("/friend/remove", Edit<Unfriend>);
const Handler blacklist("/friend/blacklist", Edit<Block>);
const Handler sendVigor("/friend/sendVigor", Edit<SendVigor>);
const Handler getApplyList("/friend/getApplyList", Edit<+[](Friends&) {}>);
const Handler reject("/friend/reject", Edit<+[](Friends& friends) { friends.Drop("apply"); }>);
const Handler removeBlacklist("/friend/removeBlacklist", Edit<+[](Friends& friends) { friends.Drop("blacklist"); }>);
const Handler launchChat("/friend/launchChat", Edit<+[](Friends& friends) { friends.Put("recently", kRecently); }>);
/// Most other players only exist as practice data. Characters from Accounts.cpp have a real client.
bool HasClient(int64_t uid) {
    constexpr int64_t kPracticePlayer = 1, kFirstNewPlayer = 5001;
    return uid == kPracticePlayer || uid >= kFirstNewPlayer;
}

/// All clients receive the message. The sender of a private message becomes a recent contact of the receiver.
const Handler sendChat("/chat/send", [](const Table& request, const Table& player) -> Table {
    const List arguments = Dot::Array("arguments", request);
    const Table sender = Dot::Object("", arguments[2]);
    const Table message{{"id", QZ::Encoding::ToHexString(QZ::Crypto::RandomBytes(16))},
                        {"channel", arguments[0]},
                        {"text", arguments[1]},
                        {"attributes", sender},
                        {"ts", player["now"]}};
    const List events{Table{{"message", "messages"}, {"payload", List{message}}}};
    if (!HasClient(Dot::Long("private_uid", sender, 0))) return {{"@async", events}};

    Friends friends(sender, player);
    friends.Put("recently", kRecently);
    friends.Mark("name", sender["name"]);
    friends.Mark("portrait", sender["head_icon"]);
    friends.Mark("level", sender["level"]);
    friends.Mark("battleRating", sender["battle_rating"]);
    Table reply = friends.Reply();
    reply.Set("@async", events);
    reply.Set("@result", Table());
    return reply;
});

const Handler like("/friend/like", Edit<+[](Friends& friends) { friends.Mark("likeState", "Like"); }>);
const Handler unlike("/friend/unlike", Edit<+[](Friends& friends) { friends.Mark("likeState", "Unlike"); }>);

}  // namespace

}  // namespace practice
