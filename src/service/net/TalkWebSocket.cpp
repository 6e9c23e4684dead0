/*
 * Matches replies to calls by their ids. RPC stores a callback under a new id before it sends, and
 * Receive parses a text and lets Handle pass it to Finish, OnRPC or OnAsync. An entry leaves the
 * map in Finish or in FailCalls, whichever comes first, so a call can't be answered twice.
 * callLock guards the map and the id counter, and is released before callbacks run, so that these
 * can start new calls.
 */
#include "service/net/TalkWebSocket.h"

#include "core/json/JSON.h"
#include "core/runtime/Debug.h"
#include "engine/base/Convert.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Format.h"

#include <stdexcept>

namespace QZ::Net {

namespace {

enum MessageType { TYPE_CALL = 0, TYPE_RESULT = 1, TYPE_ASYNC = 2 };

int32_t ToNumber(const Value& value) {
    int32_t number = 0;
    // Refuses the text "1" as well as 1e99, which is a number but doesn't fit into 32 bits.
    if (!value.IsNumber() || !Convert<int32_t>::FromValue(value, number))
        throw std::runtime_error(value.TypeName() + " in place of a number");
    return number;
}

template <class T>
T GetOrEmpty(const Value& value) {
    auto* found = value.As<T>();
    return found ? *found : T();
}

/// Without arguments and results, which can hold keys and private messages.
void LogMessage(const char* direction, const List& message) {
    // Reads three parts, so Handle must check the size before it logs.
    Debug::Log("{0} {1}", direction, List{message[0], message[1], message[2]});
}

}  // namespace

TalkWebSocket::TalkWebSocket() {
    OnMessage.Add(this, &TalkWebSocket::Receive);
}

TalkWebSocket::~TalkWebSocket() {
    TalkWebSocket::Dispose();
    // Must happen in this body: when the base destructor runs, the map and its lock are gone, and
    // DidClose no longer reaches this class.
    EndConnections();
}

void TalkWebSocket::Dispose() {
    {
        const std::lock_guard guard(callLock);
        // Keeps the ids: a reply may be arriving on the other thread right now, and an unknown id would be an error.
        for (auto& [id, call] : calls) call.callback = {};
    }
    WebSocket::Dispose();
}

void TalkWebSocket::RPC(const std::string& name, const List& arguments, const Callback& callback) {
    std::unique_lock guard(callLock);
    const int32_t id = nextId++;
    // Stored before sending, since the reply can arrive before SendMsg returns. The connection is
    // kept so that DidClose can pick out its calls.
    calls[id] = {callback, GetConnection()};
    guard.unlock();
    SendMsg({TYPE_CALL, id, name, arguments});
}

void TalkWebSocket::SendMsg(const List& message) {
    const std::string text = JSON::Stringify(message).value();
    LogMessage("->N", message);
    SendUTF8(text);
}

void TalkWebSocket::Receive(const std::string& text) {
    try {
        const Value message = JSON::Parse(text);
        // Text that is no list is dropped silently, but a malformed list throws, and through Error
        // fails the waiting calls.
        if (auto* parts = message.As<List>()) Handle(*parts);
    } catch (const std::exception& error) {
        Error(std::string("wstalk exception: ") + error.what());
    }
}

void TalkWebSocket::Handle(const List& message) {
    if (message.Size() != 4) throw std::runtime_error(Format("Invalid message: {0} parts", message.Size()));
    LogMessage("<-N", message);
    const int32_t type = ToNumber(message[0]);
    const int32_t id = ToNumber(message[1]);
    if (type == TYPE_CALL) {
        const Callback reply(this, [this, id](const std::string& error, const Value& result) {
            // An empty error travels as null: reply("", "add2") to call 7 sends [1,7,null,"add2"].
            SendMsg({TYPE_RESULT, id, error.empty() ? Value() : error, result});
        });
        if (OnRPC) OnRPC(GetOrEmpty<std::string>(message[2]), GetOrEmpty<List>(message[3]), reply);
        else reply("no handler for rpc", {});
    } else if (type == TYPE_RESULT) {
        Finish(id, message[2].ToText(), message[3]);
    } else if (type == TYPE_ASYNC) {
        OnAsync(GetOrEmpty<std::string>(message[2]), message[3]);
    } else {
        throw std::runtime_error(Format("Unknown message type {0}", type));
    }
}

void TalkWebSocket::Finish(int32_t id, const std::string& error, const Value& result) {
    std::unique_lock guard(callLock);
    // Takes the entry out in one step, so a second reply with this id finds nothing and is only
    // logged.
    const auto call = calls.extract(id);
    guard.unlock();
    if (call) call.mapped().callback(error, result);
    else Debug::LogError("Callback missing for id {0}", id);
}

void TalkWebSocket::Error(const std::string& text) {
    FailCalls(text, nullptr);
    WebSocket::Error(text);
}

void TalkWebSocket::DidClose(const WebSocketConnection& connection) {
    FailCalls("Lost connection", &connection);
}

/// Fails the calls of one connection, or all calls if it is null.
void TalkWebSocket::FailCalls(const std::string& error, const WebSocketConnection* connection) {
    std::unique_lock guard(callLock);
    std::vector<Callback> failed;
    // The map is sorted by id, so the callbacks later run in the order in which the calls were
    // made.
    std::erase_if(calls, [&](const auto& entry) {
        const Call& call = entry.second;
        if (connection && call.connection != connection) return false;
        failed.push_back(call.callback);
        return true;
    });
    guard.unlock();
    for (const Callback& callback : failed) Guarded("the answer to a call", [&] { callback(error, {}); });
}

}  // namespace QZ::Net
