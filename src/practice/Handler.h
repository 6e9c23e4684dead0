#pragma once

#include "engine/base/Value.h"

#include <map>
#include <string>

namespace practice {

using namespace engine;

/// Answers a request whose result depends on the player's data. Declared as a constant in a file of handlers/:
///
///     const Handler sell("/bag/sell", [](const Table& request, const Table& player) -> Table { … });
///
/// The result has the format of an answer file. The server merges it into the player's data, as the client does, except
/// for names that the login data lacks.
/// Its field "now" is the server time.
class Handler {
public:
    using Function = Table (*)(const Table& request, const Table& player);
    /// Also gets the data of all characters that have been played, by uid.
    using SocialFunction = Table (*)(const Table& request, const Table& player, const Table& players);

    Handler(const std::string& path, Function function) : answer(function) { All().emplace(path, *this); }
    Handler(const std::string& path, SocialFunction function) : socialAnswer(function) { All().emplace(path, *this); }

    /// Null if there is no handler for the path.
    static const Handler* Find(const std::string& path) {
        const auto found = All().find(path);
        return found == All().end() ? nullptr : &found->second;
    }

    Table Answer(const Table& request, const Table& player, const Table& players) const {
        return answer ? answer(request, player) : socialAnswer(request, player, players);
    }

    /// An error for which the client has a text, by its id or code. The session continues.
    static Table Fail(const Value& error) { return {{"@error", error}, {"fatal", false}, {"retry", false}}; }
    /// An error that the client shows unchanged.
    static Table Refuse(const std::string& reason) { return Fail("^" + reason); }

private:
    static std::map<std::string, Handler>& All() {
        static auto* handlers = new std::map<std::string, Handler>;
        return *handlers;
    }

    Function answer = nullptr;
    SocialFunction socialAnswer = nullptr;
};

}  // namespace practice
