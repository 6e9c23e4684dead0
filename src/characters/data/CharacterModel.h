#pragma once

#include "characters/data/AutoAttackSetModel.h"
#include "characters/data/ClassModel.h"

namespace engine {
class Graph;
}

namespace game {

ENUM(eGender, Male = 0, Female)
/// The folder of a character's templates.
ENUM(eResourceDirectory, Player = 0, NPC, Enemies, Box)

/// A kind of character: a hero class, an NPC, an enemy or a box.
class CharacterModel : public BaseDataModel {
    DESCRIBE(CharacterModel, BaseDataModel)
public:
    static constexpr std::string_view AllowedVariables[] = {"Level"};

    std::string name = "New Character";
    std::string displayName;
    Ref<ClassModel> characterClass;
    Ref<AutoAttackSetModel> autoAttack;
    std::string portraitName;
    eResourceDirectory resourceDirectory = eResourceDirectory::Enemies;
    /// May contain "{Gender}".
    std::string prefabName;
    eDamageType elementalType = eDamageType::Neutral;
    std::string audioName;
    bool isNPC = false;
    bool isPlayer = false;
    eTeamId team = eTeamId::Player;
    Colour dialogueTextColor = Colour::black;

    float speed = 0;
    /// The body's radius, for avoidance and melee range.
    float rvoRadius = 0;
    /// Added to the height of the collision box.
    float heightOffset = 0;

    /// The number of attack slots around a target that it takes, and its priority when they are assigned.
    int slotSize = 1;
    int slotPriority = 1;
    int difficultyRating = 0;
    float detectionArea = 0;
    float chaseDistance = 0;
    ResourcesReference aiTriggerRef;

    const std::string& GetName() const override { return name; }
    /// The state machine of an enemy's behaviour, or null.
    Graph* AITrigger() const;
    /// 1 for a body of ordinary size.
    float CharacterRadiusNormalized() const { return rvoRadius / 0.7f; }

    /// The paths of its templates. Those for the main land end in "-M".
    std::string ResourcePrefabName() const;
    std::string ResourcePrefabNameMain() const { return ResourcePrefabName() + "-M"; }
    std::string PrefabNameFromGender(eGender gender) const;
    std::string PrefabNameFromGenderMain(eGender gender) const { return PrefabNameFromGender(gender) + "-M"; }

    void Preload() override;
    /// For players, both also preload the template.
    void PreloadWithGender(eGender gender);
    void PreloadWithGenderMain(eGender gender);

protected:
    std::vector<std::string_view> ServerDataFields() const override { return {"name", "isNPC", "difficultyRating"}; }
};

}  // namespace game
