/*
 * Splits data ids into keys, compares them across both notations and finds the references inside
 * them. Keys and references are views into the given text, which must outlive them;
 * NormalizeDataID returns a string of its own.
 */
#include "playerdata/tree/DataID.h"

namespace game {

bool TakeKey(std::string_view& rest, DataKey& key) {
    constexpr std::string_view separators = ".[]\"";
    const size_t start = rest.find_first_not_of(separators);
    if (start == rest.npos) return false;
    const size_t end = rest.find_first_of(separators, start);
    // "mails[3].title" gives "mails" with "[", then "3" with "]", then "title" with a zero. The
    // separator stays in the rest, and the next call skips it.
    key = {rest.substr(start, end - start), end == rest.npos ? '\0' : rest[end]};
    rest.remove_prefix(start + key.name.size());
    return true;
}

std::vector<DataKey> SplitDataID(std::string_view dataID) {
    std::vector<DataKey> keys;
    for (DataKey key; TakeKey(dataID, key);) keys.push_back(key);
    return keys;
}

std::string NormalizeDataID(std::string_view dataID) {
    std::string normal(dataID);
    for (size_t open = 0; (open = normal.find("[\"", open)) != normal.npos; ++open) {
        const size_t close = normal.find("\"]", open + 2);
        if (close == normal.npos) break;
        // The end is replaced first, so that the position of the start stays valid: buddies["7"]
        // becomes buddies["7 and then buddies.7.
        normal.replace(close, 2, "");
        normal.replace(open, 2, ".");
    }
    return normal;
}

bool AreDataIDEqual(std::string_view dataIDA, std::string_view dataIDB) {
    if (dataIDA == dataIDB) return true;
    // Only paths with quoted keys need to be normalised.
    const auto hasQuotes = [](std::string_view dataID) { return dataID.find("[\"") != dataID.npos; };
    return (hasQuotes(dataIDA) || hasQuotes(dataIDB)) && NormalizeDataID(dataIDA) == NormalizeDataID(dataIDB);
}

std::vector<InlinePart> GetDataIDInlineParts(std::string_view dataID) {
    std::vector<InlinePart> parts;
    size_t start = dataID.find_first_of("{<");
    while (start != dataID.npos) {
        // "<a>.<b>" is a single reference, up to the last ">". Only "}" always ends one.
        const size_t brace = dataID.find_first_of("{}", start + 1);
        // In "<a>.<b>" no brace follows, so the last ">" closes it and the reference is "a>.<b".
        // In "<a>{b}" the search for ">" goes back from the "{", which gives "a" and then "b".
        const size_t close = brace < dataID.size() && dataID[brace] == '}' ? brace : dataID.rfind('>', brace);
        const bool isReference = close != dataID.npos && close > start + 1;
        if (isReference) parts.push_back({dataID.substr(start + 1, close - start - 1), start, close + 1});
        start = dataID.find_first_of("{<", isReference ? close + 1 : start + 1);
    }
    return parts;
}

}  // namespace game
