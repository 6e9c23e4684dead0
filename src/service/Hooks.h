#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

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

/// Takes a fact that problem reports tell from now on, such as who plays.
class ReportData {
public:
    explicit ReportData(void (*add)(const std::string& key, const Value& value));
    static void Add(const std::string& key, const Value& value);
};

}  // namespace QZ::Lumox
