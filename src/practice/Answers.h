#pragma once

#include "engine/base/Delegate.h"
#include "practice/Battles.h"
#include "practice/Request.h"

#include <chrono>
#include <filesystem>
#include <map>

namespace practice {

/// Gives the result of a request.
using Answerer = Delegate<Value(const Request&)>;

/// What is answered to whom: by a test, else by a Handler, else by the file of the path. "/auth/login" is answered by
/// auth/login.json, which is read anew each time, or by "any.json" in the same folder. The files in a folder
/// auth/login.d/ are merged into it, so that each feature can bring its share of a long answer.
///
/// Files hold the result of the request. The names "@error" and "@async" in it stand for the error, and for a list of
/// messages that come along with the reply; "@bytes" are sent as they are, in place of all else. "${request.name}" in a
/// text or a name gives what the client has sent under "name", and is a number if that was one; Server says what else
/// there is.
class Answers {
public:
    explicit Answers(std::filesystem::path folder) : folder(folder), battles(folder / "combat") {}

    /// The path "" stands for all that have no answerer of their own.
    void Set(const std::string& path, Answerer answerer) { byPath[path] = std::move(answerer); }

    /// The reply's members: "result", "err", "async" and "bytes".
    Table Make(const Request& request, const Table& facts);
    /// The paths that "@later" has named and whose time has come.
    std::vector<std::string> TakeFollowUps(bool skipsWaits);

private:
    const Answerer* FindOwn(const std::string& path) const;
    Value MakeResult(const Request& request, const Table& facts);
    void Remember(const Value& changes);
    /// Gives a login what its character had at the end of the last one.
    void BringProgress(Table& login);
    /// The player is still in a battle that the last login's connection lost.
    void KeepBattle(Table& login) const;

    const std::filesystem::path folder;
    std::map<std::string, Answerer> byPath;
    /// The data of the last login, with what replies have changed in it since.
    Table player;
    /// The same of those who have left, by their user ids.
    std::map<std::string, Table> away;
    Battles battles;
    /// When each follow-up is due, by its path.
    std::map<std::string, std::chrono::steady_clock::time_point> followUps;
};

/// Replaces the "${path}" in all texts and names of a tree by what stands there among the facts.
Value Fill(const Value& tree, const Value& facts);

}  // namespace practice
