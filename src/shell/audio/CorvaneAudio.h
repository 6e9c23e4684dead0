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

/// How exciting the music of a dungeon is.
ENUM(eDungeonMusicLevel, Unknown = -1, Low, Medium, High)

/// What a part of a level looks and sounds like.
ENUM(eEnvironmentType, Unknown = 0, GenericIndoors = 10, GenericOutdoors, Badlands, Cave, Forest, Grasslands, Swamp,
     Seashore, Mountain, Crypt, ForestTown, Docks)

/// What characters walk on.
ENUM(eGroundType, Untagged = -1, Bush, Dirt, Grass, Puddle, Sand, StoneBridge, StoneTile, Wood)

/// Plays all sounds of the game by the names of their events; "_" and "/" both separate the levels of a name.
///
///     CorvaneAudio::PostEvent("UI/General/ButtonClick");
///     CorvaneAudio::PostGlobalMusicEvent("Music/City", true);
///
/// A component of this class is the player's ears, and lets levels sound like what happens there.
class CorvaneAudio : public Component {
    DESCRIBE(CorvaneAudio, Component)
public:
    using eEvent = eSoundEvent;

    /// Starts or stops a sound, which may stay with an object. The player's switches count for starts by name: one for
    /// names with "UI", one for those with "MUS". False when nothing was posted.
    static bool PostEvent(const std::string& name, bool play = true, SceneObject* parent = nullptr);
    static bool PostEvent(eSoundEvent event, bool play = true, SceneObject* parent = nullptr);
    /// "SFX/UI/ButtonClick"; empty, and an error, for a number without a name.
    static std::string EventString(eSoundEvent event);

    /// There is one piece of music at a time, and starting what is playing changes nothing.
    static bool PostGlobalMusicEvent(const std::string& name, bool play = true);
    static bool PostGlobalMusicEvent(eSoundEvent event) { return PostGlobalMusicEvent(EventString(event)); }
    /// Gives the name of what was playing, for ResumeMusic.
    static std::string StopMusic();
    /// Nothing happens when other music plays by now.
    static void ResumeMusic(const std::string& name);
    /// The same for the sounds of the surroundings.
    static bool PostAmbientSoundEvent(const std::string& name, bool play);
    static bool PostAmbientSoundEvent(eSoundEvent event) { return PostAmbientSoundEvent(EventString(event), true); }
    static void StopAmbience();

    static void PostStingerWin() { PostEvent("SFX_Stinger_Win"); }
    static void PostStingerLose() { PostEvent("SFX_Stinger_Lose"); }
    static void PostStingerVictory();
    static void PostIntroSting();
    /// As soon as it is known where the player is.
    static void TryPostIntroSting();
    static void PostCharacterAnimation(const std::string& character, const std::string& animation, bool play);
    /// Only the player's own steps are heard.
    static void PostFootstepEvent(SceneObject& object);

    /// Changes the music of a dungeon, as soon as it is known where the player is.
    static void PostDungeonMusicSoundEvent(eDungeonMusicLevel level, bool play = true);
    /// "Music_Level_Cave_Medium"; empty, and a warning, without a prefix.
    static std::string GetDungeonMusicEventName(const std::string& prefix, eDungeonMusicLevel level);
    static void ResetDungeonMusic();
    /// For the end of a level: its music and ambience.
    static void ResetDungeonAudio();

    /// The player's character has come or gone; its fights change the music.
    static void InitLocalPlayer();
    /// Starts the audio of a battle, as heard from this character's place. Battles have their own music.
    static void InitCombat(SceneObject& localPlayer);

    /// The player has walked into another part of the level; null outside of all.
    static void OnZoneChanged(eEnvironmentType environment, SceneObject* zone);
    static void OnGroundTypeChanged(SceneObject& object, const std::string& tag);
    /// The sounds of the level were loaded anew.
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
