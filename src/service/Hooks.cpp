/*
 * Collects functions that constants of other source files register through their constructors, and
 * calls them on demand. Each registry is a static inside a function, so it is made at its first
 * use, in whatever order the files initialise their constants.
 */
#include "service/Hooks.h"

#include <algorithm>
#include <map>
#include <stdexcept>
#include <vector>

namespace QZ::Lumox {

namespace {

// The hooks are constants of the program, so they outlive every reset of its state.
std::map<std::string_view, void (*)(const Config&)>& Starts() {
    // The keys are views: a name must live as long as the program, as a literal does.
    static auto* starts = new std::map<std::string_view, void (*)(const Config&)>;
    return *starts;
}

using Finder = bool (*)(const std::string& id, std::string& text);
std::vector<Finder>& Finders() {
    static auto* finders = new std::vector<Finder>;
    return *finders;
}

using Adder = void (*)(const std::string& key, const Value& value);
std::vector<Adder>& Adders() {
    static auto* adders = new std::vector<Adder>;
    return *adders;
}

}  // namespace

HubStart::HubStart(std::string_view name, void (*run)(const Config&)) {
    const bool isNew = Starts().emplace(name, run).second;
    // Thrown while a global constant is initialised, this ends the program.
    if (!isNew) throw std::logic_error("two functions of the hub's start are named " + std::string(name));
}

void HubStart::RunAll(const Config& config) {
    for (const auto& [name, run] : Starts()) run(config);
}

StringTables::StringTables(Finder find) {
    Finders().push_back(find);
}

bool StringTables::Find(const std::string& id, std::string& text) {
    // Stops at the first table that knows the id, so an earlier registration wins over a later
    // one.
    return std::ranges::any_of(Finders(), [&](Finder find) { return find(id, text); });
}

std::string StringTables::Get(const std::string& id) {
    std::string text;
    return Find(id, text) ? text : id;
}

ReportData::ReportData(Adder add) {
    Adders().push_back(add);
}

void ReportData::Add(const std::string& key, const Value& value) {
    for (const Adder add : Adders()) add(key, value);
}

}  // namespace QZ::Lumox
