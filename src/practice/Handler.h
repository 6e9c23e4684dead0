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
/// The result has the format of an answer file. The server merges it into the player's data, as the client does.
/// Its field "now" is the server time.
class Handler {
public:
    using Function = Table (*)(const Table& request, const Table& player);

    Handler(const std::string& path, Function answer) { All().emplace(path, answer); }

    /// Null if there is no handler for the path.
    static Function Find(const std::string& path) {
        const auto found = All().find(path);
        return found == All().end() ? nullptr : found->second;
    }

    /// An error that the client shows unchanged. The session continues.
    static Table Refuse(const std::string& reason) {
        return {{"@error", "^" + reason}, {"fatal", false}, {"retry", false}};
    }

private:
    static std::map<std::string, Function>& All() {
        static auto* handlers = new std::map<std::string, Function>;
        return *handlers;
    }
};

}  // namespace practice
