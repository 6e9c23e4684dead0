#pragma once

#include "engine/base/Delegate.h"
#include "practice/ApiRequest.h"
#include "practice/Battles.h"

#include <chrono>
#include <filesystem>
#include <map>

namespace practice {

/// Returns the result for a request.
using Answerer = Delegate<Value(const ApiRequest&)>;

/// Finds the answer to a request: from a test, from a Handler, or else from a file. For "/auth/login" this is
/// auth/login.json or, without that, "any.json" in the same folder. Files are read again for each request. The files in
/// a folder auth/login.d/ are merged into the answer, so that each feature can add its part.
///
/// A file contains the result of the request. In it, "@error" is an error, and "@async" a list of push messages that
/// are sent with the reply. "@bytes" replaces the whole reply. "${request.name}" in a text or a key is replaced by the
/// request's field "name", and keeps its type if it is the whole text. Server::GetFacts lists the other names.
///
/// Also keeps the data of all characters. A login to a world connects the client to one of them; several clients can
/// play the same character.
class Answers {
public:
    explicit Answers(std::filesystem::path folder) : folder(folder), battles(folder / "combat") {}

    /// Called with each message that an answer has for another player. An empty uid means everybody.
    Delegate<void(const std::string& uid, const Value& message)> onMessage;

    /// An empty path sets the default for all requests without their own answerer.
    void Set(const std::string& path, Answerer answerer) { byPath[path] = std::move(answerer); }

    /// Returns a table with "result", "err", "async" and "bytes".
    Table Make(const ApiRequest& request, const Table& facts);
    /// Returns requests for the "@later" orders that are due.
    std::vector<ApiRequest> TakeFollowUps(bool skipsWaits);

    /// The uid of the character that a client plays; empty if it hasn't entered a world.
    std::string FindUid(const std::string& client) const;
    /// The character's data; empty if nobody has played it yet.
    Table GetPlayer(const std::string& uid) const;

private:
    using Time = std::chrono::steady_clock::time_point;

    const Answerer* FindOwn(const std::string& path) const;
    Value MakeAnswer(const ApiRequest& request, const Table& facts, const Table& player);
    /// The answer of a Handler or a file.
    Value MakeUsualAnswer(const ApiRequest& request, const Table& facts, const Table& player);
    /// Stores what an answer changes, carries out the server's part of it, and returns the client's part.
    Table CarryOut(const Table& answer, const ApiRequest& request, const std::string& uid, const Table& facts);
    /// Completes the login data, and connects the client to their character. Returns the copy that the server keeps.
    Table Enter(const ApiRequest& request, Table login);
    /// Tells the character's data the time. Returns what changes when a new day has begun since the last request.
    Table PassTime(Table player, const Table& facts) const;
    /// Restores the character's data from the end of the last session.
    void BringProgress(Table& login, const Table& facts) const;
    /// Keeps the player in a challenge, or in a battle that was interrupted by a lost connection.
    void KeepPlace(Table& login) const;
    /// Gives other players their parts of an answer: changes of their data, and messages.
    void Share(const Table& parts);

    const std::filesystem::path folder;
    std::map<std::string, Answerer> byPath;
    /// The uids of the characters by ApiRequest::client.
    std::map<std::string, std::string> uids;
    /// The data of the characters by uid: their last login, updated by all replies since then.
    Table players;
    Battles battles;
    /// The due times of "@later" orders by uid and path.
    std::map<std::pair<std::string, std::string>, Time> followUps;
};

/// Replaces "${path}" in all texts and keys of a tree by the value at that path in the facts.
Value Fill(const Value& tree, const Value& facts);

}  // namespace practice
