/*
 * Lists the ways to spoil a single field of a reply, each as a path and one wrong value, and
 * applies one of them at a time. FindAll starts Collect at the parts worth damaging, Collect
 * tracks the path on its way down, and FindReplacements picks the wrong values by the field's
 * type. Apply later follows the stored path through a reply, which may be another one than that
 * searched.
 */
#include "practice/FieldDamage.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/base/text/Numbers.h"
#include "practice/Damage.h"

#include <string_view>

namespace practice {

using namespace QZ;

// Parsed again for each use, since lists and tables are shared by reference. Null means that the field is missing.
constexpr std::string_view kForNumbers =
    R"([null, "x", "", {}, [], 0, -1, 0.5, 2147483647, -2147483648, 9223372036854775807, 1e300,
    -1e300])";
constexpr std::string_view kForTexts = R"([null, "", 5, true, {}, [], "[url=", ",", "{0}"])";
constexpr std::string_view kForFlags = R"([null, "x", -1, {}, []])";
constexpr std::string_view kForLists = R"([null, [], {}, "x", 7, [null], [[]], [{}], ["x"], [-1], [1e300]])";
constexpr std::string_view kForTables = R"([null, {}, [], "x", -1, {"x": {}}, {"-1": null}, {"0": 1}])";

static List Parse(std::string_view replacements) {
    return Dot::Array("", JSON::Parse(replacements));
}

// Text is the last case, so a null field gets the replacements for texts as well.
static List FindReplacements(const Value& field) {
    constexpr int kManyItems = 2000, kManyLetters = 5000;
    if (const auto* list = field.As<List>()) {
        List replacements = Parse(kForLists);
        // Tests an oversized list: three mails become 2000 entries that all repeat the first one.
        // An empty list has no item to repeat.
        if (!list->Empty()) replacements.Add(List(std::vector<Value>(kManyItems, (*list)[0])));
        return replacements;
    }
    if (field.As<Table>()) return Parse(kForTables);
    if (field.As<bool>()) return Parse(kForFlags);
    if (field.IsNumber()) return Parse(kForNumbers);
    List replacements = Parse(kForTexts);
    replacements.Add(std::string(kManyLetters, 'x'));
    // A text like "12" continues and gets the numbers below, while "abc" ends here.
    if (!ParseDouble(field.ToText())) return replacements;
    // The server sends many numbers as text.
    for (const char* number : {"0", "-1", "2147483647", "-2147483648", "9223372036854775807", "1e300", "nan"})
        replacements.Add(number);
    return replacements;
}

// Adds the damages of the field itself, then those of its children. A container with an address
// isn't replaced, but is still entered, so that the fields beside the address are covered. The
// place works as a stack: each child's name is pushed and popped again, so the caller finds it
// unchanged.
static void Collect(const Value& field, std::vector<std::string>& place, std::vector<FieldDamage>& damages) {
    if (!HoldsAddress(field)) {
        for (const Value& replacement : FindReplacements(field)) damages.push_back({place, replacement});
    }
    const auto enter = [&](const std::string& name, const Value& child) {
        place.push_back(name);
        Collect(child, place, damages);
        place.pop_back();
    };
    if (const auto* list = field.As<List>()) {
        if (!list->Empty()) enter("0", (*list)[0]);
    } else if (const auto* table = field.As<Table>()) {
        // If the keys come as "101", "102", "name", then "101" and "name" are entered and "102" is
        // skipped.
        bool hadNumber = false;
        for (const auto& [name, child] : *table) {
            const bool isNumber = ParseInt64(name).has_value();
            if (!isNumber || !hadNumber) enter(name, child);
            hadNumber |= isNumber;
        }
    }
}

std::vector<FieldDamage> FieldDamage::FindAll(const Table& reply) {
    std::vector<FieldDamage> damages;
    for (const char* part : {"result", "payload"}) {
        std::vector<std::string> place{part};
        if (reply.Contains(part)) Collect(reply[part], place, damages);
    }
    // Only damages the payloads: the other fields determine how they are read.
    const List messages = Dot::Array("async", reply);
    for (size_t i = 0; i < messages.Size(); ++i) {
        // The path begins like "async.0.payload", with the index as text, which Apply parses
        // again.
        std::vector<std::string> place{"async", engine::ToText(i), "payload"};
        Collect(Dot::Find("payload", messages[i]), place, damages);
    }
    return damages;
}

// The reply is passed by value, but tables share their content, so the caller's reply changes. If
// the path meets a value that is neither table nor list, the remaining names have no effect.
void FieldDamage::Apply(Table reply) const {
    Value node = std::move(reply);
    for (size_t i = 0; i < place.size(); ++i) {
        const std::string& name = place[i];
        const bool isLast = i + 1 == place.size();
        if (auto* table = node.As<Table>()) {
            if (!table->Contains(name)) return;
            // The temporary copy holds the child before node lets go of its parent, which may be
            // the last reference to it.
            if (!isLast) node = Value((*table)[name]);
            else if (replacement) table->Set(name, replacement);
            else table->Remove(name);
        } else if (auto* list = node.As<List>()) {
            const size_t index = ParseUInt32(name).value_or(0);
            // The list can be shorter than the one in which the damage was found.
            if (index >= list->Size()) return;
            if (!isLast) node = Value((*list)[index]);
            else if (replacement) list->Set(index, replacement);
            else list->RemoveAt(index);
        }
    }
}

std::string FieldDamage::ToText() const {
    std::string text;
    for (const std::string& name : place) text += (text.empty() ? "" : ".") + name;
    const std::string value = replacement ? JSON::Stringify(replacement).value_or("?") : "missing";
    // Cuts long values, such as the text of 5000 letters, to 60 characters.
    return text + " = " + value.substr(0, 60);
}

}  // namespace practice
