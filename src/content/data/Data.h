#pragma once

#include "service/Id.h"

#include <string_view>

namespace QZ::Lumox {

/// A user's saved document: named values that the client wants to find again later. The DataManager stores it on the
/// server; Save() and Load() use the device's settings.
class Data {
public:
    explicit Data(Id userId) : userId(userId) {}

    Id userId;
    Table data;
    /// The same values as JSON, as they were when they were saved: the trees may be edited after that.
    Table fragments;
    /// All of it was loaded.
    bool fullFetch = false;

    /// Stores values that the server has; the others stay as they are.
    void StoreResult(const Value& values, bool full);
    /// The values that differ from the saved ones.
    Table Delta(const Table& values) const;
    /// Marks values as unsaved because saving them has failed, except those that have changed since.
    void TakeBack(const Table& delta);

    /// Among the device's settings, signed.
    void Save(std::string_view key) const;
    void Load(std::string_view key);
};

}  // namespace QZ::Lumox
