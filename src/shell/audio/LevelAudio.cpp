/*
 * Chooses the music and ambience of a level from the player's zone, the fights and the game state,
 * all kept in the shared level. PostDungeonMusicSoundEvent decides whether a change of music is
 * allowed, and SwitchMusic carries it out. Zone changes, fights seen in OnFrame and the aggro and
 * target events all lead there. Names contain the zone, so requests made before it is known wait
 * until ChangeEnvironment has set it. The dungeon's music is tracked here in level->music, apart
 * from the slot of PostGlobalMusicEvent.
 */
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/frame/Clock.h"
#include "engine/stage/cameras/Camera.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/audio/EnvironmentHelper.h"
#include "shell/events/CharacterEvents.h"
#include "shell/events/GameStateEvents.h"
#include "shell/events/LevelEvents.h"
#include "shell/hooks/PlayerHooks.h"

#include <map>

namespace game {

DESCRIBE_MEMBERS(CorvaneAudio)

namespace {

/// The seconds between two changes of the environment, and after which a fight counts as over.
constexpr double kEnvironmentChangeThreshold = 1.8;
constexpr double kMusicChangeThreshold = 0.5;

// The static methods and the component's handlers share this state, so zones and music can be set
// without a component at hand.
struct LevelSound {
    /// The player's zone, as it is called in the sounds' names; empty before the first.
    std::string zone;
    // The last environment that was accepted. The zone can be ahead of it, as it changes even when
    // the ambience stays.
    eEnvironmentType environment = eEnvironmentType::Unknown;
    double environmentSince = 0;
    /// The zone whose ambience plays.
    std::string ambienceZone;

    // The name as it was posted, kept because the zone may have changed by the time the music must
    // stop.
    std::string music;
    eDungeonMusicLevel musicLevel = eDungeonMusicLevel::Unknown;
    double lastFight = 0;

    // The latest request made without a zone; Unknown means that none waits.
    eDungeonMusicLevel awaitedMusic = eDungeonMusicLevel::Unknown;
    bool playsAwaitedMusic = true;
    bool awaitsIntroSting = false;

    Ref<SceneObject> player;
    Ref<SceneObject> lastTarget;
    Ref<Camera> camera;
    // Off in battles, where the listener still follows the character.
    bool fightsChangeMusic = false;
    std::map<Ref<SceneObject>, eGroundType> grounds;
};
Global<LevelSound> level;

void SwitchMusic(eDungeonMusicLevel wanted, bool play) {
    // The old music must stop before its name is overwritten.
    CorvaneAudio::PostEvent(level->music, false);
    level->music = CorvaneAudio::GetDungeonMusicEventName(level->zone, wanted);
    level->musicLevel = wanted;
    // Counts as a fight, so that Medium started by aggro or a target lasts at least 0.5 seconds
    // even if nobody strikes.
    level->lastFight = GetClock().time;
    CorvaneAudio::PostEvent(level->music, play);
}

/// Plays the sounds that had to wait for the player's zone.
void PlayAwaited() {
    if (level->awaitedMusic != eDungeonMusicLevel::Unknown)
        SwitchMusic(std::exchange(level->awaitedMusic, eDungeonMusicLevel::Unknown), level->playsAwaitedMusic);
    if (std::exchange(level->awaitsIntroSting, false)) CorvaneAudio::PostIntroSting();
}

std::string GetAmbience(const std::string& zone) {
    // No name means no ambience. Otherwise "Cave" becomes "Ambience_Level_Cave" in a dungeon and
    // "Ambience_OW_Cave" in the overworld.
    if (zone.empty() || zone == ToText(eEnvironmentType::Unknown)) return "";
    if (GetGameState() == eGameState::Dungeon) return "Ambience_Level_" + zone;
    if (GetGameState() == eGameState::Overworld) return "Ambience_OW_" + zone;
    return "";
}

void ChangeEnvironment(eEnvironmentType environment) {
    // Set first, because the names that PlayAwaited builds need it.
    level->zone = ToText(environment);
    PlayAwaited();
    // If nothing waited, a dungeon begins with Low. In other game states this call does nothing.
    if (level->musicLevel == eDungeonMusicLevel::Unknown)
        CorvaneAudio::PostDungeonMusicSoundEvent(eDungeonMusicLevel::Low);
    // The first known environment has no earlier one to compare with, so it skips the tests for a
    // repeat and for the time.
    const bool isFirst = level->environment == eEnvironmentType::Unknown && environment != eEnvironmentType::Unknown;
    const double now = GetClock().time;
    if (!isFirst) {
        if (environment == level->environment) return;
        // With a change accepted at 10.0 seconds, one at 11.0 is dropped and one at 12.0 gets
        // through. This keeps the ambience from flickering at the border of two zones.
        if (now - level->environmentSince < kEnvironmentChangeThreshold) return;
        CorvaneAudio::PostEvent(GetAmbience(std::exchange(level->ambienceZone, "")), false);
    }
    level->environment = environment;
    level->environmentSince = now;
    if (CorvaneAudio::PostAmbientSoundEvent(GetAmbience(level->zone), true)) level->ambienceZone = level->zone;
}

/// True if the player attacks an enemy or is attacked.
bool IsFighting(SceneObject& player) {
    const PlayerHooks& hooks = GetPlayerHooks();
    if (SceneObject* target = hooks.getAttackTarget(player)) {
        const bool isSame = level->lastTarget == target;
        level->lastTarget = target;
        if (isSame || hooks.isEnemy(*target)) return true;
    }
    // Being attacked is enough, even if the player has no target.
    return hooks.isAttacked(player);
}

void FollowFight(SceneObject& player) {
    if (IsFighting(player)) {
        level->lastFight = GetClock().time;
        // Unknown is -1 and Low is 0, so both rise to Medium, while High stays.
        if (level->musicLevel <= eDungeonMusicLevel::Low)
            CorvaneAudio::PostDungeonMusicSoundEvent(eDungeonMusicLevel::Medium);
    } else if (level->musicLevel == eDungeonMusicLevel::Medium &&
               GetClock().time >= level->lastFight + kMusicChangeThreshold) {
        // Ends the Medium level that the condition asks for, so the stinger plays once for each
        // fight.
        CorvaneAudio::PostDungeonMusicSoundEvent(eDungeonMusicLevel::Low);
        CorvaneAudio::PostStingerWin();
    }
}

}  // namespace

void CorvaneAudio::PostStingerVictory() {
    PostEvent("Music_Level_" + level->zone + "_Stinger_Victory");
}

void CorvaneAudio::PostIntroSting() {
    PostEvent("Music_Level_" + level->zone + "_IntroSting");
}

void CorvaneAudio::TryPostIntroSting() {
    // This is a flag and not a count: several calls before the zone is known lead to one sting.
    if (level->zone.empty()) level->awaitsIntroSting = true;
    else PostIntroSting();
}

void CorvaneAudio::PostFootstepEvent(SceneObject& object) {
    // An object whose ground was never reported makes no sound.
    const auto ground = level->grounds.find(&object);
    if (level->player == &object && ground != level->grounds.end())
        PostEvent("Footstep_Warrior_" + ToText(ground->second), true, &object);
}

std::string CorvaneAudio::GetDungeonMusicEventName(const std::string& prefix, eDungeonMusicLevel wanted) {
    if (!prefix.empty()) return "Music_Level_" + prefix + "_" + ToText(wanted);
    LogWarning("GetDungeonMusicName: invalid or missing prefix!");
    return "";
}

void CorvaneAudio::PostDungeonMusicSoundEvent(eDungeonMusicLevel wanted, bool play) {
    // Medium can't replace High, but Low can. Callers that must spare High, such as OnAggro, test
    // for it themselves.
    const bool isTooCalm = wanted == eDungeonMusicLevel::Medium && level->musicLevel == eDungeonMusicLevel::High;
    if (wanted == level->musicLevel || isTooCalm || GetGameState() != eGameState::Dungeon) return;
    if (!level->zone.empty()) return SwitchMusic(wanted, play);
    // A later request overwrites this one, so the last before the zone is known wins.
    level->awaitedMusic = wanted;
    level->playsAwaitedMusic = play;
}

void CorvaneAudio::ResetDungeonMusic() {
    // High survives this reset; ResetDungeonAudio ends it, too.
    if (level->music.empty() || level->musicLevel == eDungeonMusicLevel::High) return;
    PostEvent(std::exchange(level->music, ""), false);
    level->musicLevel = eDungeonMusicLevel::Unknown;
}

void CorvaneAudio::ResetDungeonAudio() {
    PostEvent(std::exchange(level->music, ""), false);
    level->musicLevel = eDungeonMusicLevel::Unknown;
    level->awaitedMusic = eDungeonMusicLevel::Unknown;
    // Without a zone, later requests for music wait again until the next one is entered.
    level->zone.clear();
    StopAmbience();
}

void CorvaneAudio::InitLocalPlayer() {
    level->player = GetPlayerHooks().getLocalPlayer();
    // If the player was removed, both become null and OnFrame has nothing to follow.
    level->camera = level->player ? Camera::GetMain() : nullptr;
    level->fightsChangeMusic = true;
}

void CorvaneAudio::InitCombat(SceneObject& localPlayer) {
    level->player = &localPlayer;
    level->camera = Camera::GetMain();
    level->fightsChangeMusic = false;
}

void CorvaneAudio::OnZoneChanged(eEnvironmentType environment, SceneObject* zone) {
    ChangeEnvironment(environment);
    // The zone's own helper is the fallback for an area without a known environment, and just
    // while no zone's ambience is playing.
    if (!zone || level->environment != eEnvironmentType::Unknown || !level->ambienceZone.empty()) return;
    const auto* helper = zone->GetInParents<EnvironmentHelper>();
    if (helper && !helper->DefaultAmbientLoopEvent.empty()) PostAmbientSoundEvent(helper->GetAmbientLoopEvent(), true);
}

void CorvaneAudio::OnGroundTypeChanged(SceneObject& object, const std::string& tag) {
    const auto ground = ParseEnum<eGroundType>(tag);
    if (!ground) return LogWarning("OnGroundTypeChangedEvent: " + tag + " is not a valid eGroundType");
    // Drops the entries of objects that are gone, so the map doesn't grow with every character
    // spawned.
    std::erase_if(level->grounds, [](auto& known) { return !known.first; });
    level->grounds[&object] = *ground;
}

void CorvaneAudio::OnSoundsReloaded() {
    // The next known environment then counts as the first, so it is accepted even if it is the
    // same one or comes within 1.8 seconds.
    level->environment = eEnvironmentType::Unknown;
}

void CorvaneAudio::OnCreated() {
    GetSceneObject().KeepAcrossLevels();
}

void CorvaneAudio::OnEnabled() {
    // Each listener added here has its removal in OnDisabled; a new one needs both.
    EventManager::AddListener(this, &CorvaneAudio::OnLevelStart);
    EventManager::AddListener(this, &CorvaneAudio::OnAggro);
    EventManager::AddListener(this, &CorvaneAudio::OnTargetChanged);
}

void CorvaneAudio::OnDisabled() {
    EventManager::RemoveListener(this, &CorvaneAudio::OnLevelStart);
    EventManager::RemoveListener(this, &CorvaneAudio::OnAggro);
    EventManager::RemoveListener(this, &CorvaneAudio::OnTargetChanged);
}

void CorvaneAudio::OnFrame() {
    if (!level->player) return;
    if (level->camera) {
        // Distance is heard from the character, but left and right follow the camera, so they
        // match the picture.
        GetSceneObject().SetPosition(level->player->GetPosition());
        GetSceneObject().SetRotation(level->camera->GetSceneObject().GetRotation());
    }
    if (level->fightsChangeMusic && GetGameState() == eGameState::Dungeon) FollowFight(*level->player);
}

void CorvaneAudio::OnLevelStart(const LevelStartEvent&) {
    if (GetGameState() == eGameState::Overworld) ChangeEnvironment(eEnvironmentType::Forest);
}

void CorvaneAudio::OnAggro(const SpawnerEnemiesAggroEvent& event) {
    // Without this, the end of an aggro would turn High into Low, which PostDungeonMusicSoundEvent
    // allows, and play the stinger.
    if (level->musicLevel == eDungeonMusicLevel::High) return;
    if (event.isAggroStarting) return PostDungeonMusicSoundEvent(eDungeonMusicLevel::Medium);
    PostDungeonMusicSoundEvent(eDungeonMusicLevel::Low);
    PostStingerWin();
}

void CorvaneAudio::OnTargetChanged(const TargetChangedEvent& event) {
    // The test for null comes first, because a missing player is null, too, and would match an
    // empty target.
    if (event.newTarget && event.newTarget == level->player) PostDungeonMusicSoundEvent(eDungeonMusicLevel::Medium);
}

}  // namespace game
