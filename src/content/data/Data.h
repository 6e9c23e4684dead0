#pragma once

#include "service/Id.h"

#include <string_view>

namespace QZ::Lumox {

/// A user's document: values that belong to the client and outlast it, each under a name of its own. The DataManager
/// keeps it on the server, or it keeps itself among the device's settings.
class Data {
public:
    explicit Data(Id userId) : userId(userId) {}

    Id userId;
    Table data;
    /// The same values as JSON, as they were when they were saved: the trees may be edited after that.
    Table fragments;
    /// All of it was loaded.
    bool fullFetch = false;

    /// Takes in what is saved. Values that aren't named stay.
    void StoreResult(const Value& values, bool full);
    /// What differs from the saved values.
    Table Delta(const Table& values) const;
    /// These weren't saved after all, unless they have changed since.
    void TakeBack(const Table& delta);

    /// Among the device's settings, signed.
    void Save(std::string_view key) const;
    void Load(std::string_view key);
};

}  // namespace QZ::Lumox
