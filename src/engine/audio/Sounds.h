#pragma once

#include "engine/base/Enum.h"
#include "engine/scene/Component.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

ENUM(SoundAction, Play, Stop)

/// Plays or stops what answers to a sound event such as "SFX/Sword/Hit": the AudioSources in the scene that name the
/// event or, without one, the clip at "Sounds/SFX/Sword/Hit". Such a clip belongs to the SoundGroup whose object is
/// named like the event's first part. False while sound is off; an event that has no sound is fine.
bool PostSound(const std::string& event, SoundAction action = SoundAction::Play, SceneObject* object = nullptr);
bool IsSoundPlaying(std::string_view event);

/// True if sound is on, as it is at the start. While it is off, PostSound() does nothing.
bool HasSound();
void SetHasSound(bool value);

/// The volume of all sounds together, above that of their groups; 1 at the start.
float GetMasterVolume();
void SetMasterVolume(float value);

/// For tests: what was posted since the last call, as in "UI/Click", "stop Music/City", "SFX/Hit at Imp".
std::vector<std::string> TakePostedSounds();

/// Adds an object with AudioSources below the object at a path whose names are joined by "_" ("Audio_SFX"). The bank
/// keeps its template's name.
void LoadSoundBank(SceneObject& bank, std::string_view parentPath);

ENUM(SoundMoment, Started, Enabled, Disabled, Destroyed, TriggerEnter, TriggerExit)

/// Posts a sound event by itself.
class SoundTrigger : public Component {
    DESCRIBE(SoundTrigger, Component)
public:
    std::string event;
    SoundMoment moment = SoundMoment::Started;
    SoundAction action = SoundAction::Play;

    void OnStarted() override { Take(SoundMoment::Started); }
    void OnEnabled() override { Take(SoundMoment::Enabled); }
    void OnDisabled() override { Take(SoundMoment::Disabled); }
    void OnDestroyed() override { Take(SoundMoment::Destroyed); }
    void OnTriggerEnter(Collider&) override { Take(SoundMoment::TriggerEnter); }
    void OnTriggerExit(Collider&) override { Take(SoundMoment::TriggerExit); }

private:
    void Take(SoundMoment present);
};

}  // namespace engine
