#pragma once

#include "engine/scene/SceneObject.h"
#include "playerdata/tree/DataLookupsCache.h"

#include <string>
#include <string_view>
#include <vector>

namespace game {

/// Base of the components that show the player's data. A template names the paths, and the override of OnLookupUpdate
/// is called with each one's value at the start, each time the object is activated, and on every change while it is
/// active.
class DataLookup : public Component, public IDataLookup {
    DESCRIBE(DataLookup, Component)
public:
    /// The bound paths. The first is the default path. An empty one is skipped, but keeps its index. After the
    /// component has started, change them only with the functions below.
    std::vector<std::string> dataIDList;

    /// Shows one path's value. An empty path means that data is missing or was removed.
    void OnLookupUpdate(const std::string& /*dataID*/, const Value& /*value*/) override {}

    /// Binds one more path and shows it at once. A secondary one never becomes the default path.
    void RegisterDataID(std::string dataID, bool isSecondaryDataID = false);
    void UnregisterDataID(std::string_view dataID);
    void ClearRegisteredDataIDs();
    bool IsDataIDRegistered(std::string_view dataID) const;

    /// Empty when there is none.
    virtual std::string DefaultDataID() const { return dataIDList.empty() ? "" : dataIDList[0]; }
    /// Replaces the default path and shows its value.
    virtual void SetDefaultDataID(std::string value);

    /// The value at a path, as any type that ReadValue supports; false, 0 or empty if there is none. An empty path has
    /// no value, rather than all data.
    template <class T>
    static T GetLookupData(std::string_view dataID) {
        T found{};
        if (!dataID.empty()) DataLookupsCache::Instance().SearchDataByID(dataID, found);
        return found;
    }
    /// The value at one of the bound paths, counted from 0.
    template <class T>
    T GetBoundData(size_t index) const {
        return index < dataIDList.size() ? GetLookupData<T>(dataIDList[index]) : T{};
    }
    template <class T>
    T GetDefaultLookupData() const {
        return GetBoundData<T>(0);
    }

    /// Shows the values of all paths again.
    void FullLookupDataUpdate();

    /// While off, changes aren't shown. Switching it on shows the current values.
    bool AllowLookupUpdate() const override { return allowLookupUpdate; }
    virtual void SetAllowLookupUpdate(bool value);
    bool ActiveInHierarchy() const override { return GetSceneObject().IsActiveInTree(); }
    bool HasStarted() const { return hasStarted; }

    void OnStarted() override;
    void OnEnabled() override;
    void OnDestroyed() override;

protected:
    /// The component that a template has named, or else the one of that type on this object. Null if there is neither.
    template <class T>
    T* NamedOrBeside(Ref<T>& named) const {
        if (!named) named = GetSceneObject().Get<T>();
        return named.Get();
    }

private:
    void ShowPath(const std::string& dataID) { OnLookupUpdate(dataID, GetLookupData<Value>(dataID)); }

    bool hasStarted = false;
    bool allowLookupUpdate = true;
};

}  // namespace game
