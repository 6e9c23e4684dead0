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

/// All that the server has told about the player, as it was sent: one tree of tables, lists and plain values. Replies
/// and pushed messages are merged into it, and whoever is bound to a path that changes is told at once.
///
///     auto& data = DataLookupsCache::Instance();
///     if (int32_t level = 0; data.SearchDataByID("user.level", level)) …
///     data.CacheData("campaigns.selected", "canyon");
///
/// DataID.h tells how paths are written. What is read belongs to the tree: change it only through these functions.
class DataLookupsCache {
public:
    static DataLookupsCache& Instance();

    /// Merges a table into the root: tables go key by key, none removes a key, lists and plain values replace what is
    /// there. Each path that arrives is announced, children before what holds them.
    void CacheData(const Table& data);
    /// The same with the result of a request. One without a table is logged and changes nothing.
    template <std::same_as<Value> T>
    void CacheData(const T& result) {
        CacheResult(result);
    }
    /// Merges one value. Throws when a reference in the path leads nowhere.
    void CacheData(std::string_view dataID, const Value& value);
    void CacheDataIgnoreNull(std::string_view dataID, const Value& value);
    /// Replaces a value as a whole; none removes it. It is announced with all that holds it or, to refresh, everything
    /// below it in place of a table or list itself.
    void SetCache(std::string_view dataID, const Value& value, bool refresh = false);

    /// Reads any type of ReadValue. False when there is none at the path: the result is then 0 or empty, whatever it
    /// was before.
    template <class T>
    bool SearchDataByID(std::string_view dataID, T& foundObject) const {
        return SearchDataByID(dataID, foundObject, dataCache);
    }
    /// The same in a tree of its own. References are still looked up here.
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
    /// A new table with the root's entries, which it shares with the tree.
    Table GetDataCache() const;

    /// From now on it is told of every change at exactly this path, written as in "mails[3]". What changes inside an
    /// item of a list is announced for the item alone, and what goes with a removed table for that table. With
    /// references, it is told when these change and when anything does at or below what they lead to.
    void AddLookup(std::string_view dataID, IDataLookup& lookup);
    void RemoveLookup(std::string_view dataID, const IDataLookup& lookup) { bindings.Remove(&lookup, dataID); }
    /// Takes it from all paths.
    void ClearLookup(const IDataLookup& lookup) { bindings.RemoveAll(&lookup); }
    bool IsLookupRegistered(const IDataLookup& lookup, std::string_view dataID) const {
        return bindings.Contains(&lookup, dataID);
    }

    /// A copy that shares no table or list with the source.
    static Value CloneData(const Value& source);

    /// Forgets all data and who is bound to it, when the player leaves.
    void ClearCache();

    /// Puts the texts that references lead to in their places. One that leads nowhere leaves nothing and gives false.
    bool ReplaceInlineDataIDWithCacheValue(std::string& dataID) const;
    /// Whether the paths are the same, or lead to the same place now.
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

    /// Lower folders read the same table.
    const Value dataCache = GetPlayerData();
    LookupBindings bindings;
    /// Waiting to be announced, the oldest first.
    QZ::Collections::Queue<UpdateLookupsCall> updateLookupsCallsStack;
    bool isAnnouncing = false;
};

}  // namespace game
