#pragma once

#include "core/Names.h"

#include <string>
#include <string_view>

/// What higher folders do for the service layer. Each hook is a constant of the source file that fills it in.
namespace QZ::Lumox {

struct Config;

/// Runs when the hub is made, before it makes anything itself: for what needs the server's address, or must be there
/// for all managers. They run in the order of their names.
class HubStart {
public:
    HubStart(std::string_view name, void (*run)(const Config&));
    static void RunAll(const Config& config);
};

/// Looks a text up in the game's string tables; false when they have none of this id.
class StringTables {
public:
    explicit StringTables(bool (*find)(const std::string& id, std::string& text));
    static bool Find(const std::string& id, std::string& text);
    /// The text, or the id when there is none.
    static std::string Get(const std::string& id);
};

}  // namespace QZ::Lumox
