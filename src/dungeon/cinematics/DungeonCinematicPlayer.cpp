/*
 * Plays the opening cinematic of a dungeon when LevelStartEvent arrives, and the closing one when
 * PlayEndLevelCinematic is called. Both are cloned from the dungeon's originals and played with
 * the local player's object. The component listens only while it is enabled, and the last one
 * enabled is the one that instance() returns.
 */
#include "dungeon/cinematics/DungeonCinematicPlayer.h"

#include "characters/cinematics/Cinematic.h"
#include "characters/control/PlayerManager.h"
#include "dungeon/hud/story/GeneralNotificationHUDLogic.h"
#include "dungeon/records/DungeonModel.h"
#include "engine/base/Describe.h"
#include "shell/events/EventManager.h"
#include "shell/events/LevelEvents.h"

namespace game {

DESCRIBE_MEMBERS(DungeonCinematicPlayer, dungeon)

static Global<Ref<DungeonCinematicPlayer>> current;

DungeonCinematicPlayer* DungeonCinematicPlayer::instance() {
    return current->Get();
}

Cinematic* DungeonCinematicPlayer::InstantiateCinematic(bool opening) {
    if (!dungeon) return nullptr;
    const SceneObject* original = opening ? dungeon->OpeningCinematic() : dungeon->ClosingCinematic();
    // The clone keeps the original unchanged, so it can be played again. A clone without a
    // Cinematic component also gives null.
    return original ? Clone(*original).Get<Cinematic>() : nullptr;
}

bool DungeonCinematicPlayer::PlayEndLevelCinematic() {
    Cinematic* cinematic = InstantiateCinematic(false);
    if (!cinematic) return false;
    // This must be set before Play, so that the cinematic starts with it.
    cinematic->switches.SetTransitionToStillCameraRequired(true);
    Cinematic::Play(cinematic, PlayerManager::LocalPlayerGameObject());
    return true;
}

void DungeonCinematicPlayer::OnLevelStart(const LevelStartEvent&) {
    Cinematic* cinematic = InstantiateCinematic(true);
    if (cinematic) Cinematic::Play(cinematic, PlayerManager::LocalPlayerGameObject());
    auto* banner = GeneralNotificationHUDLogic::Instance();
    // The banner with the dungeon's name doesn't depend on the cinematic; it appears even if there
    // is no opening.
    if (banner && dungeon) banner->Show(dungeon->displayName, GeneralNotificationHUDLogic::GetStandardDisplayTime());
}

void DungeonCinematicPlayer::OnEnabled() {
    *current = this;
    EventManager::AddListener(this, &DungeonCinematicPlayer::OnLevelStart);
}

void DungeonCinematicPlayer::OnDisabled() {
    EventManager::RemoveListener(this, &DungeonCinematicPlayer::OnLevelStart);
    // If another component was enabled in the meantime, current already refers to that one and
    // must stay.
    if (*current == this) *current = nullptr;
}

}  // namespace game
