#pragma once

#include "engine/base/Delegate.h"
#include "practice/Battles.h"
#include "practice/Request.h"

#include <chrono>
#include <filesystem>
#include <map>

namespace practice {

/// Returns the result for a request.
using Answerer = Delegate<Value(const Request&)>;

/// Finds the answer to a request: from a test, from a Handler, or else from a file. For "/auth/login" this is
/// auth/login.json or, without that, "any.json" in the same folder. Files are read again for each request. The files in
/// a folder auth/login.d/ are merged into the answer, so that each feature can add its part.
///
/// A file contains the result of the request. In it, "@error" is an error, and "@async" a list of push messages that
/// are sent with the reply. "@bytes" replaces the whole reply. "${request.name}" in a text or a key is replaced by the
/// request's field "name", and keeps its type if it is the whole text. Server::GetFacts lists the other names.
class Answers {
public:
    explicit Answers(std::filesystem::path folder) : folder(folder), battles(folder / "combat") {}

    /// An empty path sets the default for all requests without their own answerer.
    void Set(const std::string& path, Answerer answerer) { byPath[path] = std::move(answerer); }

    /// Returns a table with "result", "err", "async" and "bytes".
    Table Make(const Request& request, const Table& facts);
    /// Returns the paths of the "@later" orders that are due.
    std::vector<std::string> TakeFollowUps(bool skipsWaits);

private:
    const Answerer* FindOwn(const std::string& path) const;
    Value MakeResult(const Request& request, const Table& facts);
    void Remember(const Value& changes);
    /// Restores the character's data from the end of the last session.
    void BringProgress(Table& login);
    /// Keeps the player in a battle that was interrupted by a lost connection.
    void KeepBattle(Table& login) const;

    const std::filesystem::path folder;
    std::map<std::string, Answerer> byPath;
    /// The data from the last login, updated by all replies since then.
    Table player;
    /// The data of the characters that aren't logged in, by user id.
    std::map<std::string, Table> away;
    Battles battles;
    /// The due times of "@later" orders, by path.
    std::map<std::string, std::chrono::steady_clock::time_point> followUps;
};

/// Replaces "${path}" in all texts and keys of a tree by the value at that path in the facts.
Value Fill(const Value& tree, const Value& facts);

}  // namespace practice
