#pragma once

#include "playerdata/widgets/DataLookup.h"

namespace game {

/// Fills the ProgressBar beside it by the values at its two paths: the current one and the maximum. No screen has it
/// yet.
class UIProgressbarDataLookup : public DataLookup {
    DESCRIBE(UIProgressbarDataLookup, DataLookup)
public:
    /// Optional; a copy of this effect becomes the bar's thumb.
    Ref<SceneObject> ThumbFx;
    Ref<SceneObject> ThumbFxInstance;

    void OnCreated() override;
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
