/*
 * Turns the text of an outline into a tree of lines, nested by their indentation. The parser holds
 * a view of the text that is still unread and takes everything from its front, so the methods
 * depend on the order in which they are called. Empty and comment lines are dropped before the
 * first line and after each one read, which leaves the next indentation to a line with content.
 * Faults are logged and reading goes on.
 */
#include "engine/layout/LayoutFile.h"

#include "engine/base/system/Log.h"

#include <algorithm>
#include <cctype>
#include <utility>

namespace engine {

void LayoutLine::Refuse(const std::string& reason) const {
    LogError(place + ": " + reason);
}

namespace {

class Parser {
public:
    Parser(const std::string& path, std::string_view text) : path(path), text(text) { SkipEmptyLines(); }

    /// The following lines that are indented by more than their parent.
    std::vector<LayoutLine> ReadLines(int parentIndent) {
        std::vector<LayoutLine> lines;
        const int firstIndent = Indent();
        while (!text.empty() && Indent() > parentIndent) {
            const int indent = Indent();
            LayoutLine line = ReadLine();
            // A line that is still deeper than the parent stays a sibling: after a child indented
            // by 4, one indented by 2 below a parent at 0 is logged but kept.
            if (indent != firstIndent) line.Refuse("this line isn't indented like its siblings");
            line.children = ReadLines(indent);
            lines.push_back(std::move(line));
        }
        return lines;
    }

private:
    // Only spaces count, so a tab ends the indentation. The minimum covers text without any other
    // character.
    int Indent() const { return int(std::min(text.find_first_not_of(' '), text.size())); }
    bool IsAtLineEnd() const { return text.empty() || text.front() == '\n' || text.starts_with("//"); }

    void SkipLine() {
        // Without a newline this takes the rest: for "ab" it is min(npos, 1) + 1 = 2. For empty
        // text the sum wraps to 0.
        text.remove_prefix(std::min(text.find('\n'), text.size() - 1) + 1);
        ++number;
    }

    void SkipEmptyLines() {
        while (!text.empty()) {
            const std::string_view rest = text.substr(std::min(text.find_first_not_of(" \t\r"), text.size()));
            if (!rest.empty() && rest.front() != '\n' && !rest.starts_with("//")) return;
            SkipLine();
        }
    }

    LayoutLine ReadLine() {
        // The place is taken before any word, so a continued line reports the number of its first
        // line.
        LayoutLine line{.place = path + ", line " + std::to_string(number)};
        while (!IsAtLineEnd()) {
            if (text.front() == '\\') {
                SkipLine();
            } else if (std::isspace(static_cast<unsigned char>(text.front()))) {
                text.remove_prefix(1);
            } else {
                AddWord(line);
            }
        }
        if (!text.empty()) SkipLine();
        SkipEmptyLines();
        return line;
    }

    void AddWord(LayoutLine& line) {
        line.words.push_back(ReadWord(line));
        // Only the first colon at a word's end splits the line: "buy buyLabel: button" gives two
        // names and leaves one word.
        if (!line.words.back().ends_with(':') || !line.names.empty()) return;
        line.words.back().pop_back();
        line.names = std::exchange(line.words, {});
    }

    std::string ReadWord(const LayoutLine& line) {
        int brackets = 0;
        bool isQuoted = false;
        size_t length = 0;
        std::string formerLines;
        for (; length < text.size() && text[length] != '\n'; ++length) {
            if (text[length] == '\\' && !isQuoted && brackets > 0) {
                formerLines += text.substr(0, length);
                SkipLine();
                length = 0;
                if (text.empty()) break;
            }
            const char letter = text[length];
            if (letter == '"') isQuoted = !isQuoted;
            else if (isQuoted) length += letter == '\\' && length + 1 < text.size();
            else if (letter == '(' || letter == '[' || letter == '{') ++brackets;
            else if (letter == ')' || letter == ']' || letter == '}') --brackets;
            else if (brackets <= 0 && std::isspace(static_cast<unsigned char>(letter))) break;
        }
        if (isQuoted || brackets != 0) line.Refuse("a quote or bracket isn't closed");
        const std::string word = formerLines + std::string(text.substr(0, length));
        text.remove_prefix(length);
        return word;
    }

    const std::string& path;
    std::string_view text;
    int number = 1;
};

}  // namespace

std::vector<LayoutLine> ParseLayoutFile(const std::string& path, std::string_view text) {
    // Being deeper than -1 lets in the lines without indentation.
    return Parser(path, text).ReadLines(-1);
}

}  // namespace engine
