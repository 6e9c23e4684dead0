#pragma once

#include "core/runtime/Collections.h"
#include "gamedata/PlayerData.h"
#include "playerdata/tree/IDataLookup.h"
#include "playerdata/tree/LookupBindings.h"
#include "playerdata/tree/ReadValue.h"

#include <concepts>
#include <string>
#include <string_view>

namespace game {

/// The player's data as the server has sent it: one tree of tables, lists and plain values. Replies and pushed messages
/// are merged into it, and listeners that are bound to a changed path are called at once.
///
///     auto& data = DataLookupsCache::Instance();
///     if (int32_t level = 0; data.SearchDataByID("user.level", level)) …
///     data.CacheData("campaigns.selected", "canyon");
///
/// DataID.h describes the paths. Tables and lists that are read are shared with the tree: change them only through
/// these functions.
class DataLookupsCache {
public:
    static DataLookupsCache& Instance();

    /// Merges a table into the root: tables go key by key, none removes a key, lists and plain values replace what is
    /// there. Each path that arrives is announced, children before what holds them.
    void CacheData(const Table& data);
    /// Merges the result of a request. A result that isn't a table is logged and ignored.
    template <std::same_as<Value> T>
    void CacheData(const T& result) {
        CacheResult(result);
    }
    /// Merges one value. Throws if a reference in the path has no value.
    void CacheData(std::string_view dataID, const Value& value);
    void CacheDataIgnoreNull(std::string_view dataID, const Value& value);
    /// Replaces a whole value; none removes it. Announces the path and all its parents. With refresh, announces
    /// everything below a table or list instead of the table or list itself.
    void SetCache(std::string_view dataID, const Value& value, bool refresh = false);

    /// Reads a value as any type that ReadValue supports. Without a value at the path, returns false and sets the
    /// result to 0 or empty.
    template <class T>
    bool SearchDataByID(std::string_view dataID, T& foundObject) const {
        return SearchDataByID(dataID, foundObject, dataCache);
    }
    /// The same in another tree. References are still looked up in this one.
    template <class T>
    bool SearchDataByID(std::string_view dataID, T& foundObject, const Value& tree) const {
        if (const Value* found = Find(dataID, tree)) return ReadValue(*found, foundObject);
        foundObject = T();
        return false;
    }

    /// Reads a value of any kind below a table. With considerNullParent, a path that runs into none or past the end of
    /// a list counts as found, with none as its value.
    bool SearchHashByDataID(std::string_view dataID, const Table& hash, Value& foundObject,
                            bool considerNullParent = false) const;
    /// A new table with the root's entries. Their contents are shared with the tree.
    Table GetDataCache() const;

    /// Binds a listener to changes at exactly this path, such as "mails[3]". A change inside a list's item is only
    /// announced for the item, and the removal of a table only for the table. If the path has references, the listener
    /// is also called when these change, and for every change at or below the path that they lead to.
    void AddLookup(std::string_view dataID, IDataLookup& lookup);
    void RemoveLookup(std::string_view dataID, const IDataLookup& lookup) { bindings.Remove(&lookup, dataID); }
    /// Unbinds the listener from all paths.
    void ClearLookup(const IDataLookup& lookup) { bindings.RemoveAll(&lookup); }
    bool IsLookupRegistered(const IDataLookup& lookup, std::string_view dataID) const {
        return bindings.Contains(&lookup, dataID);
    }

    /// A copy that shares no table or list with the source.
    static Value CloneData(const Value& source);

    /// Removes all data and listeners when the player's session ends.
    void ClearCache();

    /// Replaces the references by the texts at their paths. A reference without a value is replaced by "", and the
    /// result is false.
    bool ReplaceInlineDataIDWithCacheValue(std::string& dataID) const;
    /// True if the paths are the same after their references were replaced.
    bool AreDataIDEqualInLine(std::string_view dataIDA, std::string_view dataIDB) const;

private:
    struct UpdateLookupsCall {
        std::string DataID;
        engine::Value Value;
    };

    void CacheResult(const Value& result);
    const Value* Find(std::string_view dataID, const Value& tree) const;
    std::string Resolve(std::string_view dataID) const;

    void CacheIncomingHash(const Table& incoming, Table node, const std::string& path, bool isNew);
    void RefreshStruct(const std::string& dataID, const Value& node);

    void StashUpdateLookupsCall(std::string dataID, const Value& value);
    void ProcessUpdateLookupsCallsStack();
    void UpdateLookups(const UpdateLookupsCall& call);
    void AddConcerns(std::string_view dataID, LookupBindings::Paths& paths) const;

    /// The same table that lower folders read through GetPlayerData().
    const Value dataCache = GetPlayerData();
    LookupBindings bindings;
    /// Changes that wait to be announced, the oldest first.
    QZ::Collections::Queue<UpdateLookupsCall> updateLookupsCallsStack;
    bool isAnnouncing = false;
};

}  // namespace game
