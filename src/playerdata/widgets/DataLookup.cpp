/*
 * Keeps a component's list of paths and its registrations with DataLookupsCache in step, and
 * reports values through OnLookupUpdate. The start registers the template's paths and then shows
 * them all; activation shows them again, to catch up with changes missed meanwhile. A call with an
 * empty path and null tells the widget that a binding has gone or that there is none.
 */
#include "playerdata/widgets/DataLookup.h"

#include "engine/base/Describe.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(DataLookup, dataIDList)

void DataLookup::OnStarted() {
    hasStarted = true;
    for (const std::string& dataID : dataIDList) DataLookupsCache::Instance().AddLookup(dataID, *this);
    FullLookupDataUpdate();
}

void DataLookup::OnEnabled() {
    // The first time, OnStarted follows and does the same.
    if (hasStarted) FullLookupDataUpdate();
}

void DataLookup::OnDestroyed() {
    DataLookupsCache::Instance().ClearLookup(*this);
}

void DataLookup::RegisterDataID(std::string dataID, bool isSecondaryDataID) {
    // Fills index 0 with an empty path, so registering "b" as secondary in an empty list gives
    // {"", "b"}.
    if (isSecondaryDataID && dataIDList.empty()) dataIDList.emplace_back();
    dataIDList.push_back(dataID);
    ShowPath(dataID);
    DataLookupsCache::Instance().AddLookup(dataID, *this);
}

void DataLookup::UnregisterDataID(std::string_view dataID) {
    const auto place = std::ranges::find(dataIDList, dataID);
    if (place == dataIDList.end()) return;
    // A copy, since erase destroys the element, and dataID may be a view of it.
    const std::string removed = *place;
    dataIDList.erase(place);
    // A path can be listed twice; the registration goes with its last entry.
    if (!IsDataIDRegistered(removed)) DataLookupsCache::Instance().RemoveLookup(removed, *this);
    OnLookupUpdate("", nullptr);
}

void DataLookup::ClearRegisteredDataIDs() {
    for (const std::string& dataID : dataIDList) DataLookupsCache::Instance().RemoveLookup(dataID, *this);
    dataIDList.clear();
    OnLookupUpdate("", nullptr);
}

bool DataLookup::IsDataIDRegistered(std::string_view dataID) const {
    return std::ranges::find(dataIDList, dataID) != dataIDList.end();
}

void DataLookup::SetDefaultDataID(std::string value) {
    if (dataIDList.empty()) dataIDList.emplace_back();
    const std::string old = std::exchange(dataIDList[0], value);
    // The old path keeps its registration if it is also bound at another index or equals the new
    // one.
    if (!IsDataIDRegistered(old)) DataLookupsCache::Instance().RemoveLookup(old, *this);
    DataLookupsCache::Instance().AddLookup(value, *this);
    OnLookupUpdate(value, GetDefaultLookupData<Value>());
}

void DataLookup::FullLookupDataUpdate() {
    // OnLookupUpdate may change the list.
    const std::vector<std::string> shown = dataIDList;
    if (shown.empty()) OnLookupUpdate("", nullptr);
    for (const std::string& dataID : shown) {
        if (!dataID.empty()) ShowPath(dataID);
    }
}

void DataLookup::SetAllowLookupUpdate(bool value) {
    allowLookupUpdate = value;
    if (value) FullLookupDataUpdate();
}

}  // namespace game
