#pragma once

#include "characters/data/CharacterModel.h"
#include "shell/util/objects/ModelCatalog.h"

namespace game {

class ClassCatalog : public ModelCatalog<ClassModel> {
public:
    ClassCatalog() : ModelCatalog("Classes") {}
    static ClassCatalog& Instance();
};

class CharacterCatalog : public ModelCatalog<CharacterModel> {
public:
    CharacterCatalog() : ModelCatalog("Characters") {}
    static CharacterCatalog& Instance();
};

class AutoAttackCatalog : public ModelCatalog<AutoAttackSetModel> {
public:
    AutoAttackCatalog() : ModelCatalog("AutoAttacks") {}
    static AutoAttackCatalog& Instance();
};

/// The state machines for the behaviour of enemies.
class AITriggerCatalog {
public:
    AITriggerCatalog();
    static AITriggerCatalog& Instance();

    const std::vector<Ref<Graph>>& GetAllTriggers() const { return aiTriggers; }
    /// The first state machine with this name, or null.
    Graph* GetTrigger(std::string_view name) const;

private:
    std::vector<Ref<Graph>> aiTriggers;
};

}  // namespace game
