/*
 * Keeps one tree of player data, merges or sets values in it and tells bound listeners about it. A
 * write by path first resolves the path's references, then changes the tree and queues its
 * announcements; listeners are called from that queue, after the write is complete. Tables and
 * lists are handles that share their contents, so helpers take them by value and still change the
 * tree. Listeners may write, unbind or be destroyed while they are called, hence the queue and the
 * repeated checks of the bindings.
 */
#include "playerdata/tree/DataLookupsCache.h"

#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/base/Object.h"
#include "playerdata/tree/DataID.h"
#include "playerdata/tree/SessionGap.h"

#include <algorithm>
#include <span>
#include <stdexcept>

namespace game {

static Global<DataLookupsCache> instance;

IDataLookup::~IDataLookup() {
    // The bindings hold plain pointers, so a listener must leave them before it is gone. Without a
    // cache there is nothing to leave.
    if (instance.Exists()) instance->ClearLookup(*this);
}

DataLookupsCache& DataLookupsCache::Instance() {
    return *instance;
}

namespace {

const Value* Child(const Value& node, std::string_view key) {
    if (auto* table = node.As<Table>()) return table->Find(key);
    auto* list = node.As<List>();
    const auto index = list ? ParseUInt32(key) : std::nullopt;
    return index && *index < list->Size() ? &(*list)[*index] : nullptr;
}

/// A list grows up to the index. False when the node takes no such key.
bool Put(Value& node, std::string_view key, const Value& value) {
    // References put the server's numbers into paths, and a damaged one would fill the memory.
    constexpr uint32_t kLongestList = 100'000;
    if (auto* table = node.As<Table>()) {
        table->Set(key, value);
        return true;
    }
    auto* list = node.As<List>();
    const auto index = list ? ParseUInt32(key) : std::nullopt;
    // Plain values and keys that are no number fail here, too. The highest index is 99,999. With
    // index 2, an empty list ends up with two nones before the value.
    if (!index || *index >= kLongestList) return false;
    while (list->Size() <= *index) list->Add(nullptr);
    list->Set(*index, value);
    return true;
}

std::string PathOf(std::string path, std::string_view key) {
    return path.append(path.empty() ? "" : ".").append(key);
}
std::string PathOfItem(std::string path, std::string_view index) {
    return path.append("[").append(index).append("]");
}

/// For a merge, wraps the value in the tables of its path. Lists can't be merged, so the value is stored in the
/// existing list, which is then used itself. A failure changes nothing.
bool WrapValue(Value node, const Value* present, std::span<const DataKey> keys, const Value& value) {
    const DataKey& key = keys.front();
    if (keys.size() == 1) return Put(node, key.name, value);
    present = present ? Child(*present, key.name) : nullptr;
    // A key before a dot gets a new table, because the merge adds its entries to those in the
    // cache. Any other key continues in the value that is there, or in a new list: the merge
    // replaces lists as a whole, so the old items must be in it. For "a[2]" in an empty tree, the
    // result is {"a": [none, none, value]}.
    const Value next = key.separator == '.' ? Value(Table()) : present && *present ? *present : Value(List());
    return WrapValue(next, present, keys.subspan(1), value) && Put(node, key.name, next);
}

struct Place {
    std::string dataID;
    Value value;
};

/// Stores the value below a node, and creates missing tables and lists of the path. `changed` gets all changed nodes,
/// the value first. A failure changes nothing.
bool StoreValue(Place node, std::span<const DataKey> keys, const Value& value, std::vector<Place>& changed) {
    const DataKey& key = keys.front();
    const Value* present = Child(node.value, key.name);
    Place next;
    next.dataID = node.value.As<List>() ? PathOfItem(node.dataID, key.name) : PathOf(node.dataID, key.name);
    if (keys.size() == 1) next.value = value;
    else if (present && *present) next.value = *present;
    else if (key.separator == '.') next.value = Table();
    else if (key.separator == '[') next.value = List();

    // Works from the inside out: a deeper failure returns before this node is touched. For
    // "a.b.c", the changed paths are a.b.c, a.b and a, in this order.
    if (keys.size() > 1 && !StoreValue(next, keys.subspan(1), value, changed)) return false;
    auto* table = node.value.As<Table>();
    // A table drops a key that gets none, but a list keeps the place, so that later items keep
    // their index.
    if (table && !next.value) table->Remove(key.name);
    else if (!Put(node.value, key.name, next.value)) return false;
    changed.push_back(std::move(next));
    return true;
}

}  // namespace

void DataLookupsCache::CacheData(const Table& data) {
    if (IsBetweenSessions()) return;
    CacheIncomingHash(data, *dataCache.As<Table>(), "", false);
    // What a listener changes waits until all listeners have heard the present change.
    if (!isAnnouncing) ProcessUpdateLookupsCallsStack();
}

void DataLookupsCache::CacheData(std::string_view dataID, const Value& value) {
    if (IsBetweenSessions()) return;
    const std::string path = Resolve(dataID);
    const std::vector<DataKey> keys = SplitDataID(path);
    const Table data;
    // Storing 5 at "a.b" becomes a merge of {"a": {"b": 5}}, so listeners of "a" get only {"b":
    // 5}, whatever else the table holds.
    if (!keys.empty() && WrapValue(data, &dataCache, keys, value)) CacheData(data);
    else LogWarning("Unknown node type! Nothing was stored at " + path);
}

void DataLookupsCache::CacheResult(const Value& result) {
    if (auto* data = result.As<Table>()) CacheData(*data);
    else LogError("CacheIncomingHash incomingHash == null");
}

void DataLookupsCache::CacheDataIgnoreNull(std::string_view dataID, const Value& value) {
    if (value) CacheData(dataID, value);
}

/// In a new table, null fields are announced, too: a widget may still show the value of an older table.
void DataLookupsCache::CacheIncomingHash(const Table& incoming, Table node, const std::string& path, bool isNew) {
    // The incoming table may be part of the tree and change during the merge, so its entries are copied.
    for (const auto& [key, value] : std::vector(incoming.begin(), incoming.end())) {
        const std::string dataID = PathOf(path, key);
        if (auto* table = value.As<Table>()) {
            const Table* present = node[key].As<Table>();
            // For an existing table this is a handle, so the recursion changes it in place.
            // Otherwise a new table is filled key by key and stored instead of the incoming one,
            // which later merges then leave alone.
            const Table merged = present ? *present : Table();
            CacheIncomingHash(*table, merged, dataID, !present);
            node.Set(key, merged);
        } else if (value) {
            node.Set(key, value);
            if (auto* list = value.As<List>()) {
                for (size_t i = 0; i < list->Size(); ++i)
                    StashUpdateLookupsCall(PathOfItem(dataID, ToText(i)), (*list)[i]);
            }
        } else if (!node.Remove(key) && !isNew) {
            // None for a key that an existing table doesn't have changes nothing, so nothing is
            // announced.
            continue;
        }
        StashUpdateLookupsCall(dataID, value);
    }
}

void DataLookupsCache::SetCache(std::string_view dataID, const Value& value, bool refresh) {
    if (IsBetweenSessions()) return;
    const std::string path = Resolve(dataID);
    const std::vector<DataKey> keys = SplitDataID(path);
    std::vector<Place> changed;
    if (keys.empty() || !StoreValue({"", dataCache}, keys, value, changed)) {
        return LogError("Unknown node type! Nothing was stored at " + path);
    }
    if (refresh) {
        // The first entry is the value's own path. RefreshStruct announces what is below it, or
        // the path itself for a plain value, so the entry is dropped and only the parents remain.
        RefreshStruct(changed.front().dataID, value);
        changed.erase(changed.begin());
    }
    for (Place& place : changed) StashUpdateLookupsCall(std::move(place.dataID), place.value);
    ProcessUpdateLookupsCallsStack();
}

void DataLookupsCache::RefreshStruct(const std::string& dataID, const Value& node) {
    if (auto* table = node.As<Table>()) {
        for (const auto& [key, value] : std::vector(table->begin(), table->end())) {
            const std::string child = PathOf(dataID, key);
            if (value) RefreshStruct(child, value);
            else Table(*table).Remove(key);
            // A plain entry was already announced by the recursion and is announced again here.
            // Tables and lists get only this call for their own path.
            StashUpdateLookupsCall(child, value);
        }
    } else if (auto* list = node.As<List>()) {
        for (size_t i = 0; i < list->Size(); ++i) {
            const std::string child = PathOfItem(dataID, ToText(i));
            const Value& item = (*list)[i];
            if (item.As<Table>() || item.As<List>()) RefreshStruct(child, item);
            StashUpdateLookupsCall(child, item);
        }
    } else {
        StashUpdateLookupsCall(dataID, node);
    }
}

const Value* DataLookupsCache::Find(std::string_view dataID, const Value& tree) const {
    std::string resolved;
    if (dataID.find_first_of("{<") != dataID.npos) {
        resolved = dataID;
        if (!ReplaceInlineDataIDWithCacheValue(resolved)) return nullptr;
        dataID = resolved;
    }
    const Value* node = &tree;
    for (DataKey key; node && TakeKey(dataID, key);) node = Child(*node, key.name);
    return node;
}

bool DataLookupsCache::SearchHashByDataID(std::string_view dataID, const Table& hash, Value& foundObject,
                                          bool considerNullParent) const {
    foundObject = {};
    std::string resolved(dataID);
    if (!ReplaceInlineDataIDWithCacheValue(resolved)) return false;
    Value node = hash;
    for (const DataKey& key : SplitDataID(resolved)) {
        const Value* child = Child(node, key.name);
        // A key that a table lacks, or any key below a plain value, is a failure even with
        // considerNullParent.
        if (!child) return considerNullParent && (node.IsNone() || node.As<List>());
        // The child lives in what node holds, so it is copied before node is overwritten.
        node = Value(*child);
    }
    foundObject = node;
    return true;
}

Table DataLookupsCache::GetDataCache() const {
    Table copy;
    for (const auto& [name, value] : *dataCache.As<Table>()) copy.Set(name, value);
    return copy;
}

bool DataLookupsCache::ReplaceInlineDataIDWithCacheValue(std::string& dataID) const {
    std::string replaced;
    size_t end = 0;
    bool areFound = true;
    for (const InlinePart& part : GetDataIDInlineParts(dataID)) {
        const Value* value = Find(part.dataID, dataCache);
        // The positions of the parts refer to the original text, so the result is built apart from
        // it. If "selected" holds "hero.7", "{selected}.level" becomes "hero.7.level".
        replaced.append(dataID, end, part.start - end);
        if (value && *value) value->AppendText(replaced);
        else areFound = false;
        end = part.end;
    }
    dataID = replaced.append(dataID, end);
    return areFound;
}

bool DataLookupsCache::AreDataIDEqualInLine(std::string_view dataIDA, std::string_view dataIDB) const {
    if (AreDataIDEqual(dataIDA, dataIDB)) return true;
    std::string a(dataIDA);
    std::string b(dataIDB);
    ReplaceInlineDataIDWithCacheValue(a);
    ReplaceInlineDataIDWithCacheValue(b);
    return a == b;
}

std::string DataLookupsCache::Resolve(std::string_view dataID) const {
    std::string path = NormalizeDataID(dataID);
    if (ReplaceInlineDataIDWithCacheValue(path)) return path;
    throw std::invalid_argument("Some dataID's inline parts cannot be found in the cache: " + std::string(dataID));
}

void DataLookupsCache::StashUpdateLookupsCall(std::string dataID, const Value& value) {
    updateLookupsCallsStack.Enqueue({std::move(dataID), value});
}

void DataLookupsCache::ProcessUpdateLookupsCallsStack() {
    // SetCache gets here even from within a listener and announces at once, while a merge there
    // only fills the queue. Restoring the old state instead of false keeps merges after such a
    // nested call waiting for the outer loop.
    const bool wasAnnouncing = std::exchange(isAnnouncing, true);
    while (!updateLookupsCallsStack.empty()) UpdateLookups(updateLookupsCallsStack.Dequeue());
    isAnnouncing = wasAnnouncing;
}

void DataLookupsCache::UpdateLookups(const UpdateLookupsCall& call) {
    const std::vector<IDataLookup*> lookups = bindings.GetBoundTo(call.DataID);
    for (IDataLookup* lookup : lookups) {
        // A listener that was called before may have unbound or destroyed this one.
        if (!bindings.Contains(lookup, call.DataID)) continue;
        try {
            if (lookup->ActiveInHierarchy() && lookup->AllowLookupUpdate())
                lookup->OnLookupUpdate(call.DataID, call.Value);
        } catch (...) {
            // An exception in one listener must not keep the others from being called.
            auto* object = bindings.Contains(lookup, call.DataID) ? dynamic_cast<const Object*>(lookup) : nullptr;
            // A listener that was destroyed in its own call has been unbound by its destructor.
            // Its pointer must not be used then, and only the path is logged.
            LogCaught((object ? object->GetLogName() + " at " : "") + call.DataID);
        }
    }
    // Bound paths with references to this one may resolve differently now.
    for (IDataLookup* lookup : lookups) {
        // When "selected" changes from "hero.7" to "hero.8", a listener of "{selected}.level" is
        // bound to hero.8 from here on. This includes listeners that were inactive and weren't
        // told.
        for (const std::string& dataID : bindings.GetPathsWithOthers(lookup)) AddLookup(dataID, *lookup);
    }
}

void DataLookupsCache::AddLookup(std::string_view dataID, IDataLookup& lookup) {
    if (dataID.empty()) return;
    LookupBindings::Paths paths;
    AddConcerns(dataID, paths);
    bindings.Add(&lookup, std::move(paths));
}

void DataLookupsCache::AddConcerns(std::string_view dataID, LookupBindings::Paths& paths) const {
    const auto add = [&](std::string path) {
        if (std::ranges::find(paths, path) == paths.end()) paths.push_back(std::move(path));
    };
    add(std::string(dataID));
    for (const InlinePart& part : GetDataIDInlineParts(dataID)) {
        AddConcerns(part.dataID, paths);
        // "sockets[{place}]" resolves to a list item, so the "]" belongs to the path.
        const bool isIndex = part.end < dataID.size() && dataID[part.end] == ']';
        // For "{selected}.level" with "hero.7" in "selected", the paths are the text itself,
        // "selected" and "hero.7". The target ends with the reference, so a change of the level
        // arrives as a change of hero.7.
        std::string target(dataID.substr(0, part.end + isIndex));
        // Without a value there is no target yet. The reference's own path is bound already, so
        // its first value makes UpdateLookups bind the target.
        if (ReplaceInlineDataIDWithCacheValue(target)) add(std::move(target));
    }
}

Value DataLookupsCache::CloneData(const Value& source) {
    if (auto* table = source.As<Table>()) {
        Table copy;
        for (const auto& [name, value] : *table) copy.Set(name, CloneData(value));
        return copy;
    }
    if (auto* list = source.As<List>()) {
        List copy;
        for (const Value& item : *list) copy.Add(CloneData(item));
        return copy;
    }
    return source;
}

void DataLookupsCache::ClearCache() {
    // Emptied in place, because dataCache and GetPlayerData() share this table. A new table would
    // separate the two.
    GetPlayerData().Clear();
    bindings = {};
    updateLookupsCallsStack.clear();
}

// Returns a reference, so callers can switch the state. While it is on, CacheData and SetCache
// ignore what they are given, but reading still works.
bool& IsBetweenSessions() {
    // The login first destroys the old scene, and then state with this lifetime.
    static Global<bool> isOn(Lifetime::Account);
    return *isOn;
}

}  // namespace game
