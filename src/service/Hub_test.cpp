#include "service/Hub.h"

#include "engine/base/Describe.h"
#include "engine/testing/HttpServer.h"
#include "engine/testing/SceneTest.h"
#include "service/LumoxAPI.h"

using namespace engine;

namespace QZ::Lumox {

namespace {

using testing::ElementsAre;

class MailAPI : public LumoxAPI {
public:
    void ReceiveGift(int64_t mailId, const DataHandler& done) {
        Post("/mailbox/receiveGift", {{"mailId", mailId}}, done);
    }
};

class MailManager : public SubSystem {
    MANAGER(MailManager, SubSystem)
public:
    MailAPI Api;
};
DESCRIBE_MEMBERS(MailManager)

class HubTest : public SceneTest {
protected:
    HttpServer server{[this](const HttpServer::Request&) {
        return HttpServer::Reply{.body = reply, .headers = {"Content-Type: application/json"}};
    }};
    std::string reply = "{}";
};

TEST_F(HubTest, LetsAManagersRequestClassTalkToTheServer) {
    reply = R"({"result": {"gold": 5}})";
    Hub::Create(
        {.ApiEndpoint = server.GetAddress(), .ApiKey = "key", .Managers = {}, .GameComponents = {"MailManager"}});
    Value result;
    MailManager::Instance().Api.ReceiveGift(7, [&](const Value& data) { result = data; });
    RunFramesUntil([&] { return bool(result); });
    EXPECT_EQ(result, Value(Table{{"gold", 5.0}}));
}

}  // namespace

}  // namespace QZ::Lumox
