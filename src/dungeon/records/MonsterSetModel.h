/*
 * Gives a list of characters a name and an id of its own, so that dungeons can share it by
 * reference.
 */
#pragma once

#include "characters/data/CharacterModel.h"

namespace game {

/// Enemies that appear together in a dungeon.
class MonsterSetModel : public BaseDataModel {
    DESCRIBE(MonsterSetModel, BaseDataModel)
public:
    std::string setName = "New Set";
    // Entries may be null; the export skips them.
    std::vector<Ref<CharacterModel>> characterModels;

    const std::string& GetName() const override { return setName; }
    Table GetServerData() const override;

protected:
    std::vector<std::string_view> ServerDataFields() const override { return {"setName"}; }
};

}  // namespace game
