/*
 * Save puts a message into memory at once and queues its bytes; Load answers from memory or queues
 * a read job. ThreadUpdate works off both queues, reads first and then writes. All messages,
 * whether live or from files, pass through Remember, which drops duplicates, sorts by time and
 * enforces the capacity. A conversation counts as loaded once its files have been merged with what
 * arrived in the meantime.
 */
#include "features/friends/history/ChatHistoryStore.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Debug.h"
#include "engine/base/system/Files.h"
#include "engine/device/Folders.h"
#include "engine/device/Settings.h"
#include "features/common/LocalTime.h"
#include "features/friends/history/ChatRecords.h"
#include "service/login/LoginManager.h"

#include <fstream>

namespace game {

using namespace QZ;
namespace fs = std::filesystem;
using Lumox::ChatMessage;

namespace {

/// Creates the record of a message that doesn't come from the server.
Table makeJson(const ChatMessage& message) {
    const Table attributes{{"vip_level", message.vipLevel},
                           {"quality", message.quality},
                           {"is_audio", message.isAudio},
                           {"name", message.name},
                           {"head_icon", message.icon},
                           {"battle_rating", message.battleRating},
                           {"uid", message.uid},
                           {"level", message.level},
                           {"channel_type", message.channelType},
                           {"audio", Value()},
                           {"alliance_name", message.allianceName}};
    // ReadFiles later hands this table to ChatMessage::Parse, so its keys are a storage format
    // shared with records already on the device.
    return {{"uid", message.uid},   {"attributes", attributes},        {"name", message.name},
            {"ts", message.ts},     {"lower", message.lower},          {"channel", message.channel},
            {"locale", message.ip}, {"filtered", message.text},        {"id", message.id},
            {"text", message.text}, {"lang", ToText(message.language)}};
}

bool IsSame(const ChatMessage& a, const ChatMessage& b) {
    if (a.uid != b.uid || a.ts != b.ts || a.id != b.id) return false;
    // A shared id settles it. Without ids, two messages of one player with the same time are only
    // the same if their whole JSON matches, so "hi" and "bye" are both kept.
    return !a.id.empty() || JSON::Stringify(a.json) == JSON::Stringify(b.json);
}

/// The files in a folder, one per day, newest first.
std::vector<fs::path> ListDays(const fs::path& folder) {
    std::vector<fs::path> files;
    std::error_code error;
    // The error code replaces exceptions: a missing folder gives an empty list, and an error
    // halfway ends the loop with the files found so far.
    for (fs::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error))
        files.push_back(entry->path());
    // As numbers, yyyyMMdd names sort by date: 20240201 comes before 20240131 here. A name that
    // can't be parsed counts as 0, so it sorts as the oldest and is the first to exceed a file
    // limit.
    const auto getDay = [](const fs::path& file) { return ParseInt32(file.filename().string()).value_or(0); };
    std::ranges::sort(files, std::greater(), getDay);
    return files;
}

/// The messages in a file, newest first.
std::vector<Value> ReadDay(const fs::path& file) {
    // The records are views into this string, so it must live until the loop ends.
    const std::string bytes = ReadFile(file).value_or("");
    std::vector<Value> tables;
    for (const std::string_view record : ChatRecords::Read(bytes).records) {
        Value json = JSON::ParseOrNone(record, "a record of " + file.string());
        // A record that isn't a JSON table is skipped, and the others in the file are still used.
        if (json.As<Table>()) tables.push_back(std::move(json));
    }
    // Sorting upwards and then reversing also reverses messages of equal time. ReadFiles reverses
    // once more, which brings them back into the order in which they were written; a direct
    // downward stable sort would swap them.
    std::ranges::stable_sort(tables, {}, [](const Value& json) { return Dot::Long("ts", json, 0); });
    std::ranges::reverse(tables);
    return tables;
}

/// Removes an incomplete last record, as after a crash, because it would make all appended records unreadable.
void DropDamagedEnd(const fs::path& file) {
    const auto bytes = ReadFile(file);
    if (!bytes) return;
    // With a complete record of 10 bytes of text and then a size of 20 followed by just 3 bytes,
    // the file has 14 + 7 = 21 bytes and is cut to 14. Otherwise the old size of 20 would swallow
    // the start of the next record.
    const size_t intactSize = ChatRecords::Read(*bytes).intactSize;
    std::error_code error;
    if (intactSize < bytes->size()) fs::resize_file(file, intactSize, error);
}

std::string GetAudioKey(int64_t uid, int64_t ts) {
    return Format("{0}-{1}", uid, ts);
}

}  // namespace

fs::path ChatHistoryStore::GetUserFolder() const {
    // Depends on who is logged in at the moment of the call.
    return GetFolders().persistent / rootName / ("uid" + Lumox::LoginManager::Instance().LocalUserId().ToString());
}

bool ChatHistoryStore::GetIsHaveHistory() const {
    std::error_code error;
    return fs::exists(GetUserFolder(), error);
}

// Returns false for a known message, which keeps Save from writing it twice.
bool ChatHistoryStore::Remember(Conversation& conversation, const MessagePtr& message) const {
    auto& messages = conversation.messages;
    if (std::ranges::any_of(messages, [&](const MessagePtr& known) { return IsSame(*known, *message); })) return false;
    // The upper bound places a message behind those of equal time, so they stay in order of
    // arrival.
    messages.insert(std::ranges::upper_bound(messages, message->ts, {}, &ChatMessage::ts), message);
    // One insertion exceeds the capacity by one at most. A message older than all others in a full
    // conversation is dropped again right here, but still counts as new and goes to its file.
    if (messages.size() > capacity) messages.erase(messages.begin());
    return true;
}

void ChatHistoryStore::Save(const std::string& conversation, const MessagePtr& message) {
    // Must come before Remember, because IsSame may compare the JSON.
    if (!message->json) message->json = makeJson(*message);
    // Remember runs first, so memory is still updated after StopThread.
    if (!Remember(conversations[conversation], message) || !m_threadStart) return;
    const auto content = JSON::Stringify(message->json);
    if (!content) return;
    // The day comes from the message's own time, so one that arrives after midnight still goes to
    // the file of its day. The complete path is fixed now, for the user who is logged in now.
    const fs::path file = GetUserFolder() / conversation / ToLocalTime(message->ts).Format("yyyyMMdd");
    m_writeThreadQueue[file] += ChatRecords::Write(*content);
}

void ChatHistoryStore::Load(const std::string& conversation, size_t maxFileCount, const OnLoaded& done) {
    Conversation& known = conversations[conversation];
    std::error_code error;
    // Without a folder there is nothing to merge, so memory is already complete.
    known.isLoaded = known.isLoaded || !fs::exists(GetUserFolder() / conversation, error);
    if (known.isLoaded) return done(Lumox::ChatMessages(known.messages));
    m_readThreadQueue.push_back({conversation, maxFileCount, done});
}

void ChatHistoryStore::ThreadUpdate() {
    if (!m_threadStart) return;
    // The queue is taken out first, because `done` may call Load and append to it during the loop.
    for (const ReadJob& job : std::exchange(m_readThreadQueue, {})) {
        // Of several jobs for one conversation, the first reads the files and the others use its
        // result.
        if (!conversations[job.conversation].isLoaded) ReadFiles(job);
        job.done(Lumox::ChatMessages(conversations[job.conversation].messages));
    }
    WriteFiles();
}

void ChatHistoryStore::ReadFiles(const ReadJob& job) {
    std::vector<Value> newestFirst;
    const std::vector<fs::path> days = ListDays(GetUserFolder() / job.conversation);
    for (size_t age = 0; age < days.size(); ++age) {
        std::error_code error;
        // With 9 files and a limit of 7, those at index 7 and 8 are deleted. Files within the
        // limit stay on the device even if the capacity is reached before their turn.
        if (age >= job.maxFileCount) fs::remove(days[age], error);
        else if (newestFirst.size() < capacity) std::ranges::move(ReadDay(days[age]), std::back_inserter(newestFirst));
    }
    // Limit the number before parsing, because this decodes voice messages.
    if (newestFirst.size() > capacity) newestFirst.resize(capacity);

    Conversation loaded{.messages = {}, .isLoaded = true};
    for (const Value& json : newestFirst | std::views::reverse) {
        if (const auto message = ChatMessage::Parse(json)) Remember(loaded, message);
    }
    Conversation& conversation = conversations[job.conversation];
    // Messages that arrived before loading may also be in a file already; Remember recognizes
    // them.
    for (const MessagePtr& live : conversation.messages) Remember(loaded, live);
    conversation = std::move(loaded);
}

void ChatHistoryStore::WriteFiles() {
    for (const auto& [file, bytes] : std::exchange(m_writeThreadQueue, {})) {
        std::error_code error;
        fs::create_directories(file.parent_path(), error);
        // Nobody else on this computer may read private conversations.
        fs::permissions(GetFolders().persistent / rootName, fs::perms::owner_all, error);
        // The end of a file is checked before the first write to it, not before later ones.
        if (intactFiles.insert(file).second) DropDamagedEnd(file);
        std::ofstream stream(file, std::ios::binary | std::ios::app);
        // Flushing makes a write error show up here instead of in the destructor.
        if (stream << bytes << std::flush) continue;
        // The failed write may have left part of a record, so the next write must check the end
        // again.
        intactFiles.erase(file);
        Debug::LogWarning("{0} can't be written; its new messages last until the session ends", file.string());
    }
}

void ChatHistoryStore::Unload() {
    // Has to come before clearing intactFiles, which WriteFiles fills. Pending read jobs are
    // dropped without calling their `done`.
    if (m_threadStart) WriteFiles();
    conversations.clear();
    m_readThreadQueue.clear();
    intactFiles.clear();
}

void ChatHistoryStore::ReadAudio(int64_t uid, int64_t ts) {
    GetSettings().SetInt(GetAudioKey(uid, ts), 1);
}

bool ChatHistoryStore::GetAudioIsRead(int64_t uid, int64_t ts) {
    return GetSettings().GetInt(GetAudioKey(uid, ts)) > 0;
}

}  // namespace game
