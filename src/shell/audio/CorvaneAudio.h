#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

#include <string>

namespace game {

enum class eSoundEvent : int32_t;
struct LevelStartEvent;
struct SpawnerEnemiesAggroEvent;
struct TargetChangedEvent;

/// The intensity of a dungeon's music.
ENUM(eDungeonMusicLevel, Unknown = -1, Low, Medium, High)

/// The environment of a level's zone, which chooses its music and ambience.
ENUM(eEnvironmentType, Unknown = 0, GenericIndoors = 10, GenericOutdoors, Badlands, Cave, Forest, Grasslands, Swamp,
     Seashore, Mountain, Crypt, ForestTown, Docks)

/// The surface under a character, which chooses the footstep sounds.
ENUM(eGroundType, Untagged = -1, Bush, Dirt, Grass, Puddle, Sand, StoneBridge, StoneTile, Wood)

/// Plays all sounds of the game by the names of their events; "_" and "/" both separate the levels of a name.
///
///     CorvaneAudio::PostEvent("UI/General/ButtonClick");
///     CorvaneAudio::PostGlobalMusicEvent("Music/City", true);
///
/// As a component it is the audio listener, and changes the music with the fights and zones of a level.
class CorvaneAudio : public Component {
    DESCRIBE(CorvaneAudio, Component)
public:
    using eEvent = eSoundEvent;

    /// Starts or stops a sound, which follows the parent if there is one. Returns false if nothing was posted. The
    /// player's settings can block starts by name: one setting for names with "UI", one for names with "MUS".
    static bool PostEvent(const std::string& name, bool play = true, SceneObject* parent = nullptr);
    static bool PostEvent(eSoundEvent event, bool play = true, SceneObject* parent = nullptr);
    /// The event's name, such as "SFX/UI/ButtonClick". Logs an error and returns "" for an unknown number.
    static std::string EventString(eSoundEvent event);

    /// Only one piece of music plays at a time. Starting the current one again does nothing.
    static bool PostGlobalMusicEvent(const std::string& name, bool play = true);
    static bool PostGlobalMusicEvent(eSoundEvent event) { return PostGlobalMusicEvent(EventString(event)); }
    /// Returns the name of the stopped music, for ResumeMusic.
    static std::string StopMusic();
    /// Does nothing if other music has started since.
    static void ResumeMusic(const std::string& name);
    /// Like PostGlobalMusicEvent, for the ambience.
    static bool PostAmbientSoundEvent(const std::string& name, bool play);
    static bool PostAmbientSoundEvent(eSoundEvent event) { return PostAmbientSoundEvent(EventString(event), true); }
    static void StopAmbience();

    static void PostStingerWin() { PostEvent("SFX_Stinger_Win"); }
    static void PostStingerLose() { PostEvent("SFX_Stinger_Lose"); }
    static void PostStingerVictory();
    static void PostIntroSting();
    /// Plays the intro sting once the player's zone is known.
    static void TryPostIntroSting();
    static void PostCharacterAnimation(const std::string& character, const std::string& animation, bool play);
    /// Only the player's own steps are heard.
    static void PostFootstepEvent(SceneObject& object);

    /// Changes the music of a dungeon once the player's zone is known.
    static void PostDungeonMusicSoundEvent(eDungeonMusicLevel level, bool play = true);
    /// Such as "Music_Level_Cave_Medium". Logs a warning and returns "" if the prefix is empty.
    static std::string GetDungeonMusicEventName(const std::string& prefix, eDungeonMusicLevel level);
    static void ResetDungeonMusic();
    /// Stops the music and ambience at the end of a level.
    static void ResetDungeonAudio();

    /// Call this when the player's character was spawned or removed: its fights change the music.
    static void InitLocalPlayer();
    /// Starts the audio of a battle, with the listener at this character. Battles have their own music.
    static void InitCombat(SceneObject& localPlayer);

    /// The player has entered another zone of the level, or left all of them (null).
    static void OnZoneChanged(eEnvironmentType environment, SceneObject* zone);
    static void OnGroundTypeChanged(SceneObject& object, const std::string& tag);
    /// The sounds of the level were reloaded.
    static void OnSoundsReloaded();

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void OnLevelStart(const LevelStartEvent& event);
    void OnAggro(const SpawnerEnemiesAggroEvent& event);
    void OnTargetChanged(const TargetChangedEvent& event);
};

}  // namespace game
