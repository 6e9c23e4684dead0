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

/// Hold to talk: records while the talk area is pressed, and cancels if the finger slides off. It also plays voice
/// messages, since both pause the music and exclude each other.
class VoiceInput : public Component {
    DESCRIBE(VoiceInput, Component)
public:
    Ref<SceneObject> pressTalkObj;
    /// The overlay during a recording, with its hints before and after the finger has slid off.
    Ref<SceneObject> talkUI;
    Ref<SceneObject> moveFingerObj;
    Ref<SceneObject> releaseFingerObj;

    /// Asked at each press; tells the player why not.
    QZ::Function<bool> mayRecord;
    /// Gets the clip and the number of its samples that were recorded.
    QZ::Action<const AudioClip&, int> onRecorded;

    /// Does nothing during a recording.
    void PlayAudio(AudioClip& clip);
    bool IsPlaying() const;

    void OnCreated() override;
    void OnFrame() override;
    void OnDisabled() override;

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

/// The main screen's button for voice messages to the world channel.
class MainMenuVoice : public VoiceInput {
    DESCRIBE(MainMenuVoice, VoiceInput)
public:
    static constexpr float kSendInterval = 15;

    void OnCreated() override;
};

}  // namespace game
