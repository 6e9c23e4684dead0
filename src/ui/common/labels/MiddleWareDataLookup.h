#pragma once

#include "engine/base/Delegate.h"
#include "playerdata/widgets/DataLookup.h"

#include <map>

namespace game {

class MiddleWareDataLookup;
/// Gets the widget and the path.
using MiddleWareDataLookupEvent = Delegate<void(MiddleWareDataLookup*, const std::string&)>;

/// Tells a screen's code of updates at the paths that its template names.
class MiddleWareDataLookup : public DataLookup {
    DESCRIBE(MiddleWareDataLookup, DataLookup)
public:
    /// Raised when a value differs from the one last seen; then, at every update, OnUpdateEvent.
    MiddleWareDataLookupEvent OnChangedEvent;
    MiddleWareDataLookupEvent OnUpdateEvent;
    /// A missing value raises nothing and is not remembered.
    bool IgnoreNull = false;

    /// The value last seen at a path, in any type of ReadValue; empty when there was none.
    template <class T>
    T GetValue(const std::string& dataID) const {
        T value{};
        if (const auto found = m_values.find(dataID); found != m_values.end()) ReadValue(found->second, value);
        return value;
    }
    template <class T>
    T GetValue(size_t index = 0) const {
        return index < dataIDList.size() ? GetValue<T>(dataIDList[index]) : T{};
    }

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    std::map<std::string, Value> m_values;
};

}  // namespace game
