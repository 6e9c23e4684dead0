#pragma once

#include "core/Names.h"
#include "engine/assets/Bundle.h"

#include <memory>
#include <optional>
#include <string>

namespace VQ {

/// One whole bundle for a task to wait for, like an AssetLoader. The bundle stays open until Unload(). Nothing uses it
/// yet.
class BundleLoader {
public:
    /// The load is given up when its target is gone.
    BundleLoader(std::string bundleName, const Tracked* target);

    bool KeepWaiting() const { return !result->success && target.Lives(); }
    bool Success() const { return result->success.value_or(false); }
    /// Null after a failure, and after Unload().
    engine::Bundle* Bundle() const { return result->bundle.Get(); }
    void Unload();

private:
    struct Result {
        std::optional<bool> success;
        Ref<engine::Bundle> bundle;
    };

    std::string name;
    Life target;
    std::shared_ptr<Result> result = std::make_shared<Result>();
};

}  // namespace VQ
