#pragma once

#include "characters/abilities/AbilitySlot.h"
#include "characters/data/ClassModel.h"
#include "engine/assets/DataAsset.h"
#include "engine/ui/placement/SideAnchor.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "shell/util/objects/ResourcesReference.h"

namespace game {

class QuestModel;
class QuestObjectiveModel;

/// The contents for one hero class of the window that teaches a gesture.
struct GestureClassPrefabData {
    DESCRIBE_RECORD(GestureClassPrefabData)

    Ref<ClassModel> classModel;
    std::string modalGestureText;
    std::string modalButtonText;
    ResourcesReference _prefabRef;

    /// The window's contents, or null.
    SceneObject* Prefab() const { return _prefabRef.Value<SceneObject>(); }
};

/// The lesson for the gesture that casts an ability slot.
struct GestureUIData {
    DESCRIBE_RECORD(GestureUIData)
    using ClassPrefabData = GestureClassPrefabData;

    std::string modalTitle;
    std::vector<ClassPrefabData> classPrefabs;
};

/// The scenes in which a part of the UI is used, as bit flags.
ENUM(eUISceneType, Overworld = 1, Dungeon = 2, Town = 4, Lobby = 8, NameSelector = 16)

/// A template that is part of the HUD in some scenes, optionally only after a quest.
struct StaticPrefabModel {
    DESCRIBE_RECORD(StaticPrefabModel)

    ResourcesReference prefabRef;
    ScreenSide side = ScreenSide::BottomLeft;
    eUISceneType sceneType{};
    eUIType uiType = eUIType::HUD_Static;
    Ref<QuestModel> showIfQuestComplete;
    Ref<QuestObjectiveModel> showIfObjectiveComplete;
    Ref<SceneObject> instance;

    SceneObject* Prefab() const { return prefabRef.Value<SceneObject>(); }
};

/// The data that the dungeons' HUD shares: the lessons for the gestures. UIHierarchyHelper has the templates.
class GlobalUIData : public DataAsset {
    DESCRIBE(GlobalUIData, DataAsset)
public:
    using eSceneType = eUISceneType;
    using StaticPrefabModel = game::StaticPrefabModel;

    /// One for each ability slot, from Mobility to Ultimate.
    std::vector<GestureUIData> gestureData = std::vector<GestureUIData>(4);

    /// Empty lessons if the asset is missing.
    static const GlobalUIData& Instance();

    /// Null for a slot without a gesture.
    const GestureUIData* GetGestureData(eSlotNumber slot) const;
    static int SlotNumberToArrayIndex(eSlotNumber slot) { return static_cast<int>(slot) - 1; }
    static eSlotNumber ArrayIndexToSlotNumber(int index) { return static_cast<eSlotNumber>(index + 1); }

    static bool ShouldDisplayUI(const StaticPrefabModel& model);
    /// Also true before there is a game state.
    static bool IsCurrentScene(eSceneType scenes);
};

namespace eSlotNumberUIExtensions {

/// The picture of the gesture that casts an ability slot; empty for a slot without one.
std::string GetAssociatedSprite(eSlotNumber slot);

}  // namespace eSlotNumberUIExtensions

}  // namespace game
