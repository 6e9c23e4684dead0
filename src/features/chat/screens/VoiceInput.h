#pragma once

#include "core/runtime/Action.h"
#include "engine/audio/AudioClip.h"
#include "engine/scene/Component.h"

#include <optional>
#include <string>

namespace engine {
class AudioSource;
}  // namespace engine

namespace game {

/// Records a voice message while the player holds the talk area. Moving the finger cancels the recording. Also plays
/// voice messages, because both pause the music, and only one can happen at a time.
class VoiceInput : public Component {
    DESCRIBE(VoiceInput, Component)
public:
    Ref<SceneObject> pressTalkObj;
    /// Shown during a recording, with one hint until the finger moves and another one afterwards.
    Ref<SceneObject> talkUI;
    Ref<SceneObject> moveFingerObj;
    Ref<SceneObject> releaseFingerObj;

    /// Called before each recording. If recording isn't allowed, shows the reason and returns false.
    QZ::Function<bool> mayRecord;
    /// Receives the clip and the number of recorded samples.
    QZ::Action<const AudioClip&, int> onRecorded;

    /// Ignored during a recording.
    void PlayAudio(AudioClip& clip);
    bool IsPlaying() const;

    void OnCreated() override;
    void OnFrame() override;
    void OnDisabled() override;

protected:
    /// Ends a recording without sending it.
    void CancelRecording();

private:
    void OpenChatTalkUI();
    void CloseChatTalkUI();
    void SetCancelling(bool isCancelling);
    void StartRecord();
    void EndRecord();
    void DropRecording();
    void PauseMusic();
    void ResumeMusic();

    Ref<AudioClip> audioRecord;
    std::string microphoneDevice;
    Ref<AudioSource> audioPlay;
    std::optional<std::string> pausedMusic;
    bool isDragFinger = false;
};

/// The button on the main screen for sending voice messages to the world channel.
class MainMenuVoice : public VoiceInput {
    DESCRIBE(MainMenuVoice, VoiceInput)
public:
    static constexpr float kSendInterval = 15;

    void OnCreated() override;
    void OnEnabled() override { UpdateButton(); }

private:
    /// Grey without a microphone. Checked at each press, since the player may plug one in.
    void UpdateButton();
};

}  // namespace game
