/*
 * Declares the catalog of monster set models, which is named "MonsterSets" and reached through
 * Instance.
 */
#pragma once

#include "dungeon/records/MonsterSetModel.h"
#include "shell/util/objects/ModelCatalog.h"

namespace game {

class MonsterSetCatalog : public ModelCatalog<MonsterSetModel> {
public:
    MonsterSetCatalog() : ModelCatalog("MonsterSets") {}
    static MonsterSetCatalog& Instance();
};

}  // namespace game
