#include "service/Hooks.h"

#include <algorithm>
#include <map>
#include <vector>

namespace QZ::Lumox {

namespace {

// The hooks are constants of the program, so they outlive every reset of its state.
std::map<std::string_view, void (*)(const Config&)>& Starts() {
    static auto* starts = new std::map<std::string_view, void (*)(const Config&)>;
    return *starts;
}

using Finder = bool (*)(const std::string& id, std::string& text);
std::vector<Finder>& Finders() {
    static auto* finders = new std::vector<Finder>;
    return *finders;
}

}  // namespace

HubStart::HubStart(std::string_view name, void (*run)(const Config&)) {
    Starts().emplace(name, run);
}

void HubStart::RunAll(const Config& config) {
    for (const auto& [name, run] : Starts()) run(config);
}

StringTables::StringTables(Finder find) {
    Finders().push_back(find);
}

bool StringTables::Find(const std::string& id, std::string& text) {
    return std::ranges::any_of(Finders(), [&](Finder find) { return find(id, text); });
}

std::string StringTables::Get(const std::string& id) {
    std::string text;
    return Find(id, text) ? text : id;
}

}  // namespace QZ::Lumox
