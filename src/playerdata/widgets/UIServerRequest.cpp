/*
 * Builds a request from the template's parameters, sends it through DataLookupLumoxManager and
 * tidies up when the reply arrives. A click, the start or a changed selection leads to
 * SendRequest, and screens call SendWith; both end in Send, which holds back duplicates, counts
 * waiting replies and blocks input. The reply's handler undoes this even if the widget is gone.
 */
#include "playerdata/widgets/UIServerRequest.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "gamedata/Messages.h"
#include "playerdata/tree/DataID.h"
#include "playerdata/tree/DataLookupLumoxManager.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "service/Hub.h"
#include "service/LumoxAPI.h"
#include "service/PaidAPI.h"

namespace game {

DESCRIBE_MEMBERS(ServerParameter, name, parameter, dataIDParameter)
DESCRIBE_MEMBERS(SendOnLookupDataUpdatedEntry, Empty, NotEmpty)
DESCRIBE_MEMBERS(UIServerRequest, API, Method, parameters, cacheData, SendOnClick, SendOnStart, SendOnLookupDataUpdated,
                 DisableUIInputDuringRequest, onSendRequest, onResponse, SendRequest)

/// After a lost reply the session can't go on: the requests that waited behind it were dropped.
static void EndLostSession(const QZ::Lumox::Response& response) {
    auto& hub = QZ::Lumox::Hub::Instance();
    // The screen may have ended it already.
    const bool isRunning = hub.State() == QZ::Lumox::HubState::Connected;
    if (response.fatal && isRunning) hub.FatalError(response.localizedError());
}

void UIServerRequest::OnStarted() {
    // Shows the bound values and so calls OnLookupUpdate. isStartComplete is still false, so the
    // first selection is remembered without sending a request.
    DataLookup::OnStarted();
    if (SendOnStart) SendRequest();
    isStartComplete = true;
}

void UIServerRequest::OnClick() {
    auto* button = GetSceneObject().Get<Button>();
    const bool isOff = button && !button->IsClickable();
    if (SendOnClick && !isOff) SendRequest();
}

void UIServerRequest::OnLookupUpdate(const std::string& dataID, const Value& value) {
    if (!AreDataIDEqual(dataID, DefaultDataID())) return;
    // A value that isn't a text, such as a table or null, counts as an empty selection.
    auto* selected = value.As<std::string>();
    const std::string text = selected ? *selected : "";
    if (AreDataIDEqual(text, cachedSelectedData)) return;
    // Remembered even if nothing is sent, so that the next update is compared with the latest
    // text.
    cachedSelectedData = text;
    const bool isWanted = text.empty() ? SendOnLookupDataUpdated.Empty : SendOnLookupDataUpdated.NotEmpty;
    if (isStartComplete && isWanted) SendRequest();
}

std::shared_ptr<QZ::Lumox::Request> UIServerRequest::CreateRequest() {
    auto& endPoint = DataLookupLumoxManager::Instance().EndPoint();
    auto request = Method == MethodValue::POST ? endPoint.Post("/" + API) : endPoint.Get("/" + API);
    for (const auto& [name, parameter, dataIDParameter, isGiven] : parameters) {
        if (!parameter.empty() && !dataIDParameter.empty()) {
            QZ::Debug::LogWarning(
                "Parameter {0} has both parameter and dataIDParameter assigned. dataIDParameter will be ignored", name);
        }
        // isGiven lets a screen send an empty text. If it passes null instead, the text is empty
        // and unmarked, and the value at dataIDParameter is used.
        const bool isText = isGiven || !parameter.empty();
        const Value value = isText ? Value(parameter) : GetLookupData<Value>(dataIDParameter);
        // A query string can't express null.
        if (value || request->isPost()) request->AddData(name, value);
    }
    return request;
}

void UIServerRequest::SendRequest() {
    Send(false);
}

void UIServerRequest::SendWith(const std::vector<Value>& values) {
    // Checked before the loop, so a refused call leaves the parameters as they were. With fewer
    // values, the remaining parameters keep theirs.
    if (values.size() > parameters.size()) {
        QZ::Debug::LogError("{0} isn't sent: its template names {1} parameters, but there are {2} values", GetLogName(),
                            parameters.size(), values.size());
        return;
    }
    for (size_t i = 0; i < values.size(); ++i) {
        // Values are sent as text, so 3 becomes "3". They stay in the parameters, and a later
        // SendRequest or the retry of CheckResponse sends them again.
        parameters[i].parameter = values[i].ToText();
        parameters[i].isGiven = !values[i].IsNone();
    }
    Send(true);
}

bool UIServerRequest::CheckResponse(const QZ::Lumox::Response& response) {
    constexpr int32_t kHasFailed = 901018;
    if (response.sucessful || response.dropped) return response.sucessful;
    if (response.fatal) {
        QZ::Lumox::Hub::Instance().FatalError(response.localizedError());
        return false;
    }
    const auto sendAgain = [this](int32_t button) {
        // CreateRequest runs again here, so paths are read anew and may give other values than the
        // first time.
        if (button == 0) Send(true);
    };
    ShowMessage(kHasFailed, {}, {this, sendAgain});
    return false;
}

void UIServerRequest::Send(bool showsBusy) {
    auto request = CreateRequest();
    // Input is blocked for 30 seconds at most, and a second press mustn't buy twice. Equal requests of two widgets are
    // both sent, since each waits for its own reply.
    const Table own{{"widget", static_cast<int64_t>(engine::Life(this).Hash())}, {"fields", request->data()}};
    // The key holds the widget and the fields: a second request for id 7 is held back while the
    // first one waits, but one for id 8 goes out.
    const auto payment = QZ::Lumox::Payment::Begin(API, own);
    // Nothing has been counted or blocked yet, so there is nothing to undo. onResponse isn't
    // called for this attempt.
    if (!payment) return;
    ++pendingReplies;
    // Copied, because the reply must undo what was done here even if the field changes meanwhile.
    const bool blocksInput = DisableUIInputDuringRequest;
    if (blocksInput) GetWidgetHooks().blockInput(InputBlockReason::UI_SERVER_REQUEST, 30);
    Guarded(GetLogName(), [&] { onSendRequest(); });
    if (showsBusy) QZ::Lumox::LumoxAPI::BusyHandler()(true);
    // Input must be unblocked even if the screen has closed meanwhile.
    const auto finish = [payment, self = Ref(this), blocksInput, showsBusy,
                         isMerged = cacheData](QZ::Lumox::Response& response) {
        // Ended before onResponse, whose handler may want to send the same request again.
        payment->End();
        if (showsBusy) QZ::Lumox::LumoxAPI::BusyHandler()(false);
        if (self) {
            // Lowered first, so that IsWaiting no longer counts this request when onResponse runs.
            --self->pendingReplies;
            Guarded(self->GetLogName(), [&] { self->onResponse(response); });
        } else if (response.sucessful && response.hashtable() && !isMerged) {
            // The screen would have merged it. Without it, the player would miss the reward.
            DataLookupLumoxManager::Instance().HandleIncomingData(*response.result.As<Table>());
        }
        // Uses the captured copy rather than the widget, which onResponse may have destroyed.
        if (blocksInput) GetWidgetHooks().unblockInput(InputBlockReason::UI_SERVER_REQUEST);
        EndLostSession(response);
    };
    DataLookupLumoxManager::Instance().Service(std::move(request), finish, cacheData);
}

}  // namespace game
