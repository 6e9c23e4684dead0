#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <string>
#include <string_view>

/// Functions that higher folders provide for the service layer. Each is declared as a constant of a source file.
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

/// Adds a value to all further problem reports, such as the player's id.
class ReportData {
public:
    explicit ReportData(void (*add)(const std::string& key, const Value& value));
    static void Add(const std::string& key, const Value& value);
};

}  // namespace QZ::Lumox
