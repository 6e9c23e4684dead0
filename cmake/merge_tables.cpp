// merge_tables OUTPUT_FOLDER ENTITY.json... --features FEATURE.json...
//
// Writes each entity's practice rows with those that the features add, for the schema compiler.
#include <algorithm>
#include <boost/json/src.hpp>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>
#include <map>

namespace json = boost::json;
namespace fs = std::filesystem;

// Runs the screens for registering, logging in, naming and choosing a hero against a practice
// server. A test first sets how a path is answered, failed, dropped or delayed, then acts on a
// panel or through the user, and runs frames until the reply is in. It then checks the tips, the
// fields and above all the requests sent. The Take functions hand out what was recorded since the
// last call, so each check sees just its own step. WaitForReply watches the request flag that
// UIAccountController's calls share.
static json::value Read(const fs::path& file) {
    std::ifstream stream(file);
    const std::string text(std::istreambuf_iterator<char>(stream), {});
    // Comments are not standard JSON, so the parser refuses them unless this option is set.
    return json::parse(text, {}, {.allow_comments = true});
}

/// Several features may need the same row, such as that of a message.
static void AddRows(json::array& table, const json::array& rows) {
    for (const json::value& row : rows) {
        // Rows are compared whole: one that differs in a single field is added beside the other.
        if (std::find(table.begin(), table.end(), row) == table.end()) table.push_back(row);
    }
}

static void AddFeature(std::map<std::string, json::value>& entities, const json::value& feature) {
    for (const auto& [entity, tables] : feature.as_object()) {
        const auto found = entities.find(entity);
        if (found == entities.end())
            throw std::runtime_error("there is no " + std::string(entity) + ".json to add rows to");
        // The tables sit in the first element of "array". If a file has another shape, at or
        // as_object throws, and main reports the feature's file.
        json::object& known = found->second.at("array").at(0).as_object();
        for (const auto& [table, rows] : tables.as_object()) {
            // A new entry is null until emplace_array makes it an array; as_array would throw on
            // null.
            if (!known.contains(table)) known[table].emplace_array();
            AddRows(known[table].as_array(), rows.as_array());
        }
    }
}

int main(int argc, char** argv) {
    std::map<std::string, json::value> entities;
    bool isFeature = false;
    for (int i = 2; i < argc; ++i) {
        const fs::path file = argv[i];
        try {
            // Entity files must come first: the flag is never reset, and a feature adds rows just
            // to entities already in the map. The key for hero.json is hero, so a second file of
            // that name replaces the first.
            if (file == "--features") isFeature = true;
            else if (isFeature) AddFeature(entities, Read(file));
            else entities[file.stem()] = Read(file);
        } catch (const std::exception& error) {
            std::cerr << file.string() << ": " << error.what() << std::endl;
            return EXIT_FAILURE;
        }
    }
    // Writing starts after the last input is merged, so an input that fails leaves the folder as
    // it was.
    const fs::path folder = argv[1];
    fs::create_directories(folder);
    for (const auto& [entity, rows] : entities) std::ofstream(folder / (entity + ".json")) << rows;
}
