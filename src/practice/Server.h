#pragma once

#include "engine/base/system/DateTime.h"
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
/// All other requests are answered from files, see Answers. Like the real server, it only accepts requests that are
/// signed, that come one after the other and that, after the first login, belong to a session. Any other request ends
/// the client's session, and the client logs the reason.
///
/// Runs on its own threads, and also calls answerers and editors there.
class Server {
public:
    struct Options {
        /// 0 chooses a free port.
        int port = 0;
        /// The key with which clients sign their requests.
        std::string key = "practice";
        /// Null for unencrypted connections. Tests use TestCertificate.
        TlsContext tls = nullptr;
        /// The folder with the answer files.
        std::filesystem::path answers = GetFolder("answers");
        /// The folder with the bundles that clients can download, see PackBundles.
        std::filesystem::path bundles = GetFolder("bundles");
        /// The folder with the load configurations and level descriptions. Clients get them from the bundle address.
        std::filesystem::path streaming = GetFolder("assets") / "Streaming";
    };
    explicit Server(Options options);
    Server() : Server(Options()) {}

    /// A folder next to the program, such as "answers".
    static std::filesystem::path GetFolder(std::string_view name);

    /// "http://127.0.0.1:…". Remains the same after Stop and Start.
    const std::string& GetAddress() const { return address; }
    /// The configuration for a hub that connects to this server.
    QZ::Lumox::Config GetConfig() const;
    /// The address of the bundles and their list. Clients may append folders, such as their version and platform. The
    /// bundles are packed again whenever a client requests the list.
    std::string GetBundleAddress() const { return address + "/bundles/"; }

    // An empty path sets the default for all requests without their own answer.

    /// Sets the result for this path, in the format of the answer files.
    void Answer(const std::string& path, const Table& result);
    /// With nullptr, the answer comes from the file again.
    void Answer(const std::string& path, Answerer answerer);
    /// Sets an error for this path: a text or an eResponseCode. The session continues unless the details have "fatal".
    void Fail(const std::string& path, const Value& error, const Table& details = {});

    /// Edits each reply before it is sent, with its fields "result", "err", "async" and "ts", and each pushed message.
    /// Doesn't change the server's own data. Null removes the editor.
    void Spoil(std::function<void(const std::string& path, Table& reply)> editor);

    // These simulate connection problems after the server has processed the request. An empty path sets the default for
    // all requests without their own problems.

    void Delay(const std::string& path, std::chrono::milliseconds delay);
    /// Closes the connection instead of sending the next replies.
    void Drop(const std::string& path, int times = 1);
    /// Closes the connection in the middle of the next replies.
    void CutOff(const std::string& path, int times = 1);
    /// Sends an HTTP status instead of the next replies.
    void SendStatus(const std::string& path, int status, int times = 1);

    /// The data of a character; empty if nobody has played it yet.
    Table GetPlayer(const std::string& uid);

    /// Sends a message to the manager with this name over the push channels of all clients, as the server does when
    /// other players act. If no client is connected, the first one that connects gets the message.
    void Push(const std::string& component, const std::string& message, const Value& payload = {});
    /// Sends a list of chat messages over the chat channels of all clients.
    void Chat(const List& messages);

    /// Answers the "@later" orders that are due, or all of them if skipsWaits is true, and pushes their messages. The
    /// server program calls this regularly; tests must call it themselves.
    void RunFollowUps(bool skipsWaits = true);

    /// Closes all connections, and accepts no others until Start. The sessions remain valid.
    void Stop() { http.reset(); }
    void Start();
    /// Clients must log in again.
    void EndSessions();

    /// Returns the requests since the last call. A POST that was repeated after a lost reply is only counted once.
    std::vector<ApiRequest> TakeRequests();
    /// Like TakeRequests, but only returns the paths.
    std::vector<std::string> TakePaths();

private:
    using Reply = HttpServer::Reply;
    using Mishap = std::function<void(Reply&)>;

    struct Trouble {
        std::chrono::milliseconds delay{0};
        /// The problems for the next replies, one for each reply.
        std::deque<Mishap> next;
    };

    void Plan(const std::string& path, int times, const Mishap& mishap);
    Reply Receive(const HttpServer::Request& message);
    Reply Process(ApiRequest& request, const std::string& body);
    Table MakeReply(const ApiRequest& request);
    Table Deliver(const std::string& path, const Table& reply);
    /// Returns the values for "${…}" in the answer files.
    Table GetFacts(const ApiRequest& request);
    int64_t GetTime(const ApiRequest& request);
    std::string GetLanguage(const ApiRequest& request);
    void MeetTrouble(const std::string& path, Reply& reply);
    void FinishTurn(const std::string& client);
    Reply OpenSocket(HttpServer::Request message);
    std::vector<std::string> Hear(const std::string& subject, const std::string& client, const List& message);
    /// Sends a message of an answer to a player, or to everybody if the uid is empty.
    void Tell(const std::string& uid, const Value& message);
    Reply SendBundle(const ApiRequest& request);

    const Options options;
    std::string address;
    const std::chrono::steady_clock::time_point begin = std::chrono::steady_clock::now();
    /// In seconds since 1970.
    const int64_t beginTime = DateTime::UtcNow().ToUnixSeconds();

    /// Protects all members below. Recursive, since answerers may call the server.
    std::recursive_mutex lock;
    Answers answers;
    Rules rules;
    std::function<void(const std::string&, Table&)> spoil;
    std::map<std::string, Trouble> troubles;
    std::vector<ApiRequest> requests;
    int64_t lead = 0;
    /// The last replies by the nonces of their requests.
    std::deque<std::pair<std::string, Reply>> replies;
    /// By ApiRequest::client.
    std::map<std::string, std::string> languages;
    Sockets sockets;
    /// By file name.
    std::map<std::string, std::string> bundles;
    /// The clients that are waiting for a reply, see ApiRequest::client.
    std::set<std::string> waiting;
    std::condition_variable_any turns;

    /// Declared last, so that its threads end before the other members are destroyed.
    std::optional<HttpServer> http;
};

}  // namespace practice
