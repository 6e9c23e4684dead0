#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"
#include "playerdata/widgets/DataLookup.h"
#include "service/Response.h"

#include <memory>
#include <string>
#include <vector>

namespace game {

ENUM(MethodValue, POST = 0, GET)

/// A field of a request: a constant text, or the value at a path of the player's data.
struct ServerParameter {
    DESCRIBE_RECORD(ServerParameter)

    std::string name;
    std::string parameter;
    std::string dataIDParameter;
    /// A screen has set the text, which may be empty.
    bool isGiven = false;
};

/// True if the request is sent when the text at the default path was removed, and when it has changed.
struct SendOnLookupDataUpdatedEntry {
    DESCRIBE_RECORD(SendOnLookupDataUpdatedEntry)

    bool Empty = false;
    bool NotEmpty = false;
};

/// A request to the game server that a template defines: for a button, for a screen that fetches its data, or for a
/// selection. The reply is merged into the player's data, so the widgets that are bound to it show it.
class UIServerRequest : public DataLookup {
    DESCRIBE(UIServerRequest, DataLookup)
public:
    /// The path without the leading "/".
    std::string API;
    MethodValue Method = MethodValue::POST;
    std::vector<ServerParameter> parameters;
    /// False if the screen merges the reply into the player's data itself. If the screen has closed meanwhile, the
    /// reply is merged all the same.
    bool cacheData = true;

    bool SendOnClick = false;
    bool SendOnStart = false;
    SendOnLookupDataUpdatedEntry SendOnLookupDataUpdated;
    /// Blocks touches until the reply arrives.
    bool DisableUIInputDuringRequest = true;

    Handlers onSendRequest;
    /// Called with the reply, also if the request has failed.
    Delegate<void(QZ::Lumox::Response&)> onResponse;

    void SendRequest();
    /// For screens that set the parameters: sends the request with these values for its first ones. The busy spinner is
    /// shown until the reply arrives.
    void SendWith(const std::vector<Value>& values);
    /// True until the reply arrives. If the request costs the player something, don't send it again meanwhile.
    bool IsWaiting() const { return pendingReplies > 0; }
    /// For onResponse: returns true if the request has succeeded. Otherwise tells the player in a dialog, whose OK
    /// button sends the request again; a fatal error ends the session.
    bool CheckResponse(const QZ::Lumox::Response& response);
    virtual std::shared_ptr<QZ::Lumox::Request> CreateRequest();

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnStarted() override;
    void OnClick() override;

private:
    void Send(bool showsBusy);

    bool isStartComplete = false;
    int pendingReplies = 0;
    /// The last text at the default path.
    std::string cachedSelectedData;
};

}  // namespace game
