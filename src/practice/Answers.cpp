/*
 * Turns requests into replies and keeps the characters' data in step with them. Make finds the
 * character, lets time pass for them, gets an answer from an own answerer, the battles, a handler
 * or a file, and hands it to CarryOut, which splits off the "@" orders and stores the rest. Tables
 * are handles: what GetPlayer returns shares its contents with players, as do parameters passed by
 * value, so edits to them last, and Copy is needed where the sharing must end. A character has
 * stored data only after a successful login, because Enter creates it and connects the client.
 */
#include "practice/Answers.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/json/JsonParts.h"
#include "engine/base/system/DateTime.h"
#include "engine/base/system/Files.h"
#include "practice/Handler.h"
#include "practice/PlayStates.h"

#include <algorithm>

namespace practice {

using namespace QZ;

// Goes through the text from left to right and looks up each "${path}" in the facts. With x = 5,
// "a${x}b" becomes "a5b". A filled-in value isn't searched again, since the search continues
// behind the closing brace. Without a closing brace, the rest stays as it is.
static Value FillText(const std::string& text, const Value& facts) {
    std::string filled;
    size_t copied = 0;
    for (size_t start; (start = text.find("${", copied)) != text.npos;) {
        const size_t end = text.find('}', start);
        if (end == text.npos) break;
        const Value& fact = Dot::Find(text.substr(start + 2, end - start - 2), facts);
        if (start == 0 && end + 1 == text.size()) return fact;
        filled += text.substr(copied, start - copied) + fact.ToText();
        copied = end + 1;
    }
    return filled + text.substr(copied);
}

Value Fill(const Value& tree, const Value& facts) {
    if (auto* text = tree.As<std::string>()) return FillText(*text, facts);
    if (auto* list = tree.As<List>()) {
        List filled;
        for (const Value& item : *list) filled.Add(Fill(item, facts));
        return filled;
    }
    if (auto* table = tree.As<Table>()) {
        Table filled;
        for (const auto& [name, value] : *table) filled.Set(FillText(name, facts).ToText(), Fill(value, facts));
        return filled;
    }
    return tree;
}

static std::optional<std::string> ReadAnswer(const std::filesystem::path& folder, const std::string& name) {
    // Only files in the folder can be read. A path such as "//home/me/mail" would lead out of it, too.
    if (name.starts_with('/') || name.find("..") != name.npos) return {};
    const auto own = ReadFile(folder / name);
    return own ? own : ReadFile((folder / name).replace_filename("any.json"));
}

static Table Complain(const std::string& fault) {
    // The client shows errors that begin with "^" unchanged, and the session continues.
    return {{"@error", "^The practice server's answers/" + fault}, {"fatal", false}, {"retry", false}};
}

static Value AnswerFromFile(const std::filesystem::path& folder, const ApiRequest& request, const Table& facts) {
    const std::string_view path = request.path;
    // In "/auth/login/", the last character that is no slash has the index 10, and the 10
    // characters from index 1 on are "auth/login". Trailing slashes therefore make no difference.
    const std::string name = std::string(path.substr(1, path.find_last_not_of('/'))) + ".json";
    const auto text = ReadAnswer(folder, name);
    Value result = text ? JSON::Parse(*text) : Value();
    if (!result) return Complain(name + (text ? " is no JSON" : " is missing"));
    // The parts are merged before Fill, so their placeholders are filled as well. One faulty part
    // turns the whole answer into an error.
    const auto faulty = JsonParts::Add(result, (folder / name).replace_extension(".d"));
    if (faulty) return Complain(faulty->lexically_relative(folder).string() + " is no JSON");
    return Fill(result, facts);
}

const Answerer* Answers::FindOwn(const std::string& path) const {
    for (const std::string& name : {path, std::string()}) {
        const auto found = byPath.find(name);
        // An empty answerer counts as none, so the search goes on with the default.
        if (found != byPath.end() && found->second) return &found->second;
    }
    return nullptr;
}

Value Answers::MakeAnswer(const ApiRequest& request, const Table& facts, const Table& player) {
    const Answerer* own = FindOwn(request.path);
    if (!own) return MakeUsualAnswer(request, facts, player);
    const Value answer = (*own)(request);
    // An answer with "@amend" only has the differences from the usual one.
    const Value& changes = Dot::Find("@amend", answer);
    // The differences are laid over the usual answer. Orders among them, such as "@resume", reach
    // CarryOut in this way.
    return changes ? Dot::DeepCopy(changes, MakeUsualAnswer(request, facts, player)) : answer;
}

Value Answers::MakeUsualAnswer(const ApiRequest& request, const Table& facts, const Table& player) {
    if (const auto answer = battles.Answer(request, player)) return *answer;
    if (const Handler* handler = Handler::Find(request.path)) return handler->Answer(request.data, player, players);
    Table known{{"player", player}};
    for (const auto& [name, fact] : facts) known.Set(name, fact);
    return AnswerFromFile(folder, request, known);
}

/// Copies the data, since the player's data is edited in place and must not share parts with a test's answers.
static Value Copy(const Value& tree) {
    return JSON::Parse(JSON::Stringify(tree).value_or(""));
}

/// An answer may contain parts of the player's data, so these are replaced instead of edited.
static void Remember(const Table& player, const Value& changes) {
    const auto* parts = changes.As<Table>();
    if (!parts) return;
    for (const auto& [name, value] : *parts) {
        // Only names that the character's data already has are updated; others aren't stored. Old
        // and new value are merged, so fields that the change doesn't mention remain.
        if (Value* known = player.Find(name)) *known = Dot::DeepCopy(Copy(value), Copy(*known));
    }
}

static std::string GetUid(const Table& player) {
    return Dot::Find("user.uid", player).ToText();
}

std::string Answers::FindUid(const std::string& client) const {
    const auto found = uids.find(client);
    return found == uids.end() ? "" : found->second;
}

Table Answers::GetPlayer(const std::string& uid) const {
    const Table* player = players[uid].As<Table>();
    // For an unknown uid, this is a new table that belongs to nobody, so changes to it are lost.
    return player ? *player : Table();
}

/// Returns the limited events of the login data, with the player's progress in those that are still the same.
static Table ContinueEvents(const Value& newEvents, const Value& knownEvents) {
    Table events;
    // Goes through the new events only, so those that are no longer offered disappear. An event
    // with another "e" than the known one starts afresh.
    for (const auto& [id, event] : Dot::Object("", newEvents, Table())) {
        const Value& known = Dot::Find(id, knownEvents);
        events.Set(id, Dot::Long("e", known, 0) == Dot::Long("e", event, 0) ? known : event);
    }
    return events;
}

void Answers::BringProgress(Table& login, const Table& facts) const {
    constexpr std::string_view kNewInEachSession[] = {"now", "configs", "push", "chat", "playstate", "mainlands"};
    const Table known = GetPlayer(GetUid(login));
    if (known.Empty()) return;
    // A new day may have begun since the last session, so the kept data is brought up to date
    // before it is copied. The returned changes aren't needed, because the reply to the login
    // contains the data anyway.
    PassTime(known, facts);
    const Table events = ContinueEvents(login["tl_acs"], known["tl_acs"]);
    for (const auto& [name, value] : known) {
        if (std::ranges::find(kNewInEachSession, name) == std::end(kNewInEachSession)) login.Set(name, value);
    }
    if (!events.Empty()) login.Set("tl_acs", events);
}

void Answers::KeepPlace(Table& login) const {
    const Value challenge = ContinueChallenge(login);
    if (challenge) login.Set("playstate", challenge);
    const std::string uid = GetUid(login);
    // This is still the state from before the login, because Enter stores the new data only after
    // this call.
    const Value& state = Dot::Find("playstate", GetPlayer(uid));
    if (Dot::String("state", state, "") != "Combat") return;
    if (!battles.IsRunning(uid, Dot::Integer("Combat.combat_id", state, 0))) return;
    // The battle takes precedence over the challenge, which only remains as its "pre_state". The
    // copy keeps this edit out of the stored state.
    Table battle = Dot::Object("", Copy(state));
    if (challenge) battle.Set("pre_state", List{"MainLand", "VKCampaign"});
    login.Set("playstate", battle);
}

// The login shares its contents with the result in CarryOut, so what is set here also reaches the
// client. The stored data is a separate copy.
Table Answers::Enter(const ApiRequest& request, Table login) {
    KeepPlace(login);
    if (login["mainlands"]) AddPlayer(Dot::Object("mainlands", login), login);
    const std::string uid = GetUid(login);
    uids[request.client] = uid;
    players.Set(uid, Copy(login));
    return GetPlayer(uid);
}

void Answers::Share(const Table& parts) {
    for (const auto& [uid, part] : parts) {
        // The data is changed before the message goes out, so a listener that calls GetPlayer sees
        // the new state.
        const Table player = GetPlayer(uid);
        Remember(player, part);
        for (const Value& message : Dot::Array("@async", part)) {
            Remember(player, Dot::Find("payload", message));
            onMessage(uid, message);
        }
    }
}

/// Clients increase the vigor by themselves. Without this, the next reply would decrease it again.
static void GrowVigor(const Table& player) {
    constexpr int64_t kSecondsPerPoint = 360;
    Table vigor = Dot::Object("res.vigor", player, Table());
    const int64_t now = Dot::Long("now", player, 0);
    const int64_t max = Dot::Long("max", vigor, 0);
    int64_t points = Dot::Long("v", vigor, 0);
    int64_t next = Dot::Long("nextGrowthTime", vigor, 0);
    // Clients also start counting at the login.
    if (next == 0) next = now + kSecondsPerPoint;
    // With next = 1360 and now = 2080, the loop passes 1360, 1720 and 2080. This gives three
    // points, and next becomes 2440. At the maximum the points stop growing, but the time still
    // moves on, so next ends up later than now.
    for (; next <= now; next += kSecondsPerPoint) points += points < max;
    vigor.Set("v", points);
    vigor.Set("nextGrowthTime", next);
}

/// Returns the present data of all tables with changes. Clients take some tables as a whole.
static Value Pick(const Value& changes, const Value& present) {
    const Table* parts = changes.As<Table>();
    if (!parts) return present;
    Table picked;
    for (const auto& [name, change] : *parts) {
        // A single change that is no table makes the whole present table necessary. For the change
        // {"3003": {"state": "running"}}, only the entry 3003 is picked, but with all its present
        // fields.
        if (!change.As<Table>()) return present;
        picked.Set(name, Pick(change, Dot::Find(name, present)));
    }
    return picked;
}

Table Answers::PassTime(Table player, const Table& facts) const {
    // Clients also count the gold that the miners dig. Without this, the next reply would decrease it again.
    constexpr int64_t kGoldBookingSeconds = 60;
    const auto getDay = [](int64_t time) { return DateTime::FromUnixSeconds(double(time)).ToLocal().Date(); };
    const int64_t last = Dot::Long("now", player, 0), now = Dot::Long("now", facts, last);
    player.Set("now", facts["now"]);
    // GrowVigor reads "now" from the player's data, so the time must be set before.
    GrowVigor(player);
    // If "goldCollected" is missing, the difference is 0 and nothing is booked.
    if (now - Dot::Long("player.goldCollected", player, now) >= kGoldBookingSeconds)
        Remember(player, Handler::Find("/miner/collectGold")->Answer({}, player, players));
    // The local dates are compared. Data without a time, such as that of an unknown uid, has no
    // earlier day to end.
    if (last == 0 || getDay(last) == getDay(now)) return {};
    const Value events = Dot::Find("tl_acs", AnswerFromFile(folder, {.path = "/auth/accountData"}, facts));
    const Table request{{"last", last}, {"events", events}};
    const Table changes = Handler::Find("/practice/beginDay")->Answer(request, player, players);
    Remember(player, changes);
    return changes;
}

Table Answers::Make(const ApiRequest& request, const Table& facts) {
    const std::string uid = request.uid.empty() ? FindUid(request.client) : request.uid;
    const Table player = GetPlayer(uid);
    // This must come before the answer, so that a handler already sees the new day, for example
    // when a player signs in again.
    const Table dailyChanges = PassTime(player, facts);
    Value answer = MakeAnswer(request, facts, player);
    if (answer.As<Table>() && Dot::Find("@battle", answer))
        answer = battles.Begin(*answer.As<Table>(), request, player, players);
    const Table* parts = answer.As<Table>();
    const Table reply = parts ? CarryOut(*parts, request, uid, facts) : Table{{"result", answer}};
    if (!dailyChanges.Empty()) {
        Table payload;
        // Picked after the request was carried out, so the message doesn't take back what the
        // request has just changed.
        for (const auto& [name, change] : dailyChanges) payload.Set(name, Pick(change, player[name]));
        onMessage(uid, Table{{"component", "PushManager"}, {"message", "sync"}, {"payload", payload}});
    }
    return reply;
}

Table Answers::CarryOut(const Table& answer, const ApiRequest& request, const std::string& uid, const Table& facts) {
    Table reply, result;
    // One "@later" order is kept for each uid and path; a second one replaces its due time.
    for (const auto& [name, value] : answer) {
        if (name == "@error") reply.Set("err", value);
        else if (name == "@async") reply.Set("async", value);
        else if (name == "@msg") reply.Set("msg", value);
        else if (name == "@bytes") reply.Set("bytes", value);
        else if (name == "@players") Share(Dot::Object("", value));
        else if (name == "@everybody") onMessage("", value);
        else if (name == "@later")
            followUps[{uid, Dot::String("path", value, "")}] =
                std::chrono::steady_clock::now() + std::chrono::seconds(Dot::Integer("seconds", value, 0));
        else if (name != "@resume") result.Set(name, value);
    }
    Table player = GetPlayer(uid);
    // A login with an error neither stores anything nor changes which character the client plays.
    if (request.path != "/auth/accountData") {
        Remember(player, result);
    } else if (!reply["err"]) {
        // This must precede Enter, which overwrites the stored data that BringProgress reads.
        if (answer.Contains("@resume")) BringProgress(result, facts);
        player = Enter(request, result);
    }
    // If there is a "@result", the other fields are only stored in the player's data.
    reply.Set("result", result.Contains("@result") ? result["@result"] : Value(result));
    for (const Value& message : Dot::Array("async", reply)) Remember(player, Dot::Find("payload", message));
    return reply;
}

std::vector<ApiRequest> Answers::TakeFollowUps(bool skipsWaits) {
    std::vector<ApiRequest> requests;
    const auto now = std::chrono::steady_clock::now();
    // Due orders are removed before they are carried out, so their answers can place the same
    // order again.
    std::erase_if(followUps, [&](const auto& order) {
        const auto& [uid, path] = order.first;
        const bool isDue = skipsWaits || order.second <= now;
        if (isDue) requests.push_back({.method = "CALL", .path = path, .uid = uid});
        return isDue;
    });
    return requests;
}

}  // namespace practice
