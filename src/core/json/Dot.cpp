#include "core/json/Dot.h"

#include "engine/base/Global.h"

#include <cmath>
#include <span>

namespace QZ {

namespace {

/// The value's entry of this name, or the value itself when it has no entries.
const Value& StepInto(const Value& value, std::string_view name) {
    if (auto* table = value.As<Table>()) return (*table)[name];
    if (auto* list = value.As<List>()) {
        const auto index = ParseInt32(name);
        if (index && *index >= 0 && static_cast<size_t>(*index) < list->Size()) return (*list)[*index];
    }
    return value;
}

/// "rewards[0]" or "[0]". Null when what stands between the brackets is no number.
const Value* StepIntoBrackets(const Value& value, std::string_view segment, size_t open, size_t close) {
    const std::string_view text = segment.substr(open + 1, close - open - 1);
    const auto index = ParseInt32(text);
    if (!index) {
        LogError("invalid index: " + std::string(text));
        return nullptr;
    }
    const Value& named = open > 0 && value.As<Table>() ? StepInto(value, segment.substr(0, open)) : value;
    auto* list = named.As<List>();
    return list && *index >= 0 ? &(*list)[*index] : &named;
}

const Value* Step(const Value& value, std::string_view segment) {
    const size_t open = segment.find('[');
    const size_t close = segment.find(']', open);
    if (close != segment.npos) return StepIntoBrackets(value, segment, open, close);
    return segment.empty() ? &value : &StepInto(value, segment);
}

using Digits = char[maxNumberSize];

/// The text form of whatever can be read as a number or boolean. It needs no memory but the digits.
std::string_view ReadableText(const Value& value, Digits& digits) {
    const auto write = [&](auto number) { return std::string_view(digits, WriteNumber(digits, number)); };
    switch (value.GetKind()) {
        case Value::Kind::Bool: return *value.As<bool>() ? "True" : "False";
        case Value::Kind::Int: return write(*value.As<int32_t>());
        case Value::Kind::Long: return write(*value.As<int64_t>());
        case Value::Kind::Float: return write(*value.As<float>());
        case Value::Kind::Double: return write(*value.As<double>());
        case Value::Kind::Text: return *value.As<std::string>();
        default: return {};
    }
}

template <class T>
T Read(std::string_view path, const Value& value, T otherwise, std::optional<T> (*parse)(std::string_view)) {
    Digits digits;
    return parse(ReadableText(Dot::Find(path, value), digits)).value_or(otherwise);
}

std::optional<int32_t> ParseRounded(std::string_view text) {
    if (const auto whole = ParseInt32(text)) return whole;
    const auto number = ParseFloat(text);
    if (!number) return std::nullopt;
    const double rounded = *number + 0.5;
    constexpr double end = 2147483648.0;
    return rounded > -end - 1 && rounded < end ? std::optional(static_cast<int32_t>(rounded)) : std::nullopt;
}

/// "NaN" would pass every limit that a caller sets, so it counts as unreadable, like "Infinity".
template <class T, std::optional<T> (*parse)(std::string_view)>
std::optional<T> ParseFinite(std::string_view text) {
    const auto number = parse(text);
    return number && std::isfinite(*number) ? number : std::nullopt;
}

template <class T>
T GetEmpty(Global<T>& shared, const char* complaint) {
    if (!shared->Empty()) {
        LogError(complaint);
        shared.Reset();
    }
    return *shared;
}

}  // namespace

const Value* Dot::Search(std::string_view path, const Value& value) {
    const Value* at = &value;
    while (!path.empty() && at) {
        if (at->IsNone()) return nullptr;
        const size_t end = std::min(path.find('.'), path.size());
        at = Step(*at, path.substr(0, end));
        path.remove_prefix(std::min(end + 1, path.size()));
    }
    return at;
}

const Value& Dot::Find(std::string_view path, const Value& value) {
    static const Value none;
    const Value* found = Search(path, value);
    return found ? *found : none;
}

List Dot::Array(std::string_view path, const Value& value, const engine::List& otherwise) {
    auto* list = Find(path, value).As<engine::List>();
    return list ? *list : otherwise;
}
List Dot::Array(std::string_view path, const Value& value) {
    auto* list = Find(path, value).As<engine::List>();
    return list ? *list : engine::List();
}
Table Dot::Object(std::string_view path, const Value& value, const Table& otherwise) {
    auto* table = Find(path, value).As<Table>();
    return table ? *table : otherwise;
}
Table Dot::Object(std::string_view path, const Value& value) {
    auto* table = Find(path, value).As<Table>();
    return table ? *table : Table();
}

std::string Dot::String(std::string_view path, const Value& value, std::string_view otherwise) {
    const Value& found = Find(path, value);
    return found.IsNone() ? std::string(otherwise) : found.ToText();
}
int32_t Dot::Integer(std::string_view path, const Value& value, int32_t otherwise) {
    return Read(path, value, otherwise, ParseRounded);
}
uint32_t Dot::UInteger(std::string_view path, const Value& value, uint32_t otherwise) {
    return Read(path, value, otherwise, ParseUInt32);
}
int64_t Dot::Long(std::string_view path, const Value& value, int64_t otherwise) {
    return Read(path, value, otherwise, ParseInt64);
}
float Dot::Single(std::string_view path, const Value& value, float otherwise) {
    return Read(path, value, otherwise, ParseFinite<float, ParseFloat>);
}
double Dot::Double(std::string_view path, const Value& value, double otherwise) {
    return Read(path, value, otherwise, ParseFinite<double, ParseDouble>);
}
bool Dot::Bool(std::string_view path, const Value& value, bool otherwise) {
    return Read(path, value, otherwise, ParseBool);
}
std::optional<int32_t> Dot::EnumNumber(std::string_view path, const Value& value, const EnumNames& names) {
    Digits digits;
    return names.Parse(ReadableText(Find(path, value), digits));
}

Colour Dot::Colour(std::string_view path, const Value& value, const engine::Colour& otherwise) {
    const Value& found = Find(path, value);
    if (!found.As<Table>()) return otherwise;
    const auto part = [&](std::string_view name) { return static_cast<float>(Integer(name, found, 255)) / 255; };
    return {part("r"), part("g"), part("b"), Single("a", found, 1)};
}

Value Dot::DeepCopy(const Value& source, const Value& destination) {
    auto* from = source.As<Table>();
    auto* to = destination.As<Table>();
    if (!from || !to) return source;
    Table merged = *to;
    for (const auto& [name, value] : *from) {
        Value* present = merged.Find(name);
        if (present) *present = DeepCopy(value, *present);
        else merged.Set(name, value);
    }
    return merged;
}

static Global<List> emptyArray;
static Global<Table> emptyObject;

List Dot::EmptyArray() {
    return GetEmpty(emptyArray, "Empty Array isnt empty anymore!");
}
Table Dot::EmptyObject() {
    return GetEmpty(emptyObject, "Empty Object isnt empty anymore!");
}

}  // namespace QZ
