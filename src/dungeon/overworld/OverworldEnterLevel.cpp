/*
 * Lets the local player open the selection of a dungeon group at an entrance in the overworld.
 * When the object is enabled, the quest condition is checked first, and an entrance that stays
 * active gets its name, an anchor and, unless hidden, a label taken from ObjectManager.
 */
#include "dungeon/overworld/OverworldEnterLevel.h"

#include "characters/control/PlayerManager.h"
#include "characters/stats/InteractableStatsComponent.h"
#include "core/runtime/Debug.h"
#include "dungeon/overworld/PartyHandler.h"
#include "dungeon/quests/QuestLog.h"
#include "dungeon/quests/QuestModel.h"
#include "dungeon/records/DungeonGroupModel.h"
#include "engine/base/Describe.h"
#include "shell/pools/ObjectManager.h"
#include "ui/framework/richtext/UIObjectText.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

DESCRIBE_MEMBERS(OverworldEnterLevel, dungeonGroup, successResetPoint, failureResetPoint, hideDisplayName,
                 questCompletionRequired, questObjectiveCompletionRequired)

constexpr Colour kNameColour{1, 195 / 255.f, 0, 1};

bool OverworldEnterLevel::HaveQuestPreRequisitesBeenMet() const {
    // The objective refines the quest and isn't a condition of its own: without a quest it is
    // ignored, and with one it replaces the test for the whole quest.
    if (!questCompletionRequired) return true;
    if (!questObjectiveCompletionRequired) return QuestLog::IsQuestComplete(questCompletionRequired.Get());
    return QuestLog::IsQuestObjectiveComplete(questCompletionRequired.Get(), questObjectiveCompletionRequired.Get());
}

void OverworldEnterLevel::DeactivatePOI() {
    if (!HaveQuestPreRequisitesBeenMet()) GetSceneObject().SetActive(false);
}

void OverworldEnterLevel::OnEnabled() {
    DeactivatePOI();
    // DeactivatePOI may just have switched the object off, and a hidden entrance must not get a
    // label.
    if (!GetSceneObject().IsActive() || !dungeonGroup) return;
    _displayName = dungeonGroup->DisplayName();
    // Markers and labels float there.
    if (!GetSceneObject().FindPath("HUDAnchor")) SceneObject::Create("HUDAnchor", &GetSceneObject());
    // OnEnabled can run again for the same object, and the test of _text keeps the first label
    // from being joined by a second.
    if (!hideDisplayName && !_text) ShowDisplayName();
    if (auto* stats = GetSceneObject().Get<InteractableStatsComponent>()) stats->ShouldOutline = false;
}

void OverworldEnterLevel::ShowDisplayName() {
    _text = ObjectManager::GetNext("UI/GlobalUI_Elements/UI_ObjectText");
    if (!_text) return;
    _text->SetParent(&GetSceneObject());
    if (auto* text = _text->Get<UIObjectText>()) text->Init(_displayName, kNameColour);
}

void OverworldEnterLevel::Interact(SceneObject* player) {
    const UIStack* screens = UIStack::Instance();
    // Without a UIStack no screen counts as blocking, so the interaction goes ahead.
    if (!PlayerManager::IsLocalPlayer(player) || (screens && screens->IsUIBlockingScreen())) return;
    if (dungeonGroup) DungeonGroupModel::SelectDungeonGroup(dungeonGroup.Get());
    else QZ::Debug::LogError("This POI has no dungeons set!");
}

void OverworldEnterLevel::OnConfirmResult(bool accepts, bool isLeader) {
    if (accepts && !isLeader) PartyHandler::Instance().LeaveParty();
}

}  // namespace game
