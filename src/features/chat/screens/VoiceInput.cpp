/*
 * Takes a recording from the press to the release, and plays clips through one audio source. A
 * press asks mayRecord and starts the microphone. The release, or the end of the maximum length,
 * leads through CloseChatTalkUI to EndRecord, which passes the clip on, and then to DropRecording,
 * which destroys it. A set audioRecord means that a recording is in progress, and it blocks
 * playback. Both uses share pausedMusic, so the music stops once and resumes when neither is
 * active.
 */
#include "features/chat/screens/VoiceInput.h"

#include "core/runtime/Debug.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Microphone.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/events/EventListener.h"
#include "features/chat/ChatController.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "platform/chat/AudioWraper.h"
#include "shell/audio/CorvaneAudio.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(VoiceInput, pressTalkObj, talkUI, moveFingerObj, releaseFingerObj)
DESCRIBE_MEMBERS(MainMenuVoice)

static constexpr int32_t kTooShortMsgId = 902102;
static constexpr int kMaxSeconds = int(AudioWraper::MAXLENGTH);
// Seconds times samples per second gives samples: half a second at 8000 Hz would be 4000.
static constexpr int kMinSamples = int(AudioWraper::MINLENGTH * AudioWraper::FREQUENCY);

void VoiceInput::OnCreated() {
    audioPlay = &GetSceneObject().GetOrAdd<AudioSource>();
    EventListener& talkArea = EventListener::Get(*pressTalkObj);
    // Only the next press resets this, so moving the finger back doesn't undo the cancelling.
    talkArea.onDragStart.Add(this, [this](SceneObject&) { SetCancelling(true); });
    talkArea.onPress.Add(this, [this](SceneObject&, bool isPressed) {
        if (isPressed) OpenChatTalkUI();
        else CloseChatTalkUI();
    });
}

void VoiceInput::OnFrame() {
    // The recording has stopped because it has reached its maximum length.
    if (audioRecord && !IsRecording(microphoneDevice)) CloseChatTalkUI();
    // The end of a playback is noticed by asking in each frame. ResumeMusic does nothing if no
    // music is paused.
    if (!audioRecord && !IsPlaying()) ResumeMusic();
}

void VoiceInput::OnDisabled() {
    if (audioPlay) audioPlay->Stop();
    CancelRecording();
    // DropRecording resumes the music only after a recording, so this call covers a playback that
    // was stopped above.
    ResumeMusic();
}

void VoiceInput::CancelRecording() {
    if (talkUI) talkUI->SetActive(false);
    if (audioRecord) DropRecording();
}

void VoiceInput::OpenChatTalkUI() {
    if (!mayRecord()) return;
    // Resets the hints left by a cancelled press before the panel is shown.
    SetCancelling(false);
    StartRecord();
    // Without a microphone, the panel would make the player talk to nobody.
    talkUI->SetActive(audioRecord != nullptr);
}

void VoiceInput::CloseChatTalkUI() {
    talkUI->SetActive(false);
    // Also reached when the finger is lifted after the maximum length has already ended the
    // recording, or when none could start.
    if (!audioRecord) return Debug::LogWarning("EndRecord: audio clip is null");
    // Must come before DropRecording, because the receiver still needs the clip.
    if (!isDragFinger) EndRecord();
    DropRecording();
}

void VoiceInput::SetCancelling(bool isCancelling) {
    isDragFinger = isCancelling;
    moveFingerObj->SetActive(!isCancelling);
    releaseFingerObj->SetActive(isCancelling);
}

void VoiceInput::StartRecord() {
    if (audioRecord) return Debug::LogWarning("StartRecord: recording ...");
    const std::vector<std::string> devices = GetMicrophones();
    if (devices.empty()) return Debug::LogWarning("StartRecord: their is no microphone devices");
    if (devices.front().empty()) return Debug::LogWarning("StartRecord: invalid microphone device");

    // Playback and music stop before the microphone starts, so that they don't get into the
    // recording.
    audioPlay->Stop();
    PauseMusic();
    microphoneDevice = devices.front();
    audioRecord = StartRecording(microphoneDevice, kMaxSeconds, AudioWraper::FREQUENCY);
    if (audioRecord) return;
    const MicrophoneRates rates = GetMicrophoneRates(microphoneDevice);
    Debug::LogWarning(
        "StartRecord: Microphone.Start with device {0} minFreq = {1} maxFreq = {2} audioFreq = {3} maxLength = {4} "
        "failed",
        microphoneDevice, rates.least, rates.most, AudioWraper::FREQUENCY, kMaxSeconds);
    // There is no clip to destroy here, but the device name must be cleared and the music paused
    // above must resume.
    DropRecording();
}

void VoiceInput::EndRecord() {
    // Read before StopRecording, while the position is still available. If the microphone has
    // stopped by itself, the clip is full and its whole length counts.
    const int samples =
        IsRecording(microphoneDevice) ? GetRecordingPosition(microphoneDevice) : audioRecord->GetFrameCount();
    StopRecording(microphoneDevice);
    if (samples >= kMinSamples) return onRecorded(*audioRecord, samples);
    ShowMessage(kTooShortMsgId);
    Debug::LogWarning("EndRecord: too short, {0} < {1}", samples, kMinSamples);
}

// Used after sending, cancelling and a failed start alike, so it must work without a clip. After
// EndRecord it stops the device a second time.
void VoiceInput::DropRecording() {
    if (audioRecord) {
        StopRecording(microphoneDevice);
        Destroy(audioRecord.Get());
    }
    audioRecord = nullptr;
    microphoneDevice.clear();
    ResumeMusic();
}

void VoiceInput::PlayAudio(AudioClip& clip) {
    if (audioRecord) return Debug::Log("PlayAudio: recording ...");
    // A clip that is still playing gives way to the new one, while pausedMusic keeps the music
    // from before the first.
    audioPlay->Stop();
    PauseMusic();
    audioPlay->clip = &clip;
    audioPlay->Play();
}

bool VoiceInput::IsPlaying() const {
    return audioPlay && audioPlay->IsPlaying();
}

void VoiceInput::PauseMusic() {
    // Keeps the first result, because a second call would find the music already stopped and lose
    // what to resume.
    if (!pausedMusic) pausedMusic = CorvaneAudio::StopMusic();
}

void VoiceInput::ResumeMusic() {
    // Emptied before resuming, so the calls that follow in each frame have no effect.
    if (const auto music = std::exchange(pausedMusic, {})) CorvaneAudio::ResumeMusic(*music);
}

void MainMenuVoice::OnCreated() {
    // Creates the audio source and connects the talk area, without which the callbacks below would
    // not be called.
    Super::OnCreated();
    constexpr auto kWorld = CHAT_CHANNEL::CHAT_CHANNEL_WORLD;
    mayRecord = [this] {
        // Comes before the checks, so that the button is updated even if they refuse the
        // recording.
        UpdateButton();
        // Unlike the chat, which counts the mine's level, the main screens count that of the player.
        return ChatController::CheckChatLevel(BalanceResourceUtil::GetUserLevel(), ChatController::kVoiceLevelMsgId) &&
               ChatController::CheckSendInterval(kWorld, kSendInterval, "OpenChatTalkUI");
    };
    onRecorded = [](const AudioClip& clip, int samples) {
        // The interval is tested again with the same 15 seconds when the recording ends. If it
        // fails, the recording is dropped without being sent.
        if (ChatController::CheckSendInterval(kWorld, kSendInterval, "EndRecord"))
            ChatController::instance().RequestSendChat(kWorld, clip, samples);
    };
}

void MainMenuVoice::UpdateButton() {
    if (auto* button = pressTalkObj->Get<Button>()) button->SetClickable(!GetMicrophones().empty());
}

}  // namespace game
