#pragma once

#include "engine/base/DateTime.h"
#include "engine/testing/HttpServer.h"
#include "practice/Answers.h"
#include "practice/Rules.h"
#include "practice/Sockets.h"
#include "service/Config.h"

#include <chrono>
#include <condition_variable>
#include <deque>
#include <optional>

namespace practice {

/// A game server for this machine, for tests and for playing without the real one:
///
///     practice::Server server;
///     Hub::Create(server.GetConfig());
///     server.Answer("/mail/receive", {{"gold", 5}});
///     server.Fail("/mail/delete", "ID_MAIL_LOCKED");
///     server.Drop("/mail/receive");
///
/// What it isn't told it answers from files, see Answers. Like the real one it takes only requests that are signed,
/// that come one after the other, and that belong to a session from the first login on. What it refuses ends the
/// client's session, and the reason is logged there.
///
/// It works on threads of its own, and calls there what it is given.
class Server {
public:
    struct Options {
        /// 0 takes a free one.
        int port = 0;
        /// Signs the requests.
        std::string key = "practice";
        /// Encrypts the connections; TestCertificate makes it.
        TlsContext tls = nullptr;
        /// Those that came with the program.
        std::filesystem::path answers = GetFolder("answers");
        /// The bundles that clients can download, see PackBundles.
        std::filesystem::path bundles = GetFolder("bundles");
        /// The load configurations and level descriptions, which lie beside the bundles.
        std::filesystem::path streaming = GetFolder("assets") / "Streaming";
    };
    explicit Server(Options options);
    Server() : Server(Options()) {}

    /// A folder beside the program, such as "answers".
    static std::filesystem::path GetFolder(std::string_view name);

    /// "http://127.0.0.1:…", the same after a restart.
    const std::string& GetAddress() const { return address; }
    /// What a hub needs to talk to this server.
    QZ::Lumox::Config GetConfig() const;
    /// The folder of the bundles and their list. It can also be asked for with further folders behind it, such as the
    /// version and the platform of a client. They are packed anew whenever a client asks for the list.
    std::string GetBundleAddress() const { return address + "/bundles/"; }

    // The path "" stands for all that a test hasn't told the server how to answer.

    /// The result of these requests from now on, written as in the files.
    void Answer(const std::string& path, const Table& result);
    /// With nullptr the file answers again.
    void Answer(const std::string& path, Answerer answerer);
    /// Their error from now on: a text or an eResponseCode. It doesn't end the session unless the details say "fatal".
    void Fail(const std::string& path, const Value& error, const Table& details = {});

    /// Edits each reply before it is sent, with its members "result", "err", "async" and "ts", and each pushed message.
    /// What the server itself remembers stays sound. Null ends it.
    void Spoil(std::function<void(const std::string& path, Table& reply)> editor);

    // Trouble on the way back, when the server has already done what it was asked. The path "" stands for all that have
    // no trouble of their own.

    void Delay(const std::string& path, std::chrono::milliseconds delay);
    /// Hangs up in place of the next replies.
    void Drop(const std::string& path, int times = 1);
    /// Hangs up in the middle of the next replies.
    void CutOff(const std::string& path, int times = 1);
    /// Sends an HTTP status in place of the next replies.
    void SendStatus(const std::string& path, int status, int times = 1);

    /// Tells the clients something over their push channel, as the server does when others act: the manager of this
    /// name gets the message. It waits for a client that isn't connected yet.
    void Push(const std::string& component, const std::string& message, const Value& payload = {});
    /// The same over the chat channel, with a list of chat messages.
    void Chat(const List& messages);

    /// Answers the paths that "@later" has named, and pushes their messages. The server program does so when their time
    /// has come; in a test nothing happens until it calls this.
    void RunFollowUps(bool skipsWaits = true);

    /// Cuts everybody off, and nobody can connect until Start. Sessions go on.
    void Stop() { http.reset(); }
    void Start();
    /// The clients must log in again.
    void EndSessions();

    /// What was asked since the last call. A POST that was sent again because its reply got lost counts once.
    std::vector<Request> TakeRequests();
    /// The same, by their paths only.
    std::vector<std::string> TakePaths();

private:
    using Reply = HttpServer::Reply;
    using Mishap = std::function<void(Reply&)>;

    struct Trouble {
        std::chrono::milliseconds delay{0};
        /// For the next replies, each for one.
        std::deque<Mishap> next;
    };

    void Plan(const std::string& path, int times, const Mishap& mishap);
    Reply Receive(const HttpServer::Request& message);
    Reply Process(Request request, const std::string& body);
    Table MakeReply(const Request& request);
    Table Deliver(const std::string& path, const Table& reply);
    /// What "${…}" in the answers' files stands for.
    Table GetFacts(const Request& request);
    int64_t GetTime(const Request& request);
    void MeetTrouble(const std::string& path, Reply& reply);
    void FinishTurn(const std::string& client);
    Reply OpenSocket(HttpServer::Request message);
    std::vector<std::string> Hear(const std::string& subject, const List& message);
    Reply SendBundle(const Request& request);

    const Options options;
    std::string address;
    const std::chrono::steady_clock::time_point begin = std::chrono::steady_clock::now();
    /// Seconds since 1970.
    const int64_t beginTime = DateTime::UtcNow().ToUnixSeconds();

    /// Guards all below. Answers may call the server again.
    std::recursive_mutex lock;
    Answers answers;
    Rules rules;
    std::function<void(const std::string&, Table&)> spoil;
    std::map<std::string, Trouble> troubles;
    std::vector<Request> requests;
    int64_t lead = 0;
    /// The last replies by their requests' nonces.
    std::deque<std::pair<std::string, Reply>> replies;
    Sockets sockets;
    /// By their files' names.
    std::map<std::string, std::string> bundles;
    /// The sessions that wait for a reply.
    std::set<std::string> waiting;
    std::condition_variable_any turns;

    /// Declared last, so that its threads end before the other members go.
    std::optional<HttpServer> http;
};

}  // namespace practice
