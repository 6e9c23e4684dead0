/*
 * Holds trees of values typed at run time. Lists and tables keep their content behind shared
 * pointers, so an edit through one copy shows in all. Visit turns the kind into typed content, and
 * copying, destroying and comparing rely on it. Tables find names by a scan or, when large, by a
 * hash index that must follow each change of entry positions. Per-thread state lets comparing cope
 * with cycles and destroying with deep trees.
 */
#include "engine/base/Value.h"

#include "engine/base/Delegate.h"
#include "engine/base/Object.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"

#include <algorithm>

namespace engine {

/// Lists and tables may lie in themselves. Two are equal unless something differs, so a pair that is being compared
/// already adds nothing.
template <class Compare>
static bool AreEqualTrees(const void* a, const void* b, Compare compare) {
    // The pairs that this thread is comparing right now. If two lists each hold themselves, their
    // items lead back to the same pair; finding it here ends the recursion. Lists and tables get
    // separate vectors, since each lambda type instantiates the template anew, but a cycle through
    // both still meets its first pair again.
    static thread_local std::vector<std::pair<const void*, const void*>> compared;
    // Shared content is equal without a look inside, even if it holds a NaN, which differs from
    // itself.
    if (a == b || std::ranges::find(compared, std::pair(a, b)) != compared.end()) return true;
    compared.emplace_back(a, b);
    const bool areEqual = compare();
    compared.pop_back();
    return areEqual;
}

List::List() : items(std::make_shared<std::vector<Value>>()) {}
List::List(std::initializer_list<Value> items) : items(std::make_shared<std::vector<Value>>(items)) {}
List::List(std::vector<Value> items) : items(std::make_shared<std::vector<Value>>(std::move(items))) {}

// A bad index throws std::out_of_range here, whereas Insert clamps it and RemoveAt ignores it:
// with 3 items, Insert(9, value) appends.
void List::Set(size_t index, Value value) {
    items->at(index) = std::move(value);
}
void List::Add(Value value) {
    items->push_back(std::move(value));
}
void List::Insert(size_t index, Value value) {
    items->insert(items->begin() + std::min(index, Size()), std::move(value));
}
void List::RemoveAt(size_t index) {
    if (index < Size()) items->erase(items->begin() + index);
}
void List::Clear() {
    items->clear();
}
bool operator==(const List& a, const List& b) {
    return AreEqualTrees(a.GetIdentity(), b.GetIdentity(), [&] { return *a.items == *b.items; });
}

/// Most tables are small, so names are compared one by one; large ones get an index of name hashes.
struct Table::Data {
    static constexpr size_t kIndexFrom = 12;

    std::vector<Entry> entries;
    std::vector<uint32_t> index;  // open addressing; 0 is free, else the entry's position + 1

    static size_t Hash(std::string_view name) { return std::hash<std::string_view>()(name); }

    Entry* Find(std::string_view name) {
        if (index.empty()) {
            for (Entry& entry : entries) {
                if (entry.name == name) return &entry;
            }
            return nullptr;
        }
        // Probes slot by slot from the name's hash. The mask wraps around at the end, which needs
        // a size that is a power of two. Add keeps at least half of the slots free, so a missing
        // name reaches a 0 and the loop ends.
        for (size_t at = Hash(name);; ++at) {
            uint32_t position = index[at & (index.size() - 1)];
            if (position == 0) return nullptr;
            if (entries[position - 1].name == name) return &entries[position - 1];
        }
    }

    // The caller must have checked that the name is missing; a duplicate would stay hidden behind
    // the first entry.
    Value& Add(std::string name) {
        Entry& entry = entries.emplace_back(std::move(name));
        // An empty index makes this true, so small tables call Reindex each time, which leaves the
        // index empty up to 11 entries. The 12th builds 64 slots; they last for 32 entries, and
        // the 33rd (66 > 64) rebuilds with 256.
        if (entries.size() * 2 > index.size()) {
            Reindex();
        } else {
            Index(entries.size() - 1);
        }
        return entry.value;
    }

    void Index(size_t position) {
        size_t at = Hash(entries[position].name);
        while (index[at & (index.size() - 1)] != 0) ++at;
        index[at & (index.size() - 1)] = static_cast<uint32_t>(position + 1);
    }

    void Reindex() {
        if (entries.size() < kIndexFrom) return index.clear();
        size_t size = 64;
        while (size < entries.size() * 4) size *= 2;
        index.assign(size, 0);
        for (size_t position = 0; position < entries.size(); ++position) Index(position);
    }
};

Table::Table() : data(std::make_shared<Data>()) {}
Table::Table(std::initializer_list<Entry> entries) : Table() {
    // Set makes a name that is given twice keep its first place and take its last value.
    for (const Entry& entry : entries) Set(entry.name, entry.value);
}

size_t Table::Size() const {
    return data->entries.size();
}

const Value& Table::operator[](std::string_view name) const {
    static const Value none;
    const Entry* entry = data->Find(name);
    return entry ? entry->value : none;
}

Value* Table::Find(std::string_view name) const {
    Entry* entry = data->Find(name);
    return entry ? &entry->value : nullptr;
}

// The reference points into the vector of entries, so adding or removing entries can invalidate
// it.
Value& Table::At(std::string name) {
    Entry* entry = data->Find(name);
    return entry ? entry->value : data->Add(std::move(name));
}

void Table::Set(std::string_view name, Value value) {
    Entry* entry = data->Find(name);
    (entry ? entry->value : data->Add(std::string(name))) = std::move(value);
}

bool Table::Remove(std::string_view name) {
    Entry* entry = data->Find(name);
    if (!entry) return false;
    data->entries.erase(data->entries.begin() + (entry - data->entries.data()));
    // Erasing moves the later entries down by one, so the positions in the index no longer fit.
    data->Reindex();
    return true;
}

void Table::Clear() {
    data->entries.clear();
    data->index.clear();
}

void Table::Reserve(size_t entries) {
    data->entries.reserve(entries);
}
const Table::Entry* Table::begin() const {
    return data->entries.data();
}
const Table::Entry* Table::end() const {
    return data->entries.data() + data->entries.size();
}

bool operator==(const Table& a, const Table& b) {
    return AreEqualTrees(a.GetIdentity(), b.GetIdentity(), [&] {
        // Order doesn't count. As names are unique and the sizes equal, it is enough to find each
        // entry of a in b.
        return a.Size() == b.Size() && std::ranges::all_of(a, [&](const Table::Entry& entry) {
                   const Value* other = b.Find(entry.name);
                   return other && *other == entry.value;
               });
    });
}

Value::Value(const ValueFunction& function) {
    if (function) Hold(Function(std::make_shared<const ValueFunction>(function)));
}

// Content reinterprets raw bytes without a check, so each kind must be paired with exactly the
// type that Hold stored for it. For none, visit isn't called.
template <class Self, class F>
void Value::Visit(Self& value, F&& visit) {
    switch (value.kind) {
        case Kind::None: return;
        case Kind::Bool: return visit(value.template Content<bool>());
        case Kind::Int: return visit(value.template Content<int32_t>());
        case Kind::Long: return visit(value.template Content<int64_t>());
        case Kind::Float: return visit(value.template Content<float>());
        case Kind::Double: return visit(value.template Content<double>());
        case Kind::Text: return visit(value.template Content<std::string>());
        case Kind::List: return visit(value.template Content<List>());
        case Kind::Table: return visit(value.template Content<Table>());
        case Kind::Object: return visit(value.template Content<Ref<Object>>());
        case Kind::Record: return visit(value.template Content<Record>());
        case Kind::Function: return visit(value.template Content<Function>());
    }
}

Value::Value(const Value& other) {
    Visit(other, [this](const auto& held) { Hold(held); });
}

void Value::Destroy() {
    if (kind == Kind::Text) return std::destroy_at(&Content<std::string>());

    // What lies deeper than this waits until the rest is gone, so that no tree can exhaust the stack.
    constexpr int deepest = 64;
    // Destroying a list's last holder destroys its items, which come back here one level deeper.
    // At depth 64 a value moves to waiting instead, and the outermost call destroys it later,
    // starting from depth 1 again. The stack thus stays bounded however long the chain is.
    static thread_local int depth = 0;
    static thread_local std::vector<Value> waiting;
    if (depth == deepest) return waiting.emplace_back().MoveFrom(*this);

    ++depth;
    Visit(*this, [](auto& held) { std::destroy_at(&held); });
    while (depth == 1 && !waiting.empty()) {
        // Must leave the vector before it is destroyed, since its own content may add to waiting.
        const Value next = std::move(waiting.back());
        waiting.pop_back();
    }
    --depth;
}

// A reference tests false once its object is destroyed, so such a value becomes none by itself
// while GetKind still says Object.
bool Value::IsNone() const {
    return kind == Kind::None || (kind == Kind::Object && !Content<Ref<Object>>());
}

const ValueFunction* Value::AsFunction() const {
    auto* function = As<Function>();
    return function ? function->get() : nullptr;
}

std::string Value::ToText() const {
    if (auto* text = As<std::string>()) return *text;
    std::string text;
    AppendText(text);
    return text;
}

void Value::AppendText(std::string& text) const {
    switch (GetKind()) {
        case Kind::None: break;
        case Kind::Bool: text += *As<bool>() ? "True" : "False"; break;
        case Kind::Int: AppendNumber(text, int64_t{*As<int32_t>()}); break;
        case Kind::Long: AppendNumber(text, *As<int64_t>()); break;
        // Passed on as a float, because 0.1f widened to a double is about 0.10000000149.
        case Kind::Float: AppendNumber(text, *As<float>()); break;
        case Kind::Double: AppendNumber(text, *As<double>()); break;
        case Kind::Text: text += *As<std::string>(); break;
        case Kind::List: text += "List[" + std::to_string(As<List>()->Size()) + "]"; break;
        case Kind::Table: text += "Table[" + std::to_string(As<Table>()->Size()) + "]"; break;
        case Kind::Object:
            if (auto object = AsRef<Object>()) text += object->GetLogName();
            break;
        case Kind::Record: text += TypeName(); break;
        case Kind::Function: text += "Function"; break;
    }
}

std::string Value::TypeName() const {
    // Indexed by kind, so the order must be that of Kind. A destroyed object has no class to ask
    // and reads as "Object".
    static constexpr const char* names[] = {"None", "Bool", "Int",   "Long",   "Float",  "Double",
                                            "Text", "List", "Table", "Object", "Record", "Function"};
    if (auto object = AsRef<Object>()) return std::string(object->GetClass().name);
    if (auto* record = As<Record>()) return NameOfType(*record->type);
    return names[static_cast<size_t>(kind)];
}

// A long beyond 2^53 may be rounded: 9007199254740993 gives 9007199254740992. A bool doesn't count
// as a number and gives the default.
double Value::ToNumber(double otherwise) const {
    switch (GetKind()) {
        case Kind::Int: return *As<int32_t>();
        case Kind::Long: return static_cast<double>(*As<int64_t>());
        case Kind::Float: return *As<float>();
        case Kind::Double: return *As<double>();
        default: return otherwise;
    }
}

bool operator==(const Value& a, const Value& b) {
    // Settled first, so that a destroyed object equals none and any other destroyed one.
    if (a.IsNone() || b.IsNone()) return a.IsNone() && b.IsNone();
    // Values made separately from one delegate hold different shared pointers, so the delegates
    // themselves are compared.
    if (a.AsFunction() && b.AsFunction()) return *a.AsFunction() == *b.AsFunction();
    // Kinds aren't converted: the int 1 and the double 1.0 differ. Only with equal kinds may b's
    // content be read as T.
    bool isSame = a.kind == b.kind;
    if (isSame) Value::Visit(a, [&]<class T>(const T& held) { isSame = held == b.Content<T>(); });
    return isSame;
}

}  // namespace engine
