/*
 * Plays the game client against a practice server, over its HTTP endpoint and over websockets. A
 * test first tells the server how to answer, fail or delay a path, then sends a request through
 * Ask, which keeps the frames running until the reply is there. What the server took in is checked
 * by taking its recorded requests or paths, which also empties the record. Some tests bypass the
 * endpoint and write raw bytes to a TCP client, to send what the endpoint wouldn't.
 */
#include "practice/Server.h"

#include "core/bytes/Encoding.h"
#include "core/bytes/Hmac.h"
#include "core/bytes/QueryString.h"
#include "core/bytes/Uri.h"
#include "core/json/Dot.h"
#include "core/runtime/Time.h"
#include "engine/base/system/Files.h"
#include "engine/device/Folders.h"
#include "engine/testing/SceneTest.h"
#include "engine/testing/TestCertificate.h"
#include "gamedata/schema/Config.h"
#include "practice/Accounts.h"
#include "practice/Tables.h"
#include "service/EndPoint.h"
#include "service/net/TalkWebSocket.h"
#include "service/net/TcpClientFactory.h"

using namespace QZ;
using namespace QZ::Lumox;
using namespace std::literals;
using testing::ElementsAre;
using testing::HasSubstr;

namespace practice {
namespace {

class ServerTest : public SceneTest {
protected:
    /// Sends a request, and runs frames until the reply has arrived.
    Response Ask(const std::string& path, const Table& fields = {}, int retries = 0) {
        const auto request = endPoint->Post(path);
        request->AddData(fields);
        request->numRetries = retries;
        // Stays empty until the callback runs. If the frames end without a reply, a bare Response
        // for the request is returned, so the test fails at its own expectation.
        std::optional<Response> answer;
        endPoint->Service(request, [&](Response& response) { answer = response; });
        RunFramesUntil([&] { return answer.has_value(); }, 1);
        return answer.value_or(Response(request));
    }

    // Must be declared before endPoint, whose initializer reads the address and the key from it.
    // Members are destroyed in reverse order, so the endpoint also goes first.
    Server server;
    std::unique_ptr<EndPoint> endPoint = EndPoint::Create(server.GetAddress(), {.Key = server.GetConfig().ApiKey});
};

TEST_F(ServerTest, AnswersFromFilesAndAsItIsTold) {
    EXPECT_EQ(Dot::Bool("auth.device", Ask("/auth/init").result, false), true);
    // A placeholder that is the whole text keeps the type of the field, so id 7 comes back as a
    // number. Within a longer text it is written out, and the absent name becomes nothing: "Letter
    // 7 of ".
    server.Answer("/mail/receive", {{"id", "${request.id}"}, {"text", "Letter ${request.id} of ${request.name}"}});
    EXPECT_EQ(Ask("/mail/receive", {{"id", 7}}).result, Value(Table{{"id", 7.0}, {"text", "Letter 7 of "}}));
    // Placeholders work in field names too: id 7 creates the field "7", which the path
    // mails.7.hasRead then finds.
    server.Answer("/mail/read", {{"mails", Table{{"${request.id}", Table{{"hasRead", true}}}}}});
    EXPECT_TRUE(Dot::Bool("mails.7.hasRead", Ask("/mail/read", {{"id", 7}}).result, false));
    // A lambda's captures are const unless it is mutable, so the count sits behind a pointer.
    // Copies of the handler then also share it: the first request gets 1, the second 2.
    server.Answer("/mail/count", [count = std::make_shared<int>(0)](const ApiRequest&) { return ++*count; });
    Ask("/mail/count");
    EXPECT_EQ(Ask("/mail/count").number(), 2);

    // Replaces the answer that the same path got above.
    server.Fail("/mail/receive", "ID_BAG_FULL");
    const Response failed = Ask("/mail/receive", {}, 1);
    EXPECT_EQ(failed.error, Value("ID_BAG_FULL"));
    EXPECT_FALSE(failed.fatal);
    EXPECT_THAT(Ask("/mail/burn").localizedError(), HasSubstr("answers/mail/burn.json is missing"));
}

TEST_F(ServerTest, SpeaksTheLanguageOfTheClient) {
    // Both fields hold the same text, but only "title" is among the shown fields, so "model" must
    // stay English.
    server.Answer("/mail/read", {{"title", "Welcome!"}, {"model", "Welcome!"}});
    server.Fail("/shop/buy", "^Not enough gold");
    // The language is sent just once. The requests below don't carry it, so the server has to
    // remember it.
    Ask("/auth/init", {{"lang", "zh-CN"}});
    EXPECT_EQ(Ask("/mail/read").result, Value(Table{{"title", "欢迎！"}, {"model", "Welcome!"}}));
    EXPECT_EQ(Ask("/shop/buy").localizedError(), "金币不足");
    EXPECT_THAT(Ask("/config/fetch", {{"configs", List{"Scene"}}}).bytes, HasSubstr("港口"));
    // The search text is turned back into "Toran" before the placeholder is filled in. "model"
    // isn't a shown field, so the reply keeps the English name and reveals what the handler
    // received.
    server.Answer("/friend/search", {{"model", "${request.text}"}});
    EXPECT_EQ(Ask("/friend/search", {{"text", "托兰"}}).result, Value(Table{{"model", "Toran"}}));
}

TEST_F(ServerTest, HasAPhoneAccountWithTheGuestsHero) {
    ServeAccounts(server);
    const Value user = Ask("/user/login", {{"phone", "66800000000"}, {"securepwd", "practice"}}).result;
    // The login by phone hands out an id and a key, which the second login passes on as openId and
    // accessToken.
    const Table phone{{"openId", Dot::Find("id", user)}, {"accessToken", Dot::Find("oauth.openkey", user)}};
    const Value login =
        Ask("/auth/login", {{"authenticator", "tavorin"}, {"credentials", Table{{"tavorin", phone}}}}).result;
    const List heroes = Dot::Array("account.users", login);
    ASSERT_EQ(heroes.Size(), 1);
    EXPECT_EQ(Dot::String("name", heroes[0], ""), "Mira");

    ServeAccounts(server);
    // Gives the phone number itself and an empty token in place of the id and key from
    // /user/login, so this login has to fail.
    const Table unchecked{{"openId", "+66800000000"}, {"accessToken", ""}};
    EXPECT_EQ(Ask("/auth/login", {{"authenticator", "tavorin"}, {"credentials", Table{{"tavorin", unchecked}}}}).error,
              Value("ID_Account_ErrorPw"));
}

TEST_F(ServerTest, SendsTheTablesThatTheClientLacks) {
    const auto takeConfigs = [&](const Table& versions) {
        return Dot::Object("configs", Ask("/auth/accountData", {{"versions", versions}}).result);
    };
    // A client without versions lacks all tables, so this count changes whenever a table is added
    // or removed.
    const Table all = takeConfigs({});
    EXPECT_EQ(all.Size(), 14);
    // Shop has the current version and is left out. Versions are MD5 digests in hex, 32 characters
    // long, so "1" can't match and Vip is sent.
    const Table known{{"Shop", Dot::Find("Shop.version", all)}, {"Vip", "1"}};
    EXPECT_FALSE(takeConfigs(known).Contains("Shop"));
    EXPECT_TRUE(takeConfigs(known).Contains("Vip"));

    const Response fetched = Ask("/config/fetch", {{"configs", List{"Shop", "Vip"}}});
    // Points into the bytes of the reply, so "fetched" has to outlive it.
    const auto& entities = *VQ::DataCache::GetConfig(fetched.bytes.data())->Array();
    ASSERT_EQ(entities.size(), 2);
    EXPECT_EQ(entities[0]->Version()->str(), known["Shop"].ToText());
    EXPECT_EQ(entities[1]->Name()->str(), "Vip");
    EXPECT_EQ(entities[1]->Buffer()->size(), ReadTables("Vip").size());
}

TEST_F(ServerTest, DoesOnceWhatIsAskedAgainBecauseTheReplyGotLost) {
    // Each of the three failures uses up one attempt. With 3 retries there are 4 attempts, and the
    // last one gets the gold. The single path below shows that the repeats weren't recorded as new
    // requests.
    server.Drop("/mail/receive");
    server.CutOff("/mail/receive");
    server.SendStatus("/mail/receive", 503);
    server.Answer("/mail/receive", {{"gold", 5}});
    EXPECT_EQ(Ask("/mail/receive", {}, 3).result, Value(Table{{"gold", 5.0}}));
    EXPECT_THAT(server.TakePaths(), ElementsAre("/mail/receive"));
    TakeErrors();
}

TEST_F(ServerTest, LivesInTheTimeOfTheTest) {
    Ask("/util/ping");
    const int32_t start = Time::Now();
    EXPECT_EQ(Time::FromPosixTime(start).Year(), 2026);
    // Runs 24 frames of 3600 seconds, so 86400 seconds pass for the server and the client alike.
    // The pings before and after let the client take over the server's time.
    RunFrames(24, 3600);
    Ask("/util/ping");
    EXPECT_NEAR(Time::Now() - start, 24 * 3600, 60);
}

TEST_F(ServerTest, CanBeAwayAndSlow) {
    // The empty path stands for all paths, here for /util/ping. The time taken is in milliseconds.
    server.Delay("", 50ms);
    EXPECT_GE(Ask("/util/ping").timeTaken, 50);
    server.Stop();
    EXPECT_FALSE(Ask("/util/ping").sucessful);
    // The endpoint keeps its old address, so the server must come back on the same port.
    server.Start();
    EXPECT_TRUE(Ask("/util/ping").sucessful);
    TakeErrors();
}

TEST_F(ServerTest, RefusesWhatTheRealOneWould) {
    EXPECT_TRUE(Ask("/util/ping").sucessful);
    // Goes along with all later requests of this endpoint, which makes them part of the session
    // that is ended below.
    endPoint->AddData("stoken", Ask("/auth/login").hashtable().As<Table>()->Find("stoken")->ToText());
    EXPECT_TRUE(Ask("/util/ping").sucessful);
    const Table nonce{{"nonce", "0123456789abcdef01234567"}};
    // The same nonce passes once and is refused the second time, although nothing else in the
    // request differs.
    EXPECT_TRUE(Ask("/util/ping", nonce).sucessful);
    EXPECT_EQ(Ask("/util/ping", nonce).localizedError(), "the nonce was used before");
    EXPECT_EQ(Ask("/util/ping", {{"nonce", 1}}).localizedError(), "there is no nonce");
    server.EndSessions();
    EXPECT_EQ(Ask("/util/ping").localizedError(), "the session has ended");
    // The new endpoint has neither the right key nor the stoken. The reply names the signature, so
    // that is checked before a session is missed.
    endPoint = EndPoint::Create(server.GetAddress(), {.Key = "another"});
    EXPECT_EQ(Ask("/util/ping").localizedError(), "the signature is wrong");
}

TEST_F(ServerTest, TellsStrangersNothingAndOutlivesThem) {
    // A file that exists, but outside the folder of answers. It must be reported as missing just
    // like one that doesn't exist.
    const std::string file = GetFolders().cache / "letter";
    WriteFile(file + ".json", R"({"text": "secret"})");
    EXPECT_THAT(Ask("/" + file).localizedError(), HasSubstr("is missing"));

    const std::string handshake = "GET / HTTP/1.1\r\nSec-WebSocket-Key: a\r\nSec-WebSocket-Protocol: ";
    const auto call = [&](const std::string& bytes) {
        const auto client = Net::TcpClientFactory::Create(false);
        // On failure this returns from the lambda alone, not from the test, and it compiles only
        // because the lambda returns nothing.
        ASSERT_TRUE(client->Connect("127.0.0.1", Uri(server.GetAddress()).Port(), 5000));
        client->Write(bytes);
        client->Close();
    };
    call("HELLO\r\n\r\n");
    // Asks for a websocket protocol that is neither push nor chat.
    call(handshake + "io.lumox.miner\r\n\r\n");
    // Hangs up in the middle of a frame's length.
    call(handshake + "io.lumox.push\r\n\r\n\x81\xfe\x01");
    RunFramesUntil([&] { return !TakeErrors().empty(); });

    // Empties the record, so that the wait below ends with the news request and not with an
    // earlier one.
    server.TakeRequests();
    // This time still fits into 64 bits but lies far beyond any real date. The year checked below
    // shows that the server's clock didn't follow it.
    call("GET /public/news?ts=9000000000000000000 HTTP/1.1\r\n\r\n");
    RunFramesUntil([&] { return !server.TakeRequests().empty(); });
    EXPECT_TRUE(Ask("/util/ping").sucessful);
    EXPECT_LT(Time::FromPosixTime(Time::Now()).Year(), 2028);
}

TEST_F(ServerTest, WantsOneRequestAfterTheOther) {
    // Keeps the first request unanswered long enough for the second to arrive.
    server.Delay("/util/ping", 10s);
    // The signed text has the method, the host and the path on lines of their own, and the host
    // must equal the one in the header below. Base64 can contain "+", "/" and "=", so the
    // signature is escaped for the query.
    std::string signature = Encoding::ToBase64String(Hmac::Sha1("practice").Hash("GET\n127.0.0.1\n/util/ping\n\n"));
    const auto client = Net::TcpClientFactory::Create(false);
    ASSERT_TRUE(client->Connect("127.0.0.1", Uri(server.GetAddress()).Port(), 5000));
    client->Write("GET /util/ping?sig=" + QueryString::Escape(signature) + " HTTP/1.1\r\nHost:127.0.0.1\r\n\r\n");
    // Without this wait, the next request could reach the server before this one.
    RunFramesUntil([&] { return !server.TakeRequests().empty(); });
    EXPECT_EQ(Ask("/auth/init").localizedError(), "the one before wasn't answered yet");
    // Hanging up ends the wait for the first reply, so the next request is accepted without
    // sitting out the 10 seconds.
    client->Close();
    EXPECT_TRUE(Ask("/auth/init").sucessful);
}

/// Collects the texts from websockets, which run on other threads.
class Heard {
public:
    void Add(const std::string& text) {
        const std::lock_guard guard(lock);
        texts.push_back(text);
    }
    size_t Count() {
        const std::lock_guard guard(lock);
        return texts.size();
    }
    // Leaves the list empty, so that each wait counts from zero again.
    std::vector<std::string> Take() {
        const std::lock_guard guard(lock);
        return std::exchange(texts, {});
    }

private:
    std::mutex lock;
    std::vector<std::string> texts;
};

TEST_F(ServerTest, TalksOverWebsockets) {
    const TestCertificate certificate({.name = "game"});
    Net::TcpClientFactory::AddCertificate(certificate.GetDer());
    // The first round is unencrypted, the second uses TLS with the certificate that the client was
    // given above.
    for (const TlsContext& tls : {TlsContext(), certificate.MakeTlsContext()}) {
        Server server({.tls = tls});
        // Declared before the sockets, so that it is destroyed after them. Their callbacks write
        // to it from other threads.
        Heard heard;
        const auto take = [&](size_t count) {
            RunFramesUntil([&] { return heard.Count() >= count; });
            return heard.Take();
        };
        const std::string address = "ws" + server.GetAddress().substr(4);

        // Nobody is connected yet, so the text has to wait for the first client. Its 200
        // characters exceed the 125 that fit into a frame's short length, so the longer form is
        // covered too.
        server.Push("MailBoxManager", "sync", std::string(200, 'x'));
        Net::WebSocket push;
        push.OnMessage.Add(&heard, &Heard::Add);
        push.ConnectAsync(Uri(address + "/push"), "io.lumox.push");
        EXPECT_THAT(take(1), ElementsAre(HasSubstr(R"({"component":"MailBoxManager","message":"sync","payload":"xx)")));
        push.SendUTF8(R"(["2"])");
        RunFramesUntil([&] { return server.TakeRequests().size() == 1; });

        Net::TalkWebSocket chat;
        chat.OnAsync.Add([&](const std::string&, const Value& said) { heard.Add(Dot::String("0.text", said, "")); });
        chat.ConnectAsync(Uri(address + "/chat"), "io.lumox.chat");
        chat.RPC("send", {"world_1", "hello", Table()},
                 [&](const std::string& error, const Value&) { heard.Add("!" + error); });
        // The call's reply comes first, as "!" with an empty error, then the message itself.
        EXPECT_THAT(take(2), ElementsAre("!", "hello"));
        server.Chat({Table{{"text", "bye"}}});
        EXPECT_THAT(take(1), ElementsAre("bye"));
    }
}

TEST_F(ServerTest, PushesToTheClientsOfAPlayer) {
    // The reply to the login contains the query for the push address, which ties the socket to the
    // client that logged in.
    server.Answer("/auth/accountData", {{"user", Table{{"uid", "${request.uid}"}}}, {"push", "?stoken=${client}"}});
    const Table news{{"component", "MailBoxManager"}, {"message", "For ${request.uid}"}};
    server.Answer("/tell", {{"@players", Table{{"${request.uid}", Table{{"@async", List{news}}}}}}});
    Heard heard[2];
    Net::WebSocket sockets[2];
    for (const int player : {0, 1}) {
        // Different stokens make one endpoint act as two clients. Player 0 gets uid 1 and player 1
        // gets uid 2.
        endPoint->AddData("stoken", ToText(player));
        const Value login = Ask("/auth/accountData", {{"uid", player + 1}}).result;
        const std::string address = "ws" + server.GetAddress().substr(4) + "/push" + Dot::String("push", login, "");
        sockets[player].OnMessage.Add(&heard[player], &Heard::Add);
        sockets[player].ConnectAsync(Uri(address), "io.lumox.push");
    }
    // Both requests carry the stoken of the second player, and the uids come in reverse order. The
    // texts therefore arrive correctly only if they are sent by uid, not to the asker or in order
    // of connection.
    for (const int uid : {2, 1}) Ask("/tell", {{"uid", uid}});
    RunFramesUntil([&] { return heard[0].Count() > 0 && heard[1].Count() > 0; });
    EXPECT_THAT(heard[0].Take(), ElementsAre(HasSubstr("For 1")));
    EXPECT_THAT(heard[1].Take(), ElementsAre(HasSubstr("For 2")));
}

}  // namespace
}  // namespace practice
