#include "practice/Answers.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/json/JsonParts.h"
#include "engine/base/Files.h"
#include "practice/Handler.h"
#include "practice/Scenes.h"

#include <algorithm>

namespace practice {

using namespace QZ;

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
    // Only files in the folder can be read.
    if (name.find("..") != name.npos) return {};
    const auto own = ReadFile(folder / name);
    return own ? own : ReadFile((folder / name).replace_filename("any.json"));
}

static Table Complain(const std::string& fault) {
    // The client shows errors that begin with "^" unchanged, and the session continues.
    return {{"@error", "^The practice server's answers/" + fault}, {"fatal", false}, {"retry", false}};
}

static Value AnswerFromFile(const std::filesystem::path& folder, const Request& request, const Table& facts) {
    const std::string_view path = request.path;
    const std::string name = std::string(path.substr(1, path.find_last_not_of('/'))) + ".json";
    const auto text = ReadAnswer(folder, name);
    Value result = text ? JSON::Parse(*text) : Value();
    if (!result) return Complain(name + (text ? " is no JSON" : " is missing"));
    const auto faulty = JsonParts::Add(result, (folder / name).replace_extension(".d"));
    if (faulty) return Complain(faulty->lexically_relative(folder).string() + " is no JSON");
    return Fill(result, facts);
}

const Answerer* Answers::FindOwn(const std::string& path) const {
    for (const std::string& name : {path, std::string()}) {
        const auto found = byPath.find(name);
        if (found != byPath.end() && found->second) return &found->second;
    }
    return nullptr;
}

Value Answers::MakeResult(const Request& request, const Table& facts) {
    if (const Answerer* own = FindOwn(request.path)) {
        const Value answer = (*own)(request);
        // An answer with "@amend" only has the differences from the file.
        const Value& changes = Dot::Find("@amend", answer);
        return changes ? Dot::DeepCopy(changes, AnswerFromFile(folder, request, facts)) : answer;
    }
    if (const auto answer = battles.Answer(request, player)) return *answer;
    if (const auto answer = Handler::Find(request.path)) return answer(request.data, player);
    return AnswerFromFile(folder, request, facts);
}

/// Copies the data, since the player's data is edited in place and must not share parts with a test's answers.
static Value Copy(const Value& tree) {
    return JSON::Parse(JSON::Stringify(tree).value_or(""));
}

void Answers::Remember(const Value& changes) {
    const auto* parts = changes.As<Table>();
    if (!parts) return;
    for (const auto& [name, value] : *parts) {
        if (Value* known = player.Find(name)) *known = Dot::DeepCopy(Copy(value), *known);
    }
}

void Answers::BringProgress(Table& login) {
    constexpr std::string_view kNewInEachSession[] = {"now", "configs", "push", "chat", "playstate", "mainlands"};
    const auto getId = [](const Table& data) { return Dot::Find("user.uid", data).ToText(); };
    away[getId(player)] = player;
    const auto known = away.find(getId(login));
    if (known == away.end()) return;
    for (const auto& [name, value] : known->second) {
        if (std::ranges::find(kNewInEachSession, name) == std::end(kNewInEachSession)) login.Set(name, value);
    }
}

void Answers::KeepBattle(Table& login) const {
    const Value& state = Dot::Find("playstate", player);
    if (Dot::String("state", state, "") != "Combat" || !battles.IsRunning(Dot::Integer("Combat.combat_id", state, 0)))
        return;
    if (Dot::Find("user.uid", login) == Dot::Find("user.uid", player)) login.Set("playstate", Copy(state));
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
    for (; next <= now; next += kSecondsPerPoint) points += points < max;
    vigor.Set("v", points);
    vigor.Set("nextGrowthTime", next);
}

Table Answers::Make(const Request& request, const Table& facts) {
    player.Set("now", facts["now"]);
    GrowVigor(player);
    Value made = MakeResult(request, facts);
    if (Dot::Find("@battle", made) && made.As<Table>()) made = battles.Begin(*made.As<Table>(), request, player);
    auto* fields = made.As<Table>();
    if (!fields) return {{"result", made}};
    Table reply, result;
    bool hasPlayedBefore = false;
    for (const auto& [name, value] : *fields) {
        if (name == "@error") reply.Set("err", value);
        else if (name == "@async") reply.Set("async", value);
        else if (name == "@msg") reply.Set("msg", value);
        else if (name == "@bytes") reply.Set("bytes", value);
        else if (name == "@resume") hasPlayedBefore = true;
        else if (name == "@later")
            followUps[Dot::String("path", value, "")] =
                std::chrono::steady_clock::now() + std::chrono::seconds(Dot::Integer("seconds", value, 0));
        else result.Set(name, value);
    }
    if (request.path == "/auth/accountData") {
        if (hasPlayedBefore) BringProgress(result);
        KeepBattle(result);
        if (result["mainlands"]) AddPlayer(Dot::Object("mainlands", result), result);
    }
    // If there is a "@result", the other fields are only stored in the player's data.
    reply.Set("result", result.Contains("@result") ? result["@result"] : Value(result));
    if (request.path != "/auth/accountData") Remember(result);
    else if (!reply["err"]) player = Dot::Object("", Copy(result));
    for (const Value& message : Dot::Array("async", reply)) Remember(Dot::Find("payload", message));
    return reply;
}

std::vector<std::string> Answers::TakeFollowUps(bool skipsWaits) {
    std::vector<std::string> paths;
    for (const auto& [path, time] : followUps) {
        if (skipsWaits || time <= std::chrono::steady_clock::now()) paths.push_back(path);
    }
    for (const std::string& path : paths) followUps.erase(path);
    return paths;
}

}  // namespace practice
