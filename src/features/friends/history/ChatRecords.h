#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// The format of the chat history files: a sequence of records, each with a 32-bit little-endian size and then a JSON
/// text of that many bytes.
namespace game::ChatRecords {

inline constexpr size_t kCountSize = 4;

struct Content {
    /// Views into the data that was passed to Read.
    std::vector<std::string_view> records;
    /// The size of the data without an incomplete record at the end.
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
