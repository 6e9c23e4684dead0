#pragma once

#include "characters/data/BaseDataModel.h"
#include "core/runtime/Debug.h"

namespace game {

/// Level authors refer to models, and the running game goes by their ids. Replaces the ids by those of the models, and
/// drops the references. Without references the ids stay. what and owner are for the warning about an empty reference.
template <std::derived_from<BaseDataModel> Model>
void TakeIds(std::vector<Ref<Model>>& models, std::vector<int32_t>& ids, std::string_view what,
             std::string_view owner) {
    if (models.empty()) return;
    ids.clear();
    for (const Ref<Model>& model : models) {
        if (model) ids.push_back(model->GetId());
        else QZ::Debug::LogWarning("Found a null {0} in: {1}", what, owner);
    }
    models.clear();
}

}  // namespace game
