#pragma once

#include "core/Names.h"
#include "engine/assets/DataAsset.h"

namespace game {

/// Base of the data assets that catalogs find by name or id. In each kind, GetName returns another field.
class BaseDataModel : public DataAsset {
    DESCRIBE(BaseDataModel, DataAsset)
public:
    int32_t id = 0;

    int32_t GetId() const { return id; }
    void SetId(int32_t value) { id = value; }
    /// Gives the model a random id.
    void CreateId();

    /// The fields that the server also knows. Formulas are given as text.
    virtual Table GetServerData() const;
    /// Prepares the templates and effects that the model will need.
    virtual void Preload() {}

protected:
    /// The names of the described fields that make up the server data.
    virtual std::vector<std::string_view> ServerDataFields() const { return {}; }
};

}  // namespace game
