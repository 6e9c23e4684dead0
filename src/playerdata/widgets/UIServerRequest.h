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

/// A field of a request: a text, or else what stands at a path of the player's data.
struct ServerParameter {
    DESCRIBE_RECORD(ServerParameter)

    std::string name;
    std::string parameter;
    std::string dataIDParameter;
};

/// Whether a request is sent when the text at the default path has gone, and when there is another one.
struct SendOnLookupDataUpdatedEntry {
    DESCRIBE_RECORD(SendOnLookupDataUpdatedEntry)

    bool Empty = false;
    bool NotEmpty = false;
};

/// A request to the game server that a template describes: on a button, on a screen that fetches its data, or on
/// something to choose from. The reply is merged into the player's data, and so shown by all widgets that are bound
/// to it.
class UIServerRequest : public DataLookup {
    DESCRIBE(UIServerRequest, DataLookup)
public:
    /// The path without the leading "/".
    std::string API;
    MethodValue Method = MethodValue::POST;
    std::vector<ServerParameter> parameters;
    bool cacheData = true;

    bool SendOnClick = false;
    bool SendOnStart = false;
    SendOnLookupDataUpdatedEntry SendOnLookupDataUpdated;
    /// Keeps the player's fingers out until the reply has come.
    bool DisableUIInputDuringRequest = true;

    Handlers onSendRequest;
    /// Gets the reply, also that of a failed request.
    Delegate<void(QZ::Lumox::Response&)> onResponse;

    void SendRequest();
    /// For screens that fill the request in: sends it with these values of its first parameters. The player sees the
    /// busy spinner until the reply is there.
    void SendWith(const std::vector<Value>& values);
    /// No reply yet. Whoever pays with the request sends no second one meanwhile.
    bool IsWaiting() const { return pendingReplies > 0; }
    /// For what screens do in onResponse: whether the request has worked. If not, the player is told, and the OK button
    /// sends the same again; a fatal error ends the session.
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
