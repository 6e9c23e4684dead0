/*
 * Turns data entities into file contents and back, in three formats: a version field of fixed
 * size, a JSON object, or a first line with the version. Each format keeps the version beside the
 * data, so that one file is enough to restore both.
 */
#include "content/data/DataCaches.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Debug.h"

namespace QZ::Lumox {

FlatBuffersDataCache::FlatBuffersDataCache(std::string_view version, std::string_view buffer)
    : IVersionedDataCache(version), Buffer(buffer) {}

std::string FlatBuffersDataCache::Serialize() const {
    if (Version.size() != VERSION_OFFSET) {
        Debug::LogWarning("FlatBufferTableDataCacheSerializer.Serialize: resize invalid version {0}", Version);
    }
    std::string content = Version;
    // Pads a short version with zeros and cuts a long one, so that the data begins at byte 32
    // either way.
    content.resize(VERSION_OFFSET);
    return content.append(Buffer);
}

std::shared_ptr<IVersionedDataCache> FlatBuffersDataCache::Deserialize(std::string content) {
    const std::string_view version = std::string_view(content).substr(0, VERSION_OFFSET);
    // Takes the padding off again: "abc" with 29 zeros gives "abc", and nothing but zeros gives
    // "".
    auto cache = std::make_shared<FlatBuffersDataCache>(version.substr(0, version.find_last_not_of('\0') + 1), "");
    cache->file = std::move(content);
    // The view is made after the move, since views of `content` may not survive it. For a file
    // under 32 bytes, version.size() is the whole length, and the buffer is empty.
    cache->Buffer = std::string_view(cache->file).substr(version.size());
    return cache;
}

JsonDataCache::JsonDataCache(std::string_view version, Value payload)
    : IVersionedDataCache(version), Payload(std::move(payload)) {}

std::string JsonDataCache::Serialize() const {
    return JSON::Stringify(Table{{"version", Version}, {"payload", Payload}}).value_or("");
}

std::shared_ptr<IVersionedDataCache> JsonDataCache::Deserialize(std::string content) {
    const Table tree = Dot::Object("", JSON::ParseOrNone(content, "a copy of the game's data"));
    return tree["payload"] ? std::make_shared<JsonDataCache>(tree["version"].ToText(), tree["payload"]) : nullptr;
}

DefaultDataCache::DefaultDataCache(std::string_view version, std::string_view content)
    : IVersionedDataCache(version), Content(content) {}

std::string DefaultDataCache::Serialize() const {
    return Version + "\n" + Content;
}

std::shared_ptr<IVersionedDataCache> DefaultDataCache::Deserialize(std::string content) {
    const std::string_view file = content;
    const size_t end = std::min(file.find_first_of("\r\n"), file.size());
    // Without a line break, `end` is the file's size, and the min below keeps substr from starting
    // beyond it, which would throw.
    const size_t lineBreak = file.substr(end).starts_with("\r\n") ? 2 : 1;
    return std::make_shared<DefaultDataCache>(file.substr(0, end), file.substr(std::min(end + lineBreak, file.size())));
}

}  // namespace QZ::Lumox
