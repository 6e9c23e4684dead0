#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A line of a layout or kit file with the lines indented below it: `title #Name: text bold fontSize=30`.
struct LayoutLine {
    /// File and line number, for errors.
    std::string place;
    /// The words before the colon.
    std::vector<std::string> names;
    std::vector<std::string> words;
    std::vector<LayoutLine> children;

    /// Logs an error with the line's place.
    void Refuse(const std::string& reason) const;
};

/// The outermost lines of a file. Quotes and brackets keep a word together; a backslash continues the line.
std::vector<LayoutLine> ParseLayoutFile(const std::string& path, std::string_view text);

}  // namespace engine
