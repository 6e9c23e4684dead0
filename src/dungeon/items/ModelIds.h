#pragma once

#include "characters/data/BaseDataModel.h"
#include "core/runtime/Debug.h"

namespace game {

/// Level authors refer to models, while the running game needs their ids. Fills ids from the referenced models and
/// clears the references; without references, ids stays as it is. A null reference is logged: "what" names the kind of
/// model, and "owner" the object.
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
