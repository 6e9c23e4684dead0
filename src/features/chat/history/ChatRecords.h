#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// The format of the chat histories' day files: records without a header, each a 32-bit little-endian byte count and
/// that many bytes of JSON.
namespace game::ChatRecords {

inline constexpr size_t kCountSize = 4;

struct Content {
    /// They point into the bytes that were read.
    std::vector<std::string_view> records;
    /// The size of the file without a last record that is cut short or damaged.
    size_t intactSize = 0;
};

inline Content Read(std::string_view bytes) {
    Content content;
    while (bytes.size() >= kCountSize) {
        uint32_t count = 0;
        for (size_t i = 0; i < kCountSize; ++i) count |= uint32_t(uint8_t(bytes[i])) << 8 * i;
        bytes.remove_prefix(kCountSize);
        if (count > bytes.size()) break;
        content.records.push_back(bytes.substr(0, count));
        content.intactSize += kCountSize + count;
        bytes.remove_prefix(count);
    }
    return content;
}

inline std::string Write(std::string_view record) {
    std::string bytes;
    for (size_t i = 0; i < kCountSize; ++i) bytes += char(record.size() >> 8 * i);
    return bytes.append(record);
}

}  // namespace game::ChatRecords
