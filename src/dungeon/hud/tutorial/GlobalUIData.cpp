/*
 * Provides the lessons for gestures and decides whether a HUD template belongs on the screen. The
 * lessons come from an asset that is loaded on first use, while the display test depends on the
 * game state and the quest log.
 */
#include "dungeon/hud/tutorial/GlobalUIData.h"

#include "characters/abilities/AbilityModel.h"
#include "content/assets/Assets.h"
#include "core/json/Flag.h"
#include "dungeon/quests/QuestLog.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "shell/events/GameStateEvents.h"

namespace game {

DESCRIBE_MEMBERS(GestureClassPrefabData, classModel, modalGestureText, modalButtonText, _prefabRef)
DESCRIBE_MEMBERS(GestureUIData, modalTitle, classPrefabs)
DESCRIBE_MEMBERS(StaticPrefabModel, prefabRef, side, sceneType, uiType, showIfQuestComplete, showIfObjectiveComplete)
DESCRIBE_MEMBERS(GlobalUIData, gestureData)

const GlobalUIData& GlobalUIData::Instance() {
    static Global<Ref<GlobalUIData>> instance;
    if (!*instance && QZ::Assets::Exists("Bundles/DataModels/GlobalUIData"))
        *instance = QZ::Assets::Load<GlobalUIData>("Bundles/DataModels/GlobalUIData");
    // The empty substitute is kept in the same reference, so there is something to return and
    // later calls get the same object.
    if (!*instance) *instance = &NewAsset<GlobalUIData>("GlobalUIData");
    return **instance;
}

const GestureUIData* GlobalUIData::GetGestureData(eSlotNumber slot) const {
    const int index = SlotNumberToArrayIndex(slot);
    // Value 1 reads element 0, and value 0 gives -1 and so null. The upper bound is the actual
    // size, since a loaded asset may hold a different number of lessons.
    return index >= 0 && index < static_cast<int>(gestureData.size()) ? &gestureData[index] : nullptr;
}

bool GlobalUIData::IsCurrentScene(eSceneType scenes) {
    const std::optional<eGameState> state = GetGameState();
    if (!state) return true;
    // The scenes are combined flags: 3 is Overworld and Dungeon, and passes in both states. In any
    // other known state the result is false, whatever flags are set.
    if (state == eGameState::Overworld) return QZ::Flag::IsSet(scenes, eSceneType::Overworld);
    return state == eGameState::Dungeon && QZ::Flag::IsSet(scenes, eSceneType::Dungeon);
}

bool GlobalUIData::ShouldDisplayUI(const StaticPrefabModel& model) {
    if (!IsCurrentScene(model.sceneType)) return false;
    // The objective counts only together with a quest. If both are set, the objective decides, and
    // the whole quest needn't be checked.
    if (!model.showIfQuestComplete) return true;
    if (model.showIfObjectiveComplete)
        return QuestLog::IsQuestObjectiveComplete(model.showIfQuestComplete.Get(), model.showIfObjectiveComplete.Get());
    return QuestLog::IsQuestComplete(model.showIfQuestComplete.Get());
}

std::string eSlotNumberUIExtensions::GetAssociatedSprite(eSlotNumber slot) {
    switch (slot) {
        case eSlotNumber::Mobility: return "Icon_Gesture_DoubleTap";
        case eSlotNumber::Charge: return "Icon_Gesture_DragHero";
        case eSlotNumber::AOE: return "Icon_Gesture_TapHero";
        case eSlotNumber::Ultimate: return "Icon_Gesture_Ultimate";
        case eSlotNumber::None: break;
    }
    return "";
}

}  // namespace game
