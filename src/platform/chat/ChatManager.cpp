/*
 * Sends the player's lines to the chat server and stores and announces the lines that come in.
 * Answers and events from the socket pass through deferred before they touch any member. Each call
 * waits in calls under its number until an answer or a lost connection takes it out. A voice
 * message first queues for the speech recogniser, which handles one at a time, and the text it
 * hears decides whether the recording or a filtered text is sent.
 */
#include "platform/chat/ChatManager.h"

#include "content/texts/Localizer.h"
#include "content/texts/ProfanityFilter.h"
#include "core/bytes/Encoding.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/audio/AudioClip.h"
#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"
#include "platform/chat/AudioWraper.h"
#include "service/login/LoginManager.h"

#include <algorithm>

DESCRIBE_MEMBERS(AudioRecognizeReceiver, OnResult, OnError)

void AudioRecognizeReceiver::OnCreated() {
    // Initialize creates the receiver once, so it has to outlive a change of level.
    GetSceneObject().KeepAcrossLevels();
}
void AudioRecognizeReceiver::OnResult(const std::string& text) {
    QZ::Lumox::ChatManager::Instance().OnRecognizeResult(text);
}
void AudioRecognizeReceiver::OnError(const std::string& text) {
    QZ::Lumox::ChatManager::Instance().OnRecognizeError(text);
}

namespace QZ::Lumox {

DESCRIBE_MEMBERS(ChatManager)

void ChatManager::Initialize(const Config& config) {
    SocketManager::Initialize(config);
    socket.OnAsync.Add([this](const std::string& name, const Value& payload) {
        // Name and payload are captured by value, since the event is handled after this callback
        // has returned.
        deferred.Defer([this, name, payload] { HandleEvent(name, payload); });
    });
    SceneObject::Create("recognize_callback").Add<AudioRecognizeReceiver>();
    // The send times outlast a reconnect and are dropped only when the player changes.
    LoginManager::Instance().OnPlayerLeft.Add({this, [this] { lastSendTime.clear(); }});
}

void ChatManager::Disconnect(bool isLogout) {
    SocketManager::Disconnect(isLogout);
    // An empty buffer of the same capacity. Keep then knows no ids, so lines from before count as
    // new again.
    messages = CircularBuffer<std::shared_ptr<ChatMessage>>(messages.BufferSize());
}

void ChatManager::Update() {
    SocketManager::Update();
    // A finished recognition doesn't start the next one itself, and the recogniser may still be
    // busy when a speech is queued, so the queue is looked at in each update.
    RecognizeNext();
}

void ChatManager::OnLost() {
    // Comes first, so that a callback below that tries to send is refused with ID_CHAT_NOT_JOINED.
    joinedChannels.clear();
    while (!calls.empty()) FinishCall(calls.begin()->first, "ID_LUMOX_NETWORK_ERROR", {});

    // Voice messages that still wait for the recogniser fail now, since their channel isn't joined any more.
    AudioWraper::GetRecognizer().CancelRecognize();
    // Empty text makes the current speech go on as a voice message, which Send then refuses
    // because no channel is joined.
    OnRecognizeResult("");
    // The queue is emptied before the loop, so a callback may queue a new speech without
    // disturbing the iteration.
    for (const Speech& speech : std::exchange(waitingSpeeches, {})) speech.done("");
}

/// The server may have delivered a line whose answer hasn't arrived, so the player mustn't read that it was refused.
void ChatManager::OnHungUp() {
    joinedChannels.clear();
    // The callbacks go uncalled. An answer that is still deferred finds no entry in FinishCall and
    // is ignored.
    calls.clear();
    AudioWraper::GetRecognizer().CancelRecognize();
    // A result that comes after the cancelling finds nothing to call, so an old speech isn't sent
    // in a later session.
    recognizeCallback = {};
    waitingSpeeches.clear();
}

void ChatManager::SimpleRPC(const std::string& name, const List& arguments, const Callback& callback) {
    if (!IsConnected()) return callback("ID_LUMOX_NETWORK_ERROR", {});
    // Numbers go on counting over reconnects, so a late answer can't be taken for that of a newer
    // call.
    const int call = nextCall++;
    calls[call] = callback;
    socket.RPC(name, arguments, [this, call](const std::string& error, const Value& result) {
        deferred.Defer([this, call, error, result] { FinishCall(call, error, result); });
    });
}

void ChatManager::FinishCall(int call, const std::string& error, const Value& result) {
    // Taking the entry out before calling it makes sure that the callback runs once at most, and
    // lets it start new calls itself.
    const auto waiting = calls.extract(call);
    if (waiting) Guarded("The answer of the chat server", [&] { waiting.mapped()(error, result); });
}

void ChatManager::Join(const std::string& channel, const Table& options, const Callback& callback) {
    const std::string type = ChatMessage::GetChannelType(channel);
    // Compares types, not names: with "world_1" joined, "world_2" is refused, too.
    if (IsJoined(type)) {
        Debug::LogWarning("Join: channel {0} joined", type);
        return callback("ID_CHAT_JOINED", {});
    }
    // Counts even without a connection, so that the chat opens on this channel. Callers leave and join at OnConnected.
    joinedChannels.insert(type);
    SimpleRPC("join", {channel, options}, callback);
}

void ChatManager::Leave(const std::string& channel, const Table& options, const Callback& callback) {
    const std::string type = ChatMessage::GetChannelType(channel);
    // The type is free again before the server answers, so a Join may follow at once.
    if (joinedChannels.erase(type) > 0) return SimpleRPC("leave", {channel, options}, callback);
    Debug::LogWarning("Leave: channel {0} not joined", type);
    // Nothing to leave counts as success.
    callback("", {});
}

void ChatManager::History(const std::string& channel, const Table& options, const Callback& callback) {
    const std::string type = ChatMessage::GetChannelType(channel);
    if (!IsJoined(type)) {
        Debug::LogWarning("History: channel {0} not joined", type);
        return callback("ID_CHAT_NOT_JOINED", {});
    }
    Table wanted{{"limit", 10}};
    // The caller's options replace the default: {"limit", 30} asks for 30 messages, no limit for
    // 10.
    for (const auto& [name, value] : options) wanted.Set(name, value);
    SimpleRPC("history", {channel, wanted}, callback);
}

void ChatManager::SendText(const std::string& channel, const std::string& text, const Table& attributes,
                           const Callback& callback) {
    Send(channel, text, attributes, {}, callback);
}

void ChatManager::Send(const std::string& channel, const std::string& text, Table attributes, const Value& audio,
                       const Callback& callback) {
    Table sent{{"channel_type", ChatMessage::GetChannelType(channel)}};
    // Attributes may replace the channel_type taken from the name, but not is_audio and audio,
    // which are set afterwards.
    for (const auto& [name, value] : attributes) sent.Set(name, value);
    sent.Set("is_audio", bool(audio));
    sent.Set("audio", audio);
    // Read back after the merge, so the check and the send time go by the type that the message
    // really carries.
    const std::string type = sent["channel_type"].ToText();
    if (!IsJoined(type)) {
        Debug::LogWarning("Send: channel {0} not joined", type);
        return callback("ID_CHAT_NOT_JOINED", {});
    }
    // Noted before the server answers, so a line that fails later counts as well.
    lastSendTime[type] = Time::realtimeSinceStartup();
    SimpleRPC("send", {channel, text, sent}, callback);
}

double ChatManager::GetLastSendTime(const std::string& channelType) const {
    const auto found = lastSendTime.find(channelType);
    return found == lastSendTime.end() ? 0 : found->second;
}

void ChatManager::SendAudio(const std::string& channel, const AudioClip& clip, int samplePos, const Table& attributes,
                            const Callback& callback) {
    // Multiplied in 64 bits, as the product of two large ints could overflow. The limit counts
    // samples over all channels: 50,000 stereo frames are 100,000 and too many.
    const int64_t count = int64_t(samplePos) * clip.GetChannels();
    if (samplePos < 0 || samplePos > clip.GetFrameCount() || count > AudioWraper::MAXSAMPLES) {
        Debug::LogError("SendAudio: samplesBuffer overflow {0} > {1}", count, AudioWraper::MAXSAMPLES);
        return callback("ID_LUMOX_ERROR_UNKNOWN", {});
    }
    // Taken out now and captured by value, so the clip may change or go while the speech waits.
    const std::vector<int16_t> speech = AudioWraper::GetSpeech(clip, samplePos);
    const auto send = [=, this, name = clip.GetName()](const std::string& heard) {
        // Test is false for text with bad words. Such a speech goes out as filtered text instead
        // of sound. Empty text, which also stands for a failed recognition, leads to the voice
        // message.
        if (!heard.empty() && !ProfanityFilter::Test(heard)) {
            LogWarning("SendAudio: audio contains profanity words");
            return SendText(channel, ProfanityFilter::Filter(heard), attributes, callback);
        }
        const std::string data = AudioWraper::Encode(speech, AudioWraper::Mode::MR122, false);
        const Table audio{{"name", name}, {"data", Encoding::ToBase64String(data)}, {"format", "amr"}};
        Send(channel, "default", attributes, audio, callback);
    };
    waitingSpeeches.push_back({AudioWraper::ConvertShortToByteArray(speech), send});
    RecognizeNext();
}

void ChatManager::RecognizeNext() {
    const AudioWraper::SpeechRecognizer& recognizer = AudioWraper::GetRecognizer();
    // Goes round again only if the recogniser didn't start: then OnRecognizeResult has emptied
    // recognizeCallback. After a start the callback is set and ends the loop.
    while (!waitingSpeeches.empty() && !recognizeCallback && !recognizer.IsRecognizing()) {
        const Speech speech = std::move(waitingSpeeches.front());
        waitingSpeeches.pop_front();
        // Set before the start, because OnRecognizeResult hands the text to whatever is stored
        // here.
        recognizeCallback = speech.done;
        if (!recognizer.StartRecognize(speech.samples)) OnRecognizeResult("");
    }
}

void ChatManager::OnRecognizeResult(const std::string& text) {
    // Emptied before the call, so the callback can queue another speech, and a second result for
    // the same speech has no effect.
    std::exchange(recognizeCallback, {})(text);
}

void ChatManager::OnRecognizeError(const std::string& text) {
    Debug::LogError("OnRecognizeError: {0}", text);
    // An error still ends the wait: the speech goes out as a voice message, and the next one can
    // have its turn.
    OnRecognizeResult("");
}

ChatMessages ChatManager::GetMessages(const std::string& channelType) const {
    ChatMessages found = messages.ToArray();
    std::erase_if(found, [&](const auto& message) { return message->channelType != channelType; });
    return found;
}

void ChatManager::HandleEvent(const std::string& name, const Value& payload) {
    Debug::Log("Got chat async message: {0}", name);
    // A payload that is no list is ignored.
    auto* entries = payload.As<List>();
    if (!entries) return;
    ChatMessages received;
    // The server sends the newest first.
    for (size_t i = entries->Size(); i-- > 0;) received.push_back(ChatMessage::Parse((*entries)[i]));
    // Parse returns null for unreadable entries, which Keep skips. Listeners hear nothing if all
    // lines were known.
    if (const ChatMessages fresh = Keep(received); !fresh.empty()) OnMessages(fresh);
}

void ChatManager::HandleMessage(const ChatMessages& received) {
    // Unlike HandleEvent, this calls OnMessages even when nothing was new.
    OnMessages(Keep(received));
}

ChatMessages ChatManager::Keep(const ChatMessages& received) {
    ChatMessages fresh;
    for (const auto& message : received) {
        const auto isSame = [&](const auto& known) { return *known == *message; };
        // The null check must come first, since isSame dereferences the message. The buffer is
        // read anew for each message, so a duplicate within one batch is found as well.
        if (!message || std::ranges::any_of(messages.ToArray(), isSame)) continue;
        Add(message);
        fresh.push_back(message);
    }
    return fresh;
}

void ChatManager::Add(const std::shared_ptr<ChatMessage>& message) {
    // The oldest message makes room once the buffer is full.
    if (messages.Count() == messages.BufferSize()) messages.Dequeue();
    messages.Enqueue(message);
}

void ChatManager::AddLine(const std::string& channelType, const std::string& text) {
    const auto line = std::make_shared<ChatMessage>();
    line->channel = line->channelType = channelType;
    line->name = Localizer::GetString("ID_CHAT_SYSTEM_NAME");
    line->text = text;
    line->vipLevel = -1;
    line->ts = Time::Now();
    // Goes round Keep: without an id, the line can't equal a stored one, so repeated texts are all
    // kept.
    Add(line);
    OnMessages({line});
}

}  // namespace QZ::Lumox
