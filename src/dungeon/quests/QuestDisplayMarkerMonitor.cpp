/*
 * Shows one marker above an overworld entrance to the dungeon of the current quest objective. The
 * entrances are handed in through LoadAndDisplayMarkers and matched by dungeon group. The marker
 * is created once, hidden, and is then moved from entrance to entrance; each refresh first
 * detaches and hides it.
 */
#include "dungeon/quests/QuestDisplayMarkerMonitor.h"

#include "content/assets/Assets.h"
#include "dungeon/quests/QuestManager.h"
#include "dungeon/records/DungeonModel.h"
#include "shell/events/GameStateEvents.h"

namespace game {

using namespace QZ;

void QuestDisplayMarkerMonitor::LoadAndDisplayMarkers(std::vector<Ref<IDungeonEntrance>> overworldEnterLevelMarkers) {
    _overworldEnterLevelMarkers = std::move(overworldEnterLevelMarkers);
    LoadQuestInteractionMarker();
    DisplayObjectiveMarkers();
}

void QuestDisplayMarkerMonitor::LoadQuestInteractionMarker() {
    // Both callers may run repeatedly, so an existing marker is kept.
    if (_questInteractionMarker) return;
    const auto* prefab = Assets::Load<SceneObject>("Bundles/VFX/FX_QuestMarker");
    if (!prefab) return;
    SceneObject& marker = Clone(*prefab);
    marker.SetLocalPosition(Vec3(0));
    marker.SetLocalRotation(Quat(1, 0, 0, 0));
    marker.SetName("FX_QuestInteractionMarker");
    marker.SetActive(false);
    _questInteractionMarker = &marker;
}

void QuestDisplayMarkerMonitor::DisplayObjectiveMarkers() {
    // Resetting comes before the checks, so each early return below leaves the marker hidden and
    // no longer attached to an old entrance.
    if (_questInteractionMarker) _questInteractionMarker->SetParent(nullptr);
    TurnOnQuestInteractionMarker(false);
    if (GetGameState() != eGameState::Overworld) return;
    const DungeonModel* dungeon = QuestManager::Instance().GetCurrentObjectiveDungeon();
    // A dungeon without a group must stop here, or it would match entrances that have no group
    // either.
    if (!dungeon || !dungeon->group) return;
    // There is one marker, so the last entrance of the group keeps it.
    for (const Ref<IDungeonEntrance>& entrance : _overworldEnterLevelMarkers) {
        if (entrance && dungeon->group == entrance->GetDungeonGroup()) ShowAbove(entrance->GetEntranceObject());
    }
}

// Returns the first matching entrance, while the marker ends up above the last. The two differ if
// a group has several entrances.
SceneObject* QuestDisplayMarkerMonitor::GetOverworldEnterLevelMarker(const DungeonModel* dungeon) const {
    if (!dungeon || !dungeon->group) return nullptr;
    for (const Ref<IDungeonEntrance>& entrance : _overworldEnterLevelMarkers) {
        if (entrance && dungeon->group == entrance->GetDungeonGroup()) return &entrance->GetEntranceObject();
    }
    return nullptr;
}

void QuestDisplayMarkerMonitor::TurnOnQuestInteractionMarker(bool on) {
    if (_questInteractionMarker && _questInteractionMarker->IsActive() != on) _questInteractionMarker->SetActive(on);
}

void QuestDisplayMarkerMonitor::SetQuestInteractionMarkerParentAndTransform(SceneObject* parent,
                                                                            const Quat& localRotation,
                                                                            const Vec3& localPosition) {
    if (!_questInteractionMarker) return;
    // The parent is set first because the rotation and position that follow are relative to it.
    if (_questInteractionMarker->GetParent() != parent) _questInteractionMarker->SetParent(parent);
    _questInteractionMarker->SetLocalRotation(localRotation);
    _questInteractionMarker->SetLocalPosition(localPosition);
}

void QuestDisplayMarkerMonitor::ShowAbove(SceneObject& object) {
    TurnOnQuestInteractionMarker(true);
    // Places the marker 2.5 units above the entrance's origin, along its own vertical axis.
    SetQuestInteractionMarkerParentAndTransform(&object, Quat(1, 0, 0, 0), Vec3(0, 2.5f, 0));
}

void QuestDisplayMarkerMonitor::OnLevelStart() {
    // The entrances belong to the overworld, so they are dropped in other states and have to be
    // handed in again on return.
    if (GetGameState() != eGameState::Overworld) _overworldEnterLevelMarkers.clear();
    LoadQuestInteractionMarker();
    DisplayObjectiveMarkers();
}

}  // namespace game
