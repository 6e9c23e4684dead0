/*
 * Supplies the game's tables as FlatBuffers and tells which of them a client has to download.
 * English tables are read as finished files, while those in another language are compiled from
 * translated JSON rows. The version of a table is the digest of its buffer, so it changes with the
 * rows as well as with the language.
 */
#include "practice/Tables.h"

#include "core/bytes/Digest.h"
#include "core/bytes/Encoding.h"
#include "core/json/Dot.h"
#include "engine/base/system/Files.h"
#include "gamedata/schema/Config.h"
#include "practice/Server.h"
#include "practice/Texts.h"

#include <flatbuffers/idl.h>
#include <map>
#include <mutex>
#include <stdexcept>

namespace practice {

namespace fs = std::filesystem;

static std::string Read(const fs::path& path) {
    auto bytes = ReadFile(path);
    if (!bytes) throw std::invalid_argument("can't read " + path.string());
    return *std::move(bytes);
}

static std::string ToText(const flatbuffers::FlatBufferBuilder& builder) {
    return {reinterpret_cast<const char*>(builder.GetBufferPointer()), builder.GetSize()};
}

static std::string GetVersion(const std::string& buffer) {
    return QZ::Encoding::ToHexString(QZ::Digest::MD5().Hash(buffer));
}

static std::string Compile(const std::string& entity, const std::string& rows) {
    const std::string schemas = Server::GetFolder("schema");
    const char* folders[] = {schemas.c_str(), nullptr};
    flatbuffers::Parser parser;
    // The schema has to be parsed first, since the rows are then read by its root type. The list
    // of include folders ends with a null pointer.
    if (!parser.Parse(Read(fs::path(schemas) / (entity + ".fbs")).c_str(), folders) || !parser.Parse(rows.c_str()))
        throw std::invalid_argument(parser.error_);
    return ToText(parser.builder_);
}

static std::string TranslateTables(const std::string& entity, const std::string& language) {
    static std::mutex lock;
    static std::map<std::pair<std::string, std::string>, std::string> translated;
    const std::lock_guard guard(lock);
    // A new entry is empty, which marks it as not yet compiled. If compiling throws, it stays
    // empty and the next call tries again. The lock is held meanwhile, so no table is compiled
    // twice at once.
    std::string& buffer = translated[{entity, language}];
    if (buffer.empty()) {
        const std::string rows = Read(Server::GetFolder("merged_tables") / (entity + ".json"));
        buffer = Compile(entity, TranslateJson(rows, language));
    }
    return buffer;
}

std::string ReadTables(const std::string& entity, const std::string& language) {
    // Drops all folders from the name: "a/b/Shop" becomes "Shop", so the path stays within the
    // tables.
    const std::string name = fs::path(entity).filename();
    return IsTranslated(language) ? TranslateTables(name, language)
                                  : Read(Server::GetFolder("tables") / (name + ".bin"));
}

Table FindOutdatedTables(const Value& versions, const std::string& language) {
    Table outdated;
    for (const auto& file : fs::directory_iterator(Server::GetFolder("tables"))) {
        const std::string entity = file.path().stem();
        const std::string version = GetVersion(ReadTables(entity, language));
        // A table that the client doesn't mention has the version "", which differs from every
        // digest.
        if (QZ::Dot::String(entity, versions, "") != version) outdated.Set(entity, Table{{"version", version}});
    }
    return outdated;
}

std::string MakeTables(const std::string& entity, std::string_view rows) {
    // The rows {"shop": [{"id": 3}]} become {array: [{"shop": [{"id": 3}]}]}, whose first element
    // is what EntityTables returns.
    return Compile(entity, "{array: [" + std::string(rows) + "]}");
}

std::string PackTables(const std::vector<DeliveredTables>& delivery) {
    flatbuffers::FlatBufferBuilder builder;
    std::vector<flatbuffers::Offset<VQ::DataCache::ConfigEntity>> entities;
    for (const auto& [entity, buffer] : delivery) {
        const std::vector<int8_t> bytes(buffer.begin(), buffer.end());
        // Takes the digest of the same buffer as FindOutdatedTables, so a client that sends this
        // version back isn't offered the table again.
        entities.push_back(
            VQ::DataCache::CreateConfigEntityDirect(builder, entity.c_str(), GetVersion(buffer).c_str(), &bytes));
    }
    builder.Finish(VQ::DataCache::CreateConfigDirect(builder, &entities));
    return ToText(builder);
}

}  // namespace practice
