/*
 * Keeps a copy of each user's document and passes loads and saves on to the server. A save is
 * compared with the copy, and only the difference is sent; the copy takes the new values at once,
 * and the difference is taken back when it couldn't be delivered. The offline user's document
 * never goes to the server.
 */
#include "content/data/DataManager.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"

namespace QZ::Lumox {

DESCRIBE_MEMBERS(DataManager)

Data& DataManager::GetData(Id userId) {
    // Entries of a std::map don't move, so the reference stays valid for the callbacks below while
    // other users are added.
    return data.try_emplace(userId, userId).first->second;
}

/// The login brings the player's document along. It is taken out, since it is old as soon as something was saved.
static Value TakeFromLogin(Id userId) {
    auto& logins = LoginManager::Instance();
    if (userId != logins.LocalUserId()) return {};
    const Value document = logins.LoginData()["ds"];
    logins.LoginData().Remove("ds");
    return document.As<Table>() ? document : Value();
}

void DataManager::Load(Id userId, const std::string& key, const Action<std::string>& callback) {
    Data& document = GetData(userId);
    if (userId == Id::Offline) return callback("");
    // The login's document is stored as a whole even when only one key was asked for, and no
    // request is sent.
    if (const Value sent = TakeFromLogin(userId)) {
        document.StoreResult(sent, true);
        return callback("");
    }
    api.Load(userId, key,
             {this, [&document, isWhole = key.empty(), callback](const std::string& error, const Value& result) {
                  document.StoreResult(result, isWhole);
                  callback(error);
              }});
}

void DataManager::Save(Id userId, const Table& values, const Action<std::string>& callback) {
    Data& document = GetData(userId);
    const Table delta = document.Delta(values);
    if (delta.Empty()) {
        Debug::Log("Nothing to save");
        return callback("");
    }
    document.StoreResult(values, false);
    if (userId == Id::Offline) return callback("");
    if (Hub::Instance().State() == HubState::Idle) {
        // Lets the next save find the same difference again and send it.
        document.TakeBack(delta);
        return callback("");
    }
    const auto onSaved = [&document, delta, callback](const std::string& error) {
        if (!error.empty()) document.TakeBack(delta);
        callback(error);
    };
    api.Save(userId, delta, {this, onSaved});
}

}  // namespace QZ::Lumox
