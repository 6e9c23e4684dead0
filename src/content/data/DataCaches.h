#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <memory>
#include <string>
#include <string_view>

namespace QZ::Lumox {

/// An entity of the game's data as the device keeps it: the data, and the version that the server has given it. Each
/// kind has a file format of its own.
class IVersionedDataCache {
public:
    explicit IVersionedDataCache(std::string_view version) : Version(version) {}
    virtual ~IVersionedDataCache() = default;
    /// The content of its file.
    virtual std::string Serialize() const = 0;

    std::string Version;
};

/// The file begins with 32 bytes of version, and the rest is the data.
class FlatBuffersDataCache : public IVersionedDataCache {
public:
    static constexpr size_t VERSION_OFFSET = 32;

    /// The buffer isn't copied, and must outlive the object.
    FlatBuffersDataCache(std::string_view version, std::string_view buffer);
    FlatBuffersDataCache(const FlatBuffersDataCache&) = delete;
    static std::shared_ptr<IVersionedDataCache> Deserialize(std::string content);

    std::string Serialize() const override;

    std::string_view Buffer;

private:
    /// Where the buffer lies when it came from a file.
    std::string file;
};

/// The file is {"version": …, "payload": …}.
class JsonDataCache : public IVersionedDataCache {
public:
    JsonDataCache(std::string_view version, Value payload);
    /// Null when there is no payload in it.
    static std::shared_ptr<IVersionedDataCache> Deserialize(std::string content);

    std::string Serialize() const override;

    Value Payload;
};

/// The first line of the file is the version, and the rest is the data.
class DefaultDataCache : public IVersionedDataCache {
public:
    DefaultDataCache(std::string_view version, std::string_view content);
    static std::shared_ptr<IVersionedDataCache> Deserialize(std::string content);

    std::string Serialize() const override;

    std::string Content;
};

}  // namespace QZ::Lumox
