/*
 * Runs WebRequest against small servers inside the test and checks both ends: the bytes that the
 * server read, and what the request reports afterwards. TcpServer handlers play out raw bytes, for
 * broken or unusual replies, while HttpServer answers whole requests. Most tests go through Get or
 * Finish, which run frames until the worker is done, and only then read the results. The number of
 * connections a server saw tells whether one was used again, and TakeErrors shows what was logged.
 */
#include "service/net/WebRequest.h"

#include "engine/testing/HttpServer.h"
#include "engine/testing/SceneTest.h"
#include "engine/testing/TestCertificate.h"
#include "service/net/DNS.h"
#include "service/net/TcpClientFactory.h"

#include <atomic>

using testing::ElementsAre;
using testing::HasSubstr;
using Reply = engine::HttpServer::Reply;
using Request = engine::HttpServer::Request;
using Connection = engine::TcpServer::Connection;

namespace QZ::Net {
namespace {

class WebRequestTest : public SceneTest {
protected:
    // Waits for isDone and not for a state, because done is what the worker sets last; before
    // that, the results may still change. Returns the request so that a check can follow in the
    // same expression.
    static std::shared_ptr<WebRequest> Finish(std::shared_ptr<WebRequest> request) {
        request->Start();
        RunFramesUntil([&] { return request->isDone(); });
        return request;
    }
    static std::shared_ptr<WebRequest> Get(const std::string& url, const Table& headers = {}) {
        return Finish(std::make_shared<WebRequest>(url, headers));
    }
};

TEST_F(WebRequestTest, SendsHeadersInTheirOrder) {
    std::string head, body;
    const TcpServer server([&](Connection& connection) {
        head = connection.TakeUntil("\r\n\r\n");
        // The body {"a":1} is 7 bytes long, which is also the Content-Length expected below. The
        // server takes all of it before it answers.
        body = connection.Take(7);
        connection.Send("HTTP/1.1 200 OK\r\nContent-Type: application/json\r\nContent-Length: 2\r\n\r\n{}");
    });
    const std::string url = "http://127.0.0.1:" + std::to_string(server.GetPort()) + "/util/ping?logid=1";
    // The caller's Host loses its value but keeps its place between the other two. Content-Length,
    // Accept-Encoding and User-Agent are set later and so follow at the end.
    const Table headers{{"Content-Type", "application/json"}, {"Host", "ignored"}, {"Cookie", "a=1"}};

    const auto request = Finish(std::make_shared<WebRequest>(url, "{\"a\":1}", headers));

    EXPECT_EQ(head,
              "POST /util/ping?logid=1 HTTP/1.1\r\nContent-Type:application/json\r\nHost:127.0.0.1\r\nCookie:a=1\r\n"
              "Content-Length:7\r\nAccept-Encoding:gzip\r\nUser-Agent:Lumox/1.0\r\n\r\n");
    EXPECT_EQ(body, "{\"a\":1}");
    EXPECT_EQ(request->error(), "");
    EXPECT_EQ(request->text(), "{}");
    EXPECT_EQ(request->GetResponseHeader("content-TYPE"), "application/json");
    EXPECT_EQ(request->bytesSent(), 7);
    EXPECT_EQ(request->bytesRecieved(), 2);
    // The overall time starts before the request is written and ends after the body, so it
    // encloses the response time. On a local connection both may be 0 milliseconds, hence no
    // strict comparison.
    EXPECT_GE(request->overallElapsed(), request->responseTime());
    EXPECT_GE(request->responseTime(), 0);
}

TEST_F(WebRequestTest, TellsWhatTheServerRefuses) {
    HttpServer server([](const Request&) { return Reply{.status = 404, .body = "gone"}; });
    const auto request = Get(server.GetAddress());
    // The exchange itself went well, so no failure is recorded and the body is kept. error() makes
    // its text from the status alone, and the times are -1 because the status isn't 200.
    EXPECT_EQ(request->error(), "Non-200 error (404)");
    EXPECT_EQ(request->failure(), NetworkFailure::None);
    EXPECT_EQ(request->text(), "gone");
    EXPECT_EQ(request->responseTime(), -1);
}

/// Counts its connections, and answers each request on them in the same way.
class CountingServer : public TcpServer {
public:
    explicit CountingServer(const std::string& answer, TlsContext tls = nullptr)
        : TcpServer(
              [this, answer](Connection& connection) {
                  ++connections;
                  while (!connection.TakeUntil("\r\n\r\n").empty()) connection.Send(answer);
                  // Reached when TakeUntil returns nothing because the client has closed the
                  // connection, so a test can wait for that.
                  ++ended;
              },
              std::move(tls)) {}
    std::atomic<int> connections = 0;
    std::atomic<int> ended = 0;
};

TEST_F(WebRequestTest, UsesConnectionsAgainWhileTheyAreGood) {
    struct Case {
        std::string name;
        std::string answer;
        int connections;
    };
    // Each case sends three requests to one server: 1 connection means that it was used again
    // twice, 3 that every request had its own. In the last case bytes remain after the two that
    // Content-Length announces. On a kept connection, the next request would take them for its own
    // reply.
    for (const Case& c : std::vector<Case>{
             {"kept", "HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nOK", 1},
             {"to be closed", "HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: 2\r\n\r\nOK", 3},
             {"refused", "HTTP/1.1 500 Oh\r\nContent-Length: 2\r\n\r\nOh", 3},
             {"with an answer to nothing", "HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nOKHTTP/1.1 400 What\r\n", 3},
         }) {
        SCOPED_TRACE(c.name);
        CountingServer server(c.answer);
        for (int i = 0; i < 3; ++i) Get("http://127.0.0.1:" + std::to_string(server.GetPort()));
        EXPECT_EQ(server.connections, c.connections);
    }
}

// The clock function in the next test captures nothing, so the time it returns has to live outside
// the test.
DateTime later;

TEST_F(WebRequestTest, ClosesConnectionsThatWaitedTooLong) {
    CountingServer server("HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nOK");
    const std::string url = "http://127.0.0.1:" + std::to_string(server.GetPort());
    later = DateTime(2026, 12, 18);
    SetDeviceClock([] { return later; });
    Get(url);
    // At 44.9 seconds of waiting the connection is still used. The next step lets it wait a full
    // 45 seconds after that use, and a second connection is needed.
    later = later + TimeSpan::FromSeconds(44.9);
    Get(url);
    EXPECT_EQ(server.connections, 1);
    later = later + TimeSpan::FromSeconds(45);
    Get(url);
    EXPECT_EQ(server.connections, 2);
    // No time passes here, so the third connection is due to this call and not to age.
    WebRequest::CleanConnections();
    Get(url);
    EXPECT_EQ(server.connections, 3);

    // A request to any other server closes it, too.
    later = later + TimeSpan::FromSeconds(45);
    CountingServer other("HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nOK");
    Get("http://127.0.0.1:" + std::to_string(other.GetPort()));
    // The first connection ended by age and the second through CleanConnections. The count reaches
    // 3 only if the request to the other server closes the third, though nobody asks its own
    // server again.
    RunFramesUntil([&] { return server.ended == 3; });
}

TEST_F(WebRequestTest, GoesOnAfterTheServerWasRestarted) {
    auto server = std::make_unique<HttpServer>([](const Request&) { return Reply{.body = "1"}; });
    const std::string url = server->GetAddress();
    EXPECT_EQ(Get(url)->text(), "1");
    const int port = server->GetPort();
    server.reset();
    EXPECT_EQ(Get(url)->failure(), NetworkFailure::CannotConnectToHost) << "the old connection isn't tried";
    // The first line names the address that couldn't be reached; the second is the one Fail
    // writes, with the message and the kind of failure.
    EXPECT_THAT(TakeErrors(), ElementsAre("Failed to connect to 127.0.0.1:" + std::to_string(port),
                                          HasSubstr("Connect failed CannotConnectToHost")));
}

TEST_F(WebRequestTest, SendsAgainWhatNeverReachedTheServer) {
    const std::string ok = "HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nOK";
    struct Case {
        std::string name;
        bool isRead;
        std::string error;
        int connections;
    };
    for (const Case& c : std::vector<Case>{
             {"the old connection was dead", false, "", 2},
             {"the server may have done what it was asked", true, "Read Failed", 1},
         }) {
        SCOPED_TRACE(c.name);
        // Nine bytes arrive at once. Fifty million are far more than the socket buffers hold, so
        // the client is still writing when the server breaks off.
        const std::string much(c.isRead ? 9 : 50'000'000, 'x');
        std::atomic<int> connections = 0;
        const TcpServer server([&](Connection& connection) {
            const bool isFirst = ++connections == 1;
            connection.TakeUntil("\r\n\r\n");
            // The first connection answers the GET and then lies idle, so the POST after it takes
            // the path through TalkOverOld.
            if (isFirst) {
                connection.Send(ok);
                if (c.isRead) {
                    // The whole POST is read and the handler then returns without an answer. The
                    // server may have acted on it, so the client must report "Read Failed" and not
                    // send it again.
                    connection.TakeUntil("\r\n\r\nxxxxxxxxx");
                } else {
                    connection.Receive();
                    connection.BreakOff();
                }
            } else if (connection.Take(much.size()).size() == much.size()) {
                connection.Send(ok);
            }
        });
        const std::string url = "http://127.0.0.1:" + std::to_string(server.GetPort());
        Get(url);
        const auto request = Finish(std::make_shared<WebRequest>(url, much, Table()));
        EXPECT_EQ(request->error(), c.error);
        EXPECT_EQ(connections, c.connections);
        // An attempt that is made good by the second one leaves nothing in the log; only the error
        // that reaches the caller does.
        EXPECT_THAT(TakeErrors(), testing::SizeIs(c.error.empty() ? 0 : 1));
    }
}

TEST_F(WebRequestTest, StopsWaitingForAReplyThatNobodyWants) {
    std::atomic<int> asked = 0;
    const HttpServer server([&](const Request& request) {
        ++asked;
        // Only the first one gets no answer.
        if (request.path != "/slow") return Reply{.body = "next"};
        return Reply{.before = [](Connection& connection) {
            connection.WaitForEnd();
            return false;
        }};
    });
    const auto slow = std::make_shared<WebRequest>(server.GetAddress() + "/slow");
    slow->Start();
    // Waits until the server has the request, so that IgnoreReply interrupts the wait for the
    // reply and not the sending.
    RunFramesUntil([&] { return asked == 1; });
    slow->IgnoreReply();
    // Both requests share the one worker, so "next" can arrive only if the slow request has let go
    // of it. For the same reason slow must be done by then.
    EXPECT_EQ(Get(server.GetAddress())->text(), "next");
    EXPECT_TRUE(slow->isDone());

    const auto ignored = std::make_shared<WebRequest>(server.GetAddress() + "/slow");
    // Ignoring the reply before the start must not hold back the request itself.
    ignored->IgnoreReply();
    Finish(ignored);
    // The third request after /slow and "next". Finish may return before the server has counted
    // it, since nobody waited for a reply.
    RunFramesUntil([&] { return asked == 3; });
}

TEST_F(WebRequestTest, HandsTheBodyOnAsItComes) {
    const std::string file(300'000, 'x');
    HttpServer server([&](const Request& request) {
        // The body depends on the request: getting the file and not "packed" proves that a request
        // with OnDataCallback doesn't ask for gzip.
        return Reply{.body = request.headers.contains("accept-encoding") ? "packed" : file};
    });
    const auto request = std::make_shared<WebRequest>(server.GetAddress());
    std::string order, received;
    request->OnHeaders = [&](const WebRequest& reply) { order += std::to_string(reply.statusCode()); };
    request->OnDataCallback = [&](std::string_view piece) { received += piece; };
    Finish(request);
    // Exactly one "200" means that OnHeaders ran once, with the status already in place.
    EXPECT_EQ(order, "200");
    // Compared outside the macro, so that a mismatch doesn't print 300,000 characters twice.
    EXPECT_TRUE(received == file);
    EXPECT_EQ(request->size(), 0);
}

TEST_F(WebRequestTest, SaysWhatFailed) {
    struct Case {
        std::string answer;
        std::string error;
        NetworkFailure failure;
    };
    // The first three replies break off before the status, within the headers and within the body,
    // where 4 of 9 bytes come; all count as TimedOut. They arrive on fresh connections, so
    // Exchange doesn't try again. The last body is complete with its 4 bytes but isn't gzip, so it
    // fails only in Decompress.
    for (const Case& c : std::vector<Case>{
             {"", "Read Failed", NetworkFailure::TimedOut},
             {"HTTP/1.1 200 OK\r\nContent-", "Read Failed", NetworkFailure::TimedOut},
             {"HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nhalf", "Read Failed", NetworkFailure::TimedOut},
             {"SSH-2.0\r\n", "Failed to parse status header: SSH-2.0", NetworkFailure::BadServerResponse},
             {"HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\nContent-Length: 4\r\n\r\n1234",
              "the reply can't be unpacked", NetworkFailure::BadServerResponse},
         }) {
        SCOPED_TRACE(c.answer);
        const TcpServer server([&](Connection& connection) {
            connection.TakeUntil("\r\n\r\n");
            connection.Send(c.answer);
        });
        const auto request = Get("http://127.0.0.1:" + std::to_string(server.GetPort()) + "/a?stoken=secret");
        EXPECT_EQ(request->error(), c.error);
        EXPECT_EQ(request->failure(), c.failure);
        EXPECT_EQ(request->State(), WebRequest::eState::Error);
        // The address carries a stoken, and the logged line has to name the error without showing
        // its value.
        EXPECT_THAT(TakeErrors(), ElementsAre(testing::AllOf(HasSubstr(c.error), testing::Not(HasSubstr("secret")))));
    }
    const HttpServer server([](const Request&) { return Reply(); });
    // Sent as it is, the line break would end the request line early and turn the rest into a
    // header.
    EXPECT_EQ(Get(server.GetAddress() + "/\r\nCookie:a")->failure(), NetworkFailure::BadUrl);
    EXPECT_EQ(Get("no address")->failure(), NetworkFailure::DNSLookupFailed);
    EXPECT_THAT(TakeErrors(), testing::Each(testing::AnyOf(HasSubstr("failed to lookup"), HasSubstr("DNSLookupFailed"),
                                                           HasSubstr("BadUrl"))));
}

TEST_F(WebRequestTest, TalksToTrustedServersOnly) {
    const TestCertificate certificate({.name = "game"});
    HttpServer server([](const Request&) { return Reply{.body = "hello"}; }, certificate.MakeTlsContext());
    // Nothing vouches for this certificate yet. The empty list of requests below shows that the
    // handshake fails before any of the request goes out.
    EXPECT_EQ(Get(server.GetAddress())->failure(), NetworkFailure::SecureConnectionFailed);
    EXPECT_THAT(TakeErrors(), testing::SizeIs(3));
    EXPECT_THAT(server.TakeRequests(), testing::IsEmpty());

    TcpClientFactory::AddCertificate(certificate.GetDer());
    // The same server is accepted now, so only the missing certificate stood in the way.
    EXPECT_EQ(Get(server.GetAddress())->text(), "hello");
}

TEST_F(WebRequestTest, TakesTheEndOfAConnectionForTheEndOfItsReply) {
    const TestCertificate certificate({.name = "game"});
    TcpClientFactory::AddCertificate(certificate.GetDer());
    // With quiet shutdown, OpenSSL closes without sending the close_notify alert, so the client
    // sees the connection just stop.
    const TlsContext tls = certificate.MakeTlsContext();
    // Many servers hang up without saying so.
    SSL_CTX_set_quiet_shutdown(tls.get(), 1);
    const auto serve = [](Connection& connection) {
        connection.TakeUntil("\r\n\r\n");
        // No Content-Length, so nothing but the end of the connection tells where "hello" ends.
        connection.Send("HTTP/1.1 200 OK\r\nConnection: close\r\n\r\nhello");
    };
    // An empty context makes a plain server, so the same reply is read once over http and once
    // over https.
    for (const TlsContext& context : {TlsContext(), tls}) {
        const TcpServer server(serve, context);
        const std::string scheme = context ? "https" : "http";
        EXPECT_EQ(Get(scheme + "://127.0.0.1:" + std::to_string(server.GetPort()))->text(), "hello");
    }
}

TEST_F(WebRequestTest, GoesThroughAProxy) {
    // The client is told only about the authority. It has to accept the game's certificate through
    // its issuer and for the host game.test.
    const TestCertificate authority({.name = "authority", .isAuthority = true});
    TcpClientFactory::AddCertificate(authority.GetDer());
    const TestCertificate game({.name = "game", .host = "DNS:game.test", .issuer = &authority});
    const TlsContext tls = game.MakeTlsContext({&authority});
    std::string asked;
    // Plays three parts: it refuses a tunnel to no.test, opens one to game.test and then acts as
    // the game server behind TLS itself, and answers plain requests directly. asked keeps only the
    // first head of a connection, so for https it holds the CONNECT and not the GET inside the
    // tunnel.
    const TcpServer proxy([&](Connection& connection) {
        asked = connection.TakeUntil("\r\n\r\n");
        if (asked.starts_with("CONNECT no")) connection.Send("HTTP/1.1 403 Forbidden\r\n\r\n");
        if (asked.starts_with("CONNECT game")) {
            connection.Send("HTTP/1.0 200 Connection established\r\nVia: test\r\n\r\n");
            connection.StartTls(tls);
            connection.TakeUntil("\r\n\r\n");
        }
        connection.Send("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello");
    });
    // Has to be set before the requests start, since Start copies it.
    WebRequest::Proxy() = Uri("http://127.0.0.1:" + std::to_string(proxy.GetPort()));

    EXPECT_EQ(Get("https://game.test/ping")->text(), "hello") << "the certificate is the game's, not the proxy's";
    // The port 443 comes from the scheme, as the address names none.
    EXPECT_EQ(asked, "CONNECT game.test:443 HTTP/1.1\r\nHost: game.test\r\n\r\n");

    EXPECT_EQ(Get("http://game.test/ping")->text(), "hello");
    // Plain http needs no tunnel; the proxy gets the request itself, with the full address in its
    // first line.
    EXPECT_THAT(asked, testing::StartsWith("GET http://game.test/ping HTTP/1.1\r\nHost:game.test\r\n"));

    EXPECT_EQ(Get("https://no.test/")->error(), "failed to connect to proxy");
    EXPECT_THAT(TakeErrors(), testing::SizeIs(1));
}

TEST_F(WebRequestTest, OneThreadWorksInOrderAndEndsWithTheProgram) {
    std::atomic<bool> reached = false;
    const TcpServer silent([&](Connection& connection) { reached = true, connection.WaitForEnd(); });
    const std::string url = "http://127.0.0.1:" + std::to_string(silent.GetPort());
    const auto first = std::make_shared<WebRequest>(url);
    const auto second = std::make_shared<WebRequest>(url);
    first->Start();
    second->Start();
    // Receiving means that the request is written and the worker now waits for a reply that never
    // comes; reached means that the server is holding the connection. The second request can't
    // have begun, so its state is still None.
    RunFramesUntil([&] { return first->State() == WebRequest::eState::Receiving && reached; });
    EXPECT_EQ(second->State(), WebRequest::eState::None);

    // Takes the worker down while it is reading. The running request is broken off and still ends
    // properly, with done set and "Read aborted" as its error. The queued one is dropped without
    // ever running, so its done stays false.
    ResetGlobals();
    EXPECT_TRUE(first->isDone());
    EXPECT_EQ(first->error(), "Read aborted");
    EXPECT_FALSE(second->isDone());
    EXPECT_THAT(TakeErrors(), testing::Each(HasSubstr("Read aborted")));
}

}  // namespace
}  // namespace QZ::Net
