#include "account/UIAccountController.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "playerdata/tree/DataLookupLumoxManager.h"
#include "service/EndPoint.h"
#include "service/Hub.h"
#include "service/Response.h"
#include "shell/boot/GameEngine.h"
#include "ui/common/messages/MessageTemplate.h"
#include "ui/common/messages/MessageTemplateManager.h"

#include <utility>

namespace game::UIAccountController {

using namespace QZ;

namespace {

struct Outcome {
    bool isSuccess = false;
    /// Empty when the server wasn't reached.
    std::string message;
};

Global<bool> isRequesting;

void ShowTip(const std::string& textOrId) {
    MessageTemplateManager::ShowMessage(eMessageUIType::FloatingText, textOrId);
}

void Send(std::string_view path, const Table& fields, const Action<const Outcome&>& done) {
    if (std::exchange(*isRequesting, true)) return;
    auto request = Lumox::EndPoint::Create(GetServerAddress())->Post(path);
    request->AddData(fields);
    const auto onReply = [done](Lumox::Response& response) {
        *isRequesting = false;
        const std::string message = Dot::String("", response.msg, "");
        Debug::Log("YQLogin.msg:{0}", message);
        const bool isSuccess = response.sucessful && message == "OK";
        // An "OK" beside an error must not reach a caller who goes by the message.
        const Outcome outcome{isSuccess, isSuccess || message != "OK" ? message : ""};
        if (!isSuccess && !response.dropped)
            ShowTip(outcome.message.empty() ? "ID_Account_NetworkEx" : outcome.message);
        done(outcome);
    };
    // Through the game's endpoint, so that all steps of a flow carry the same session cookie.
    DataLookupLumoxManager::Instance().Service(std::move(request), onReply, false);
}

}  // namespace

bool IsRequesting() {
    return *isRequesting;
}

std::string GetServerAddress() {
    if (GameEngine::IsAvailable()) return GameEngine::Instance().AuthServerAddress;
    return Lumox::Hub::Instance().ApiEndPoint().Url;
}

void Forgetpassword(const std::string& phone, const Action<const std::string&>& callback, bool isShowSuccessTips) {
    Send("/user/forgetpassword", {{"phone", phone}}, [=](const Outcome& outcome) {
        if (outcome.isSuccess && isShowSuccessTips) ShowTip("ID_Account_CheckVFCode");
        if (!outcome.message.empty()) callback(outcome.message);
    });
}

void ForgetpasswordVerify(const std::string& phone, const std::string& rcode, const Action<bool>& callback,
                          bool isShowSuccessTips) {
    Send("/user/forgetpasswordVerify", {{"phone", phone}, {"rcode", rcode}}, [=](const Outcome& outcome) {
        if (outcome.isSuccess && isShowSuccessTips) ShowTip("ID_Account_CheckSc");
        callback(outcome.isSuccess);
    });
}

void Modifypassword(const std::string& phone, const std::string& originpwd, const std::string& securepwd,
                    const Action<>& callback, bool isShowSuccessTips) {
    const Table fields{{"phone", phone}, {"originpwd", originpwd}, {"securepwd", securepwd}};
    Send("/user/modifypassword", fields, [=](const Outcome& outcome) {
        if (!outcome.isSuccess) return;
        if (isShowSuccessTips) ShowTip("ID_Account_ModifyPWSc");
        callback();
    });
}

}  // namespace game::UIAccountController
