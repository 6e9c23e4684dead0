/*
 * Answers a game client's HTTP requests and websocket messages on this machine. Receive works out
 * which client is asking and lets its requests through one at a time. Process then checks the
 * request and makes, edits, translates and stores the reply, and MeetTrouble adds the planned
 * delays and failures, which take effect when the reply is sent. Bundles and websocket messages
 * take their own ways, without Process, but share the request list and the recursive lock.
 */
#include "practice/Server.h"

#include "core/bytes/Crypto.h"
#include "core/bytes/Encoding.h"
#include "core/bytes/QueryString.h"
#include "core/bytes/Uri.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/json/JsonParts.h"
#include "engine/base/system/Files.h"
#include "engine/base/text/Text.h"
#include "practice/PackBundles.h"
#include "practice/PlayStates.h"
#include "practice/Tables.h"
#include "practice/Texts.h"

#include <algorithm>
#include <cstdlib>
#include <random>
#include <thread>

namespace practice {

using namespace QZ;
using namespace std::literals;
using std::chrono::steady_clock;

/// The message types on the websocket for calls.
constexpr int kResult = 1;
constexpr int kMessage = 2;

static const char* const kSlowness = std::getenv("SLOW_SERVER");

/// With SLOW_SERVER=60, each request and each reply takes up to 60 ms more, to find tests that rely on fast replies.
static void TravelSlowly() {
    if (!kSlowness) return;
    thread_local std::minstd_rand random(std::random_device{}());
    std::uniform_int_distribution delay(0, std::atoi(kSlowness));
    std::this_thread::sleep_for(std::chrono::milliseconds(delay(random)));
}

static HttpServer::Reply Write(const Table& reply) {
    if (auto* bytes = reply["bytes"].As<std::string>())
        return {.body = *bytes, .headers = {"Content-Type: application/octet-stream"}};
    return {.body = JSON::Stringify(reply).value(), .headers = {"Content-Type: application/json"}};
}

// Leaves out "fatal", whereas Fail sets it to false so that the session goes on.
static HttpServer::Reply Refuse(const std::string& path, const std::string& reason) {
    LogWarning("The practice server refuses " + path + ": " + reason);
    // The client shows errors that begin with "^" unchanged.
    return Write({{"err", "^" + reason}, {"result", Table{{"retry", false}}}});
}

static std::string MakeToken() {
    return Encoding::ToHexString(Crypto::RandomBytes(16));
}

static Value FetchTables(const ApiRequest& request) {
    std::vector<DeliveredTables> delivery;
    for (const Value& entity : Dot::Array("configs", request.data))
        delivery.push_back({entity.ToText(), ReadTables(entity.ToText(), request.language)});
    return Table{{"@bytes", PackTables(delivery)}};
}

// Members are built in the order of their declaration, so options is ready when answers and rules
// read it. By then, chosen has been moved from.
Server::Server(Options chosen) : options(std::move(chosen)), answers(options.answers), rules(options.key) {
    answers.Set("/config/fetch", FetchTables);
    answers.onMessage.Add(
        [this](const std::string& uid, const Value& message) { Tell(uid, Deliver("", Dot::Object("", message))); });
    // The HTTP server can call Receive as soon as it exists, so the handlers above are set first.
    // The address comes afterwards, because with port 0 the port is only known now.
    http.emplace(std::bind_front(&Server::Receive, this), options.tls, options.port);
    address = http->GetAddress();
}

/// Follows the clients' time stamps, since the time in a test may run faster than the real time.
int64_t Server::GetTime(const ApiRequest& request) {
    constexpr int64_t kMostLead = 366 * 86400;
    const auto elapsed = std::chrono::duration_cast<std::chrono::seconds>(steady_clock::now() - begin);
    const int64_t now = beginTime + elapsed.count();
    // The lead never shrinks, so time doesn't run backwards for the clients, and it stays within
    // 366 days. With lead 0 and now 1000, a "ts" of 1060 makes the lead 60. At now 1010, a "ts" of
    // 1000 is raised to 1070, and the lead stays 60.
    lead = std::clamp(Dot::Long("ts", request.query, now), now + lead, now + kMostLead) - now;
    return now + lead;
}

std::filesystem::path Server::GetFolder(std::string_view name) {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path() / name;
}

Lumox::Config Server::GetConfig() const {
    return {.ApiEndpoint = address, .ApiKey = options.key};
}

Table Server::GetPlayer(const std::string& uid) {
    const std::lock_guard guard(lock);
    return answers.GetPlayer(uid);
}

void Server::Start() {
    // Takes the port from the old address, since options.port may be 0 and would choose another
    // one. Does nothing while the server runs.
    if (!http) http.emplace(std::bind_front(&Server::Receive, this), options.tls, Uri(address).Port());
}

void Server::EndSessions() {
    const std::lock_guard guard(lock);
    rules.EndSessions();
}

std::vector<ApiRequest> Server::TakeRequests() {
    // The HTTP server also stores its requests. Discard them.
    if (http) http->TakeRequests();
    const std::lock_guard guard(lock);
    return std::exchange(requests, {});
}

std::vector<std::string> Server::TakePaths() {
    std::vector<std::string> paths;
    for (ApiRequest& request : TakeRequests()) paths.push_back(std::move(request.path));
    return paths;
}

void Server::Answer(const std::string& path, const Table& result) {
    // Fills in the facts anew for each request, so that values such as the time are current.
    Answer(path, [this, result](const ApiRequest& request) { return Fill(result, GetFacts(request)); });
}

void Server::Answer(const std::string& path, Answerer answerer) {
    const std::lock_guard guard(lock);
    answers.Set(path, std::move(answerer));
}

void Server::Fail(const std::string& path, const Value& error, const Table& details) {
    Table result{{"@error", error}, {"fatal", false}, {"retry", false}};
    // The details come last and so replace the defaults, for example "fatal" with true.
    for (const auto& [name, value] : details) result.Set(name, value);
    Answer(path, result);
}

void Server::Spoil(std::function<void(const std::string&, Table&)> editor) {
    const std::lock_guard guard(lock);
    spoil = std::move(editor);
}

/// Edits a copy, since the reply may share parts with the server's own data.
Table Server::Deliver(const std::string& path, const Table& reply) {
    if (!spoil || reply["bytes"]) return reply;
    // Writing the reply as JSON and reading it back gives a copy that shares nothing with the
    // original.
    Table copy = Dot::Object("", JSON::Parse(JSON::Stringify(reply).value()));
    spoil(path, copy);
    return copy;
}

void Server::Delay(const std::string& path, std::chrono::milliseconds delay) {
    const std::lock_guard guard(lock);
    troubles[path].delay = delay;
}

void Server::Drop(const std::string& path, int times) {
    // When this strikes, Process has already stored the reply to a successful request with a
    // nonce. The client can therefore repeat the request and get the same reply.
    Plan(path, times, [](Reply& reply) { reply.before = [](auto&) { return false; }; });
}

void Server::CutOff(const std::string& path, int times) {
    Plan(path, times, [](Reply& reply) { reply.halfway = [] { return false; }; });
}

void Server::SendStatus(const std::string& path, int status, int times) {
    Plan(path, times, [status](Reply& reply) { reply = {.status = status}; });
}

void Server::Plan(const std::string& path, int times, const Mishap& mishap) {
    const std::lock_guard guard(lock);
    auto& next = troubles[path].next;
    // Adds to the mishaps that are still left. After Drop(path) and SendStatus(path, 503, 2), the
    // next reply is lost, the two after it have the status 503, and the fourth is normal.
    next.insert(next.end(), times, mishap);
}

Server::Reply Server::Receive(const HttpServer::Request& message) {
    if (message.headers.contains("sec-websocket-key")) return OpenSocket(message);
    TravelSlowly();
    const auto host = message.headers.find("host");
    const Uri target("http://" + (host == message.headers.end() ? "" : host->second) + message.path);
    ApiRequest request{.method = message.method,
                       .host = target.Host(),
                       .path = target.Path(),
                       .query = QueryString::Parse(target.Query())};
    if (request.path.starts_with("/bundles/")) return SendBundle(request);
    const auto cookie = message.headers.find("cookie");
    // The session token names the client. Without one, its cookie does, as the whole text of the
    // header. A client with neither gets a new "client=…" cookie, and is known by that text when
    // it sends the cookie back.
    std::string client = request.query["stoken"].ToText();
    if (client.empty() && cookie != message.headers.end()) client = cookie->second;
    request.client = client.empty() ? "client=" + MakeToken() : client;

    // The wait below gives up the lock meanwhile, so that FinishTurn can take it. This works
    // because the thread holds the recursive lock only once here.
    std::unique_lock guard(lock);
    // The client may have just cancelled its previous request, so wait for a moment.
    if (!turns.wait_for(guard, 500ms, [&] { return !waiting.contains(client); }))
        return Refuse(request.path, "the one before wasn't answered yet");
    waiting.insert(client);
    Reply reply = Process(request, message.body);
    if (client.empty()) reply.headers.push_back("Set-Cookie: " + request.client);
    MeetTrouble(request.path, reply);
    // Wraps what MeetTrouble has set, so the turn also ends when Drop closes the connection. The
    // turn lasts through the delay but ends before the reply goes out, so a client that has its
    // reply can ask again at once.
    reply.before = [this, client, before = reply.before](TcpServer::Connection& connection) {
        TravelSlowly();
        const bool goesOn = before(connection);
        FinishTurn(client);
        return goesOn;
    };
    return reply;
}

/// All quality profiles have the same load configurations: "HudLoad_High.json" is "HudLoad.json" with its parts.
static std::optional<std::string> ReadStreamingFile(const std::filesystem::path& folder, const std::string& file) {
    for (const std::string config : {"SceneLoad", "HudLoad"}) {
        if (file.starts_with(config + "_")) return JSON::Stringify(JsonParts::Read(folder / (config + ".json")));
    }
    return file.ends_with(".json") ? ReadFile(folder / file) : std::nullopt;
}

Server::Reply Server::SendBundle(const ApiRequest& request) {
    const std::lock_guard guard(lock);
    requests.push_back(request);
    Reply reply{.status = 404};
    Guarded(request.path, [&] {
        // Removes the folders that clients may put in front: "/bundles/1.0/a.json" asks for
        // "a.json".
        const std::string file = request.path.substr(request.path.rfind('/') + 1);
        // Packs only when the list is requested, so the bundles sent afterwards match the list
        // that was sent last.
        if (file == "BundleShipInfo.json") bundles = PackBundles(options.bundles);
        const auto found = bundles.find(file);
        if (found != bundles.end()) reply = {.body = found->second};
        else if (const auto text = ReadStreamingFile(options.streaming, file)) reply = {.body = *text};
    });
    MeetTrouble(request.path, reply);
    return reply;
}

void Server::FinishTurn(const std::string& client) {
    const std::lock_guard guard(lock);
    waiting.erase(client);
    turns.notify_all();
}

void Server::MeetTrouble(const std::string& path, Reply& reply) {
    auto found = troubles.find(path);
    // The default is only for paths without an entry of their own. A path whose mishaps are used
    // up keeps its entry, and so doesn't fall back to the default.
    if (found == troubles.end()) found = troubles.find("");
    if (found == troubles.end()) return;
    auto& [delay, next] = found->second;
    if (!next.empty()) {
        // The mishap changes the reply before the delay is wrapped around it, so a dropped
        // connection closes only after the delay.
        next.front()(reply);
        next.pop_front();
    }
    reply.before = [delay, before = reply.before](TcpServer::Connection& connection) {
        const auto end = steady_clock::now() + delay;
        while (steady_clock::now() < end && connection.IsClientWaiting()) std::this_thread::sleep_for(5ms);
        return before(connection);
    };
}

Server::Reply Server::Process(ApiRequest& request, const std::string& body) {
    try {
        request.data = request.method == "GET" ? request.query : Dot::Object("", JSON::Parse(body));
        request.language = GetLanguage(request);
        // Needs the body as it came, since the signature covers the exact text and not the parsed
        // fields.
        const std::string fault = rules.FindFault(request, body);
        if (!fault.empty()) return Refuse(request.path, fault);

        // Only here: a password or a letter must stay as it was typed.
        if (request.path == "/friend/search") request.data = TranslateBack(request.data, request.language);

        const std::string nonce = request.data["nonce"].ToText();
        // Empty nonces are never stored, so a request without one finds nothing here.
        const auto old = std::ranges::find(replies, nonce, &std::pair<std::string, Reply>::first);
        if (old != replies.end()) {
            return request.query.Contains("retry") ? old->second : Refuse(request.path, "the nonce was used before");
        }
        // Comes after the search for old replies, so that a repeated request is listed only once.
        requests.push_back(request);
        // The editor sees the reply before its translation, and the edited reply is the one that
        // is stored. Mishaps come later and don't touch the stored one.
        const Table answer = Deliver(request.path, MakeReply(request));
        const Reply reply = Write(Dot::Object("", Translate(answer, request.language)));
        // Failed requests can be repeated, so their replies aren't stored.
        if (!answer["err"] && !nonce.empty()) replies.emplace_back(nonce, reply);
        if (replies.size() > 100) replies.pop_front();
        return reply;
    } catch (const std::exception& error) {
        return Refuse(request.path, error.what());
    }
}

/// Clients tell their language with each login.
std::string Server::GetLanguage(const ApiRequest& request) {
    std::string& language = languages[request.client];
    language = Dot::String("lang", request.data, language);
    return language;
}

Table Server::MakeReply(const ApiRequest& request) {
    Table reply = answers.Make(request, GetFacts(request));
    const std::string token = Dot::String("result.stoken", reply, "");
    if (request.path == "/auth/login" && !token.empty()) rules.BeginSession(token);
    reply.Set("ts", GetTime(request));
    return reply;
}

Table Server::GetFacts(const ApiRequest& request) {
    // Events begin two days before the server, and are followed by others after a week.
    constexpr int64_t kDay = 86400, kWeek = 7 * kDay;
    const int64_t now = GetTime(request), firstWeek = beginTime - beginTime % kDay - 2 * kDay;
    // Goes back to the last start of a week. If the server starts on day 10 at noon, the first
    // week begins with day 8. On day 16, (16 - 8) % 7 is 1, so the current week began with day 15.
    const int64_t week = now - (now - firstWeek) % kWeek;
    // For the socket, "http" becomes "ws", which also turns "https" into "wss". The homeland's
    // session is read from files, so only the account data gets it.
    return {
        {"request", request.data},
        {"now", now},
        {"week", Table{{"begin", week}, {"end", week + kWeek}}},
        {"token", MakeToken()},
        {"client", request.client},
        {"address", address},
        {"socket", "ws" + address.substr(4)},
        {"homeland", request.path == "/auth/accountData" ? ReadSession(kHomeland) : Value()},
        {"configs", request.path == "/auth/accountData" ? FindOutdatedTables(request.data["versions"], request.language)
                                                        : Table()}};
}

void Server::Push(const std::string& component, const std::string& message, const Value& payload) {
    const Table push{{"component", component}, {"message", message}, {"payload", payload}};
    const std::lock_guard guard(lock);
    Tell("", Deliver("", push));
}

void Server::Tell(const std::string& uid, const Value& message) {
    const bool isPush = Dot::Find("component", message) != Value();
    // Has the same four places as the result of a call in Hear, with 0 where a result repeats the
    // call's second entry.
    const List event{kMessage, 0, Dot::Find("message", message), Dot::Find("payload", message)};
    const std::string text = JSON::Stringify(isPush ? message : Value(event)).value();
    sockets.Send({isPush ? "push" : "chat", uid}, text);
}

void Server::RunFollowUps(bool skipsWaits) {
    const std::lock_guard guard(lock);
    for (const ApiRequest& request : answers.TakeFollowUps(skipsWaits)) {
        // Nobody waits for the results of these requests, so only their messages are sent.
        for (const Value& message : Dot::Array("async", Deliver(request.path, MakeReply(request))))
            Tell(request.uid, message);
    }
}

void Server::Chat(const List& messages) {
    Tell("", Table{{"message", "messages"}, {"payload", messages}});
}

Server::Reply Server::OpenSocket(HttpServer::Request message) {
    // The subject of "io.lumox.chat" is "chat". Through any other, a client could make requests without a signature.
    const std::string subject = Split(message.headers["sec-websocket-protocol"], '.').back();
    constexpr std::string_view kSubjects[] = {"push", "chat", "master-client"};
    if (std::ranges::find(kSubjects, subject) == std::end(kSubjects)) return {.status = 404};
    const std::string key = message.headers["sec-websocket-key"];
    const Table query = QueryString::Parse(Uri(address + message.path).Query());
    const std::string client = query["stoken"].ToText();
    const auto answer = [this, subject, client](const std::string& text) {
        std::vector<std::string> answers;
        Guarded("The practice server's " + subject,
                [&] { answers = Hear(subject, client, Dot::Array("", JSON::Parse(text))); });
        return answers;
    };
    const std::lock_guard guard(lock);
    const Sockets::Channel channel{subject, answers.FindUid(client)};
    const std::string language = languages[client];
    // Runs after the lock has been released, so it holds copies. The socket is served within
    // "before", and false then means that no HTTP reply follows.
    return {.before = [this, channel, language, key, answer](TcpServer::Connection& connection) {
        sockets.Serve(connection, channel, language, key, answer);
        return false;
    }};
}

/// Chat calls get a result. Push channel messages, which are ["name", arguments], are only answered by other messages.
std::vector<std::string> Server::Hear(const std::string& subject, const std::string& client, const List& message) {
    // Sleeps before the lock is taken, so that a slow message doesn't hold up other clients.
    TravelSlowly();
    const bool isCall = message.Size() == 4;
    // On the chat channel, a call whose last three entries are 7, "send" and the arguments gets
    // the path "/chat/send" and the result [1, 7, err, result]. On the push channel, ["ready",
    // arguments] gets the path "/push/ready".
    const ApiRequest request{.method = "CALL",
                             .path = "/" + subject + "/" + message[isCall ? 2 : 0].ToText(),
                             .data = {{"arguments", message[isCall ? 3 : 1]}},
                             .client = client};
    const std::lock_guard guard(lock);
    requests.push_back(request);
    const Table reply = Deliver(request.path, answers.Make(request, GetFacts(request)));
    std::vector<std::string> messages;
    if (isCall) messages.push_back(JSON::Stringify(List{kResult, message[1], reply["err"], reply["result"]}).value());
    for (const Value& event : Dot::Array("async", reply)) {
        // Other clients with the same character also receive chat messages.
        if (isCall) Tell(answers.FindUid(client), event);
        else messages.push_back(JSON::Stringify(event).value());
    }
    return messages;
}

}  // namespace practice
