/*
 * Exports a set of enemies with its characters reduced to their ids, leaving out null references
 * so that the server gets only usable ids.
 */
#include "dungeon/records/MonsterSetModel.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(MonsterSetModel, setName, characterModels)

Table MonsterSetModel::GetServerData() const {
    Table data = BaseDataModel::GetServerData();
    List ids;
    for (const Ref<CharacterModel>& model : characterModels) {
        if (model) ids.Add(model->GetId());
    }
    data.Set("characterModels", ids);
    return data;
}

}  // namespace game
