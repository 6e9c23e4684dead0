/*
 * Drives clients from the factory against real servers on the loopback interface, with a resolver
 * that replaces DNS. OverBoth runs a script over a plain and then over an encrypted connection, so
 * both must behave alike towards the caller. The other tests cover the way to a connection: the
 * choice of address, the reported failure, the trust in certificates and the end of the thread.
 * Logged errors are fetched with TakeErrors, often to tell apart failures that share a code.
 */
#include "engine/assets/Resources.h"
#include "engine/base/system/Files.h"
#include "engine/base/system/Thread.h"
#include "engine/device/Folders.h"
#include "engine/testing/SceneTest.h"
#include "engine/testing/TcpServer.h"
#include "engine/testing/TestCertificate.h"
#include "service/net/DNS.h"
#include "service/net/Reader.h"
#include "service/net/TcpClientFactory.h"

#include <future>
#include <semaphore>

using testing::ElementsAre;
using testing::HasSubstr;
using Connection = engine::TcpServer::Connection;

namespace QZ::Net {
namespace {

class TcpClientTest : public SceneTest {
protected:
    /// All hosts are this machine.
    TcpClientTest() {
        // Replaces the lookup for the name game.test, which the tests connect to.
        DNS::SetResolver([](const std::string&) { return DNS::Addresses{"127.0.0.1"}; });
    }

    static std::unique_ptr<ITcpClient> Connect(const TcpServer& server, bool isSecure = false) {
        auto client = TcpClientFactory::Create(isSecure);
        EXPECT_TRUE(client->Connect("game.test", server.GetPort(), 5000));
        return client;
    }

    /// Runs the test over a plain connection and over an encrypted one.
    static void OverBoth(std::function<void(Connection&)> serve, std::function<void(ITcpClient&)> test) {
        const TestCertificate certificate({.name = "game"});
        // The certificate doesn't name game.test, and needn't: being in the store itself is enough
        // for the handshake.
        TcpClientFactory::AddCertificate(certificate.GetDer());
        for (const bool isSecure : {false, true}) {
            SCOPED_TRACE(isSecure ? "encrypted" : "plain");
            TcpServer server(serve, isSecure ? certificate.MakeTlsContext() : nullptr);
            // The client is a temporary that is destroyed at the end of this statement, and so
            // before the server.
            test(*Connect(server, isSecure));
        }
    }
};

TEST_F(TcpClientTest, CarriesBytesBothWays) {
    const std::string much(3'000'000, 'x');
    // The server sends nothing until it has everything, so the client can rely on finding no data
    // before it writes.
    OverBoth([&](Connection& connection) { connection.Send(connection.Take(much.size()) + "!"); },
             [&](ITcpClient& client) {
                 EXPECT_TRUE(client.Connected());
                 EXPECT_FALSE(client.DataAvailable());
                 char none;
                 EXPECT_EQ(client.Read({&none, 1}), 0) << "reading never waits";
                 client.Write(much);
                 // Compares inside EXPECT_TRUE, so a failure doesn't print three million
                 // characters.
                 EXPECT_TRUE(Reader(client).Read(much.size() + 1) == much + "!");
             });
}

TEST_F(TcpClientTest, GivesAllThatCameBeforeTheEnd) {
    OverBoth([](Connection& connection) { connection.Send("bye"); },
             [](ITcpClient& client) {
                 Reader reader(client);
                 EXPECT_EQ(reader.Read(2), "by");
                 // The "e" is still buffered, so the client counts as connected even if the server
                 // has already closed. After that byte is read, the orderly end shows as an empty
                 // text from ReadSome, while Read(1) throws because it was promised a byte.
                 EXPECT_TRUE(client.Connected());
                 EXPECT_EQ(reader.Read(1), "e");
                 EXPECT_EQ(reader.ReadSome(), "");
                 EXPECT_FALSE(client.Connected());
                 EXPECT_THROW(reader.Read(1), NetworkError);
             });
}

TEST_F(TcpClientTest, NoticesWhenTheNetworkGoesAway) {
    OverBoth(
        [](Connection& connection) {
            // Waits for a byte from the client, so that the break comes after the handshake and
            // not during it.
            connection.Take(1);
            connection.BreakOff();
        },
        [](ITcpClient& client) {
            client.Write("x");
            // Unlike an orderly end, which gives an empty text, a broken connection must throw.
            EXPECT_THROW(Reader(client).ReadSome(), NetworkError);
            EXPECT_FALSE(client.Connected());
            EXPECT_THROW(client.Write("x"), NetworkError);
        });
}

TEST_F(TcpClientTest, GivesUpOnAPeerThatDoesNothing) {
    std::binary_semaphore hasGivenUp(0);
    // The server neither reads nor writes, but keeps the connection open for up to ten seconds, so
    // that the client meets its own timeouts and not the end of the connection. The semaphore is
    // taken once in each run, and so is free again for the encrypted one.
    OverBoth([&](Connection&) { EXPECT_TRUE(hasGivenUp.try_acquire_for(std::chrono::seconds(10))); },
             [&](ITcpClient& client) {
                 client.ReadTimeout = client.WriteTimeout = 20;
                 EXPECT_THROW(Reader(client).Read(1), NetworkError);
                 // Far more than the socket buffers hold, so the write gets stuck and has to wait
                 // for a peer that doesn't read.
                 EXPECT_THROW(client.Write(std::string(50'000'000, 'x')), NetworkError);
                 hasGivenUp.release();
             });
}

TEST_F(TcpClientTest, GivesUpOnDataThatDripInForTooLong) {
    const auto drip = [](Connection& connection) {
        // One byte per millisecond keeps any single wait short, so only the reader's overall
        // deadline can stop it. The 5000 bytes would take at least five seconds. Send fails once
        // the client is gone, which ends the loop early.
        for (int i = 0; i < 5000 && connection.Send("x"); ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    };
    OverBoth(drip, [](ITcpClient& client) {
        Reader reader(client, {}, std::chrono::steady_clock::now() + std::chrono::milliseconds(20));
        try {
            // One byte more than the server ever sends, so this can't succeed, however slow the
            // machine is.
            reader.Read(5001);
            ADD_FAILURE() << "more than was sent";
        } catch (const NetworkError& error) {
            EXPECT_STREQ(error.what(), "Read Timed out");
        }
    });
}

TEST_F(TcpClientTest, TriesTheNextAddressAndRemembersIt) {
    // Although it is listed second, ::1 is tried first, and the server doesn't listen there.
    DNS::SetResolver([](const std::string&) { return DNS::Addresses{"127.0.0.1", "::1"}; });
    TcpServer server([](Connection& connection) { connection.WaitForEnd(); });
    const auto client = Connect(server);

    // A later success doesn't reset the error, so it still tells about the refused address.
    EXPECT_EQ(client->Error(), NetworkFailure::CannotConnectToHost) << "the first address refused";
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Failed to connect to ::1:")));
    // The address that worked now comes first, so the next connection doesn't begin with ::1.
    EXPECT_THAT(DNS::Lookup("game.test"), ElementsAre("127.0.0.1", "::1"));
}

/// Takes no more connections: its queue is full.
class BusyServer {
public:
    BusyServer() {
        // The port stays zero, so the system picks a free one, and getsockname below finds out
        // which.
        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        auto* plain = reinterpret_cast<sockaddr*>(&address);
        bind(sockets[0], plain, size);
        // With a backlog of zero, Linux still queues one connection. The second socket takes that
        // place and nobody accepts it, so further attempts get no answer and stay pending.
        listen(sockets[0], 0);
        getsockname(sockets[0], plain, &size);
        port = ntohs(address.sin_port);
        connect(sockets[1], plain, size);
    }
    ~BusyServer() {
        for (const int socket : sockets) close(socket);
    }
    int port;

private:
    // Initialized before the constructor's body runs, which uses both: the first listens, the
    // second fills the queue.
    const int sockets[2] = {socket(AF_INET, SOCK_STREAM, 0), socket(AF_INET, SOCK_STREAM, 0)};
};

TEST_F(TcpClientTest, SaysWhyItCannotConnect) {
    const BusyServer busy;
    const auto client = TcpClientFactory::Create(false);
    // The connection stays in progress, so Wait runs out after 50 ms. This path logs nothing,
    // which is why only the refused connection shows up in the errors below.
    EXPECT_FALSE(client->Connect("game.test", busy.port, 50));
    EXPECT_EQ(client->Error(), NetworkFailure::TimedOut);

    EXPECT_FALSE(client->Connect("game.test", 1, 5000));
    EXPECT_EQ(client->Error(), NetworkFailure::CannotConnectToHost);
    EXPECT_THAT(TakeErrors(), ElementsAre("Failed to connect to 127.0.0.1:1"));

    // Accepts the TCP connection but doesn't speak TLS, so the failure comes from the handshake,
    // whose message is "no answer" because the stream was still waiting.
    const TcpServer silent([](Connection& connection) { connection.WaitForEnd(); });
    const auto secure = TcpClientFactory::Create(true);
    EXPECT_FALSE(secure->Connect("game.test", silent.GetPort(), 50));
    EXPECT_EQ(secure->Error(), NetworkFailure::SecureConnectionFailed);
    EXPECT_THAT(TakeErrors(), ElementsAre("ssl connect failed game.test: no answer"));

    // The failed attempt on port 1 made Connect clear the host, so this new resolver is asked and
    // its empty list counts. With the old address kept, the error would be CannotConnectToHost
    // again.
    DNS::SetResolver([](const std::string&) { return DNS::Addresses(); });
    EXPECT_FALSE(client->Connect("game.test", 1, 5000)) << "the address that failed is forgotten";
    EXPECT_EQ(client->Error(), NetworkFailure::DNSLookupFailed);
    EXPECT_THAT(TakeErrors(), testing::SizeIs(2));
}

TEST_F(TcpClientTest, TrustsKnownServersAndThoseThatKnownAuthoritiesVouchFor) {
    const TestCertificate authority({.name = "authority", .isAuthority = true});
    const TestCertificate expired({.name = "old", .isAuthority = true, .firstDay = -9, .lastDay = -1});
    const TestCertificate stranger({.name = "stranger", .isAuthority = true});
    // Wrong in both name and dates, so that only its own place in the store can make it trusted.
    const TestCertificate pinned({.name = "pinned", .host = "DNS:other.test", .firstDay = -9, .lastDay = -1});
    // The stranger is left out, so chains that end with it must be refused.
    for (const auto* known : {&authority, &expired, &pinned}) TcpClientFactory::AddCertificate(known->GetDer());

    const std::string host = "DNS:game.test";
    const TestCertificate middle({.name = "middle", .isAuthority = true, .issuer = &authority});
    // Signed by a trusted authority but not an authority itself, so it must not vouch for others.
    const TestCertificate customer({.name = "customer", .host = host, .issuer = &authority});
    struct Case {
        std::string name;
        TestCertificate::Options own;
        std::vector<const TestCertificate*> chain;
        std::string refusal;
    };
    // Each case gives the server's own certificate, the chain it sends along, and a part of the
    // expected refusal, empty if it is trusted. "Beside a known one" sends the trusted authority
    // although the stranger signed the certificate: a known certificate in the chain doesn't help
    // unless it is linked by signature. The last case has valid signatures up to the authority,
    // but one signer wasn't allowed to sign.
    const std::vector<Case> cases{
        {"signed by an authority", {.host = host, .issuer = &authority}, {&authority}, ""},
        {"signed through another one", {.host = host, .issuer = &middle}, {&middle, &authority}, ""},
        {"for another host", {.host = "DNS:other.test", .issuer = &authority}, {&authority}, "hostname mismatch"},
        {"expired", {.host = host, .issuer = &authority, .lastDay = 0}, {&authority}, "certificate has expired"},
        {"not valid yet",
         {.host = host, .issuer = &authority, .firstDay = 1},
         {&authority},
         "certificate is not yet valid"},
        {"authority expired", {.host = host, .issuer = &expired}, {&expired}, "certificate has expired"},
        {"signed by itself", {.host = host}, {}, "self-signed certificate"},
        {"signed by a stranger", {.host = host, .issuer = &stranger}, {&stranger}, "self-signed certificate"},
        {"beside a known one", {.host = host, .issuer = &stranger}, {&authority}, "unable to get local issuer"},
        {"signed by a mere customer", {.host = host, .issuer = &customer}, {&customer, &authority}, "invalid CA"},
    };
    const auto connect = [](const TestCertificate& own, const std::vector<const TestCertificate*>& chain) {
        // A new server for each call, because the certificate and its chain are fixed in the TLS
        // context.
        const TcpServer server([](Connection& connection) { connection.WaitForEnd(); }, own.MakeTlsContext(chain));
        const auto client = TcpClientFactory::Create(true);
        const bool isTrusted = client->Connect("game.test", server.GetPort(), 5000);
        EXPECT_EQ(client->Error(), isTrusted ? NetworkFailure::None : NetworkFailure::SecureConnectionFailed);
        return isTrusted;
    };
    EXPECT_TRUE(connect(pinned, {})) << "a known server may be called otherwise, and be out of date";
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(connect(TestCertificate(c.own), c.chain), c.refusal.empty());
        if (c.refusal.empty()) continue;
        // A refusal leaves two entries: the alert about the certificate, then the line from
        // Handshake, which carries the reason that tells the cases apart.
        EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("NotifyAlertRaised,2,42,bad certificate"),
                                              HasSubstr("ssl connect failed game.test: " + c.refusal)));
    }
}

TEST_F(TcpClientTest, LoadsTheFirstCertificateOfEachText) {
    const TestCertificate first({.name = "first"}), second({.name = "second"});
    const auto folder = GetFolders().cache / "packaged";
    // Both certificates are in one text, joined by "\r\n", so this also covers mixed line ends.
    // The two texts after it hold no certificate, and must not keep this one from loading.
    ASSERT_TRUE(WriteFile(folder / "Crypto/Certs/game.txt", first.GetPem() + "\r\n" + second.GetPem()));
    ASSERT_TRUE(WriteFile(folder / "Crypto/Certs/broken.txt", "-----BEGIN CERTIFICATE-----\nAAAA\n"));
    ASSERT_TRUE(WriteFile(folder / "Crypto/Certs/none.txt", "?"));
    AddAssetFolder(folder);
    TcpClientFactory::LoadCertStore("Crypto/Certs");
    EXPECT_THAT(TakeErrors(), testing::Each(HasSubstr("Failed to load certificate")));

    for (const auto* certificate : {&first, &second}) {
        const TcpServer server([](Connection&) {}, certificate->MakeTlsContext());
        // Expects success for the first certificate only; the second was in the same text but must
        // stay unknown.
        EXPECT_EQ(TcpClientFactory::Create(true)->Connect("game.test", server.GetPort(), 5000), certificate == &first);
    }
    EXPECT_THAT(TakeErrors(), testing::Each(HasSubstr("certificate verify failed")));
}

TEST_F(TcpClientTest, EndsWithItsThread) {
    std::promise<void> reached;
    const TcpServer silent([&](Connection& connection) {
        // The client greets as soon as it is connected.
        connection.Receive();
        reached.set_value();
        connection.WaitForEnd();
    });
    std::chrono::steady_clock::time_point start;
    {
        const Thread thread("test",
                            [&] { TcpClientFactory::Create(true)->Connect("game.test", silent.GetPort(), 60'000); });
        reached.get_future().wait();
        // Taken just before the block ends, where the thread object is destroyed while Connect is
        // still waiting.
        start = std::chrono::steady_clock::now();
    }
    // Half of the 60-second timeout, so staying below it shows that the stop request ended the
    // wait. The wide margin allows for slow machines.
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(30));
}

}  // namespace
}  // namespace QZ::Net
