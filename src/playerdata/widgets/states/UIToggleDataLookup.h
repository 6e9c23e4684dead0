#pragma once

#include "playerdata/widgets/DataLookup.h"

namespace engine {
class Toggle;
}

namespace game {

/// Binds the toggle beside it to a boolean, in both directions.
class UIToggleDataLookup : public DataLookup {
    DESCRIBE(UIToggleDataLookup, DataLookup)
public:
    void SaveToggleValueToCache();

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnStarted() override;

private:
    Toggle& GetToggle() const;
};

}  // namespace game
