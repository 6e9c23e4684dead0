// merge_tables OUTPUT_FOLDER ENTITY.json... --features FEATURE.json...
//
// Writes each entity's practice rows with those that the features add, for the schema compiler.
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <nlohmann/json.hpp>

using Json = nlohmann::json;
namespace fs = std::filesystem;

static Json Read(const fs::path& file) {
    return Json::parse(std::ifstream(file), nullptr, true, true);
}

/// Several features may need the same row, such as that of a message.
static void AddRows(Json& table, const Json& rows) {
    if (!rows.is_array()) throw std::runtime_error("expected a list of rows, not " + rows.dump());
    for (const Json& row : rows) {
        if (std::find(table.begin(), table.end(), row) == table.end()) table.push_back(row);
    }
}

static void AddFeature(std::map<std::string, Json>& entities, const Json& feature) {
    for (const auto& [entity, tables] : feature.items()) {
        if (!entities.contains(entity)) throw std::runtime_error("there is no " + entity + ".json to add rows to");
        for (const auto& [table, rows] : tables.items()) AddRows(entities[entity]["array"][0][table], rows);
    }
}

int main(int argc, char** argv) {
    std::map<std::string, Json> entities;
    bool isFeature = false;
    for (int i = 2; i < argc; ++i) {
        const fs::path file = argv[i];
        try {
            if (file == "--features") isFeature = true;
            else if (isFeature) AddFeature(entities, Read(file));
            else entities[file.stem()] = Read(file);
        } catch (const std::exception& error) {
            std::cerr << file.string() << ": " << error.what() << std::endl;
            return EXIT_FAILURE;
        }
    }
    const fs::path folder = argv[1];
    fs::create_directories(folder);
    for (const auto& [entity, rows] : entities) std::ofstream(folder / (entity + ".json")) << rows.dump(1);
}
