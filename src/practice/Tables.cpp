#include "practice/Tables.h"

#include "core/bytes/Digest.h"
#include "core/bytes/Encoding.h"
#include "core/json/Dot.h"
#include "engine/base/Files.h"
#include "gamedata/schema/Config.h"

#include <flatbuffers/idl.h>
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

/// The tables are next to each program.
static fs::path GetFolder() {
    return fs::read_symlink("/proc/self/exe").parent_path() / "tables";
}

static std::string GetVersion(const std::string& buffer) {
    return QZ::Encoding::ToHexString(QZ::Digest::MD5().Hash(buffer));
}

std::string ReadTables(const std::string& entity) {
    return Read(GetFolder() / fs::path(entity + ".bin").filename());
}

Table FindOutdatedTables(const Value& versions) {
    Table outdated;
    for (const auto& file : fs::directory_iterator(GetFolder())) {
        const std::string entity = file.path().stem();
        const std::string version = GetVersion(Read(file));
        if (QZ::Dot::String(entity, versions, "") != version) outdated.Set(entity, Table{{"version", version}});
    }
    return outdated;
}

std::string MakeTables(const std::string& entity, std::string_view rows) {
    const std::string folder = "src/gamedata/schema";
    const char* folders[] = {folder.c_str(), nullptr};
    const std::string text = "{array: [" + std::string(rows) + "]}";
    flatbuffers::Parser parser;
    if (!parser.Parse(Read(fs::path(folder) / (entity + ".fbs")).c_str(), folders) || !parser.Parse(text.c_str()))
        throw std::invalid_argument(parser.error_);
    return ToText(parser.builder_);
}

std::string PackTables(const std::vector<DeliveredTables>& delivery) {
    flatbuffers::FlatBufferBuilder builder;
    std::vector<flatbuffers::Offset<VQ::DataCache::ConfigEntity>> entities;
    for (const auto& [entity, buffer] : delivery) {
        const std::vector<int8_t> bytes(buffer.begin(), buffer.end());
        entities.push_back(
            VQ::DataCache::CreateConfigEntityDirect(builder, entity.c_str(), GetVersion(buffer).c_str(), &bytes));
    }
    builder.Finish(VQ::DataCache::CreateConfigDirect(builder, &entities));
    return ToText(builder);
}

}  // namespace practice
