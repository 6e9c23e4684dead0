#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/base/Value.h"

#include <string>
#include <string_view>
#include <unordered_map>

namespace QZ {

/// How far a text is: only source texts and finished translations are shown.
ENUM(LocStatus, Missing = 0, Source, Placeholder, For_Translation, Translated)

/// Texts by their ids, read from string files with lines like these:
///
///     # Greetings
///     ID_HELLO,Hello,\nstranger
///     ID_GOODBYE|Placeholder,Bye
///
/// Behind the "|" stands the status of the text, which else is Source. Lines of any other form mean nothing.
class LocFile {
public:
    struct Text {
        std::string text;
        LocStatus status = LocStatus::Missing;
    };

    /// Takes a whole file in, and gives the texts that it holds. They replace those with the same ids.
    Table Read(std::string_view data);
    /// Sets a text alone; its status stays.
    void Add(const std::string& id, std::string value) { texts[id].text = std::move(value); }
    void Clear() { texts.clear(); }

    /// Null when there is none.
    const Text* Find(const std::string& id) const;
    const std::unordered_map<std::string, Text>& Texts() const { return texts; }
    /// The first free id for a new text: "ID_QUEST_2" for "quest".
    std::string NextId(std::string_view prefix) const;

private:
    std::unordered_map<std::string, Text> texts;
};

}  // namespace QZ
