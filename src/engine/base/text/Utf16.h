#pragma once

#include <cstddef>
#include <iterator>
#include <string>
#include <string_view>

/// Text is UTF-8 everywhere. The game's rules count and cut it in UTF-16 units, in which most characters are one unit
/// and an emoji is two: these functions do so. What isn't valid UTF-8 reads as U+FFFD.
namespace engine {

size_t Utf16Length(std::string_view text);

/// At most count units from start on. Half of a character that a cut divides becomes U+FFFD.
std::string Utf16Substring(std::string_view text, size_t start, size_t count = std::string_view::npos);

std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u16string_view text);
void AppendUtf8(std::string& text, char32_t codePoint);

/// The characters of a text: for (char32_t c : CodePoints(text)). The text must outlive it.
class CodePoints {
public:
    class Iterator {
    public:
        using value_type = char32_t;
        using difference_type = std::ptrdiff_t;

        Iterator() = default;
        explicit Iterator(std::string_view text) : rest(text) { Read(); }

        char32_t operator*() const { return codePoint; }
        Iterator& operator++() {
            rest.remove_prefix(size);
            Read();
            return *this;
        }
        Iterator operator++(int) {
            const Iterator old = *this;
            ++*this;
            return old;
        }
        bool operator==(std::default_sentinel_t) const { return rest.empty(); }

        /// The bytes that the character takes in the text.
        std::string_view Bytes() const { return rest.substr(0, size); }

    private:
        void Read();

        std::string_view rest;
        char32_t codePoint = 0;
        size_t size = 0;
    };

    explicit CodePoints(std::string_view text) : text(text) {}

    Iterator begin() const { return Iterator(text); }
    std::default_sentinel_t end() const { return {}; }

private:
    std::string_view text;
};

}  // namespace engine
