#pragma once

#include "engine/base/Value.h"

#include <map>
#include <string>

namespace practice {

using namespace engine;

/// Answers a request whose result depends on what the player has, which no file can say. Declared as a constant in a
/// file of handlers/:
///
///     const Handler sell("/bag/sell", [](const Table& request, const Table& player) -> Table { … });
///
/// The result is written like an answer file. The server merges it into the player's data, as the client does; each
/// login starts from the login's answer again. The server's time stands in that data as "now".
class Handler {
public:
    using Function = Table (*)(const Table& request, const Table& player);

    Handler(const std::string& path, Function answer) { All().emplace(path, answer); }

    /// Null when the path has none.
    static Function Find(const std::string& path) {
        const auto found = All().find(path);
        return found == All().end() ? nullptr : found->second;
    }

    /// An error that the player reads as it stands, and after which the session goes on.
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
