/*
 * Gathers the tables of the registered savers into one document, and hands the tables of a loaded
 * document back to them. Save and Load only note a request; Update starts them one after the
 * other, a pending save before a wanted load. A save is held back until the player's own document
 * has been loaded, and calls made meanwhile are merged into it. A document of another version is
 * treated as empty, so that the savers begin with defaults.
 */
#include "content/data/SaveLoadManager.h"

#include "content/data/DataManager.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "service/Config.h"
#include "service/login/Device.h"
#include "service/login/LoginManager.h"

#include <algorithm>

namespace QZ::Lumox {

DESCRIBE_MEMBERS(SaveLoadManager)

namespace {

constexpr std::string_view kVersionKey = "version";

/// A document without a version counts as current.
int32_t GetVersion(const Table& document) {
    return Dot::Integer("", document[kVersionKey], SaveLoadManager::Version);
}

Table GetTable(const Table& document, const std::string& key) {
    auto* table = document[key].As<Table>();
    return table ? *table : Table();
}

using Savers = SaveLoadManager::Savers;

// The flag is set only when the step ran to its end, so an exception in it leaves the flag false,
// and Collect doesn't store a half-filled table.
Task NoteEnd(Task step, std::shared_ptr<bool> hasEnded) {
    co_await std::move(step);
    *hasEnded = true;
}

/// Adds the savers' tables to the document. A saver that fails or is destroyed meanwhile keeps its old table.
Task Collect(Id userId, Savers savers, Table document) {
    for (const auto& saver : savers) {
        if (!saver) continue;
        const std::string key = saver->Key();
        // Copies of a Table share their contents, so what the saver puts into its copy is seen
        // here. The callers of Collect see the additions to their document in the same way.
        const Table data;
        const auto hasEnded = std::make_shared<bool>(false);
        co_await StartTask(NoteEnd(saver->Save(userId, data), hasEnded), saver.Get());
        if (*hasEnded) document.Set(key, data);
    }
}

/// Each saver gets a task of its own, so that an exception in one doesn't stop the others.
Task HandOut(Id userId, Savers savers, Table document) {
    // All savers have loaded before the first PostLoad, so that one can use the data of another
    // there. Each is checked again in the second loop, as it may be gone after the awaits.
    for (const auto& saver : savers) {
        if (saver) co_await StartTask(saver->Load(userId, GetTable(document, saver->Key())), saver.Get());
    }
    for (const auto& saver : savers) {
        if (saver) co_await StartTask(saver->PostLoad(userId), saver.Get());
    }
}

Savers FindThoseToSaveAgain(const Savers& savers) {
    Savers found;
    for (const auto& saver : savers) {
        if (!saver || !saver->PostLoadSaveRequired()) continue;
        Debug::LogWarning("PostLoadSave: {0}", saver->Key());
        found.push_back(saver);
    }
    return found;
}

// Waits until the SaveInfo is destroyed, which happens when DoSave ends or Disconnect drops the
// pending save. The pointer is weak, so that those who wait don't keep it alive themselves.
struct SaveWait {
    std::weak_ptr<const void> save;
    bool KeepWaiting() const { return !save.expired(); }
};

Task WaitFor(std::weak_ptr<const void> save) {
    co_await SaveWait{save};
}

}  // namespace

void SaveLoadManager::Initialize(const Config& settings) {
    config = settings.GetConfig<SaveLoadManagerConfig>();
}

void SaveLoadManager::Connect() {
    Load();
}

void SaveLoadManager::Disconnect(bool) {
    running.Stop();
    pending = nullptr;
    wanted = std::nullopt;
    loadedId = Id::Null;
}

void SaveLoadManager::Async(const std::string& message, const Value& payload) {
    if (EqualsIgnoringCase(message, "save")) Save();
    else if (EqualsIgnoringCase(message, "load")) Load();
    else Debug::LogError("SaveLoadManager > Unknown Async Message: {0} -> {1}", message, payload);
}

void SaveLoadManager::Register(ISaveLoadInterface& saver) {
    // Keeps a saver from being entered twice; registering it again moves it to the end.
    Unregister(saver);
    registered.emplace_back(&saver);
}

void SaveLoadManager::Unregister(ISaveLoadInterface& saver) {
    std::erase(registered, &saver);
}

Id SaveLoadManager::LoadedId() const {
    return loadedId.Valid() ? loadedId : LoginManager::Instance().LocalUserId();
}

TaskHandle SaveLoadManager::Save(const Savers& savers) {
    if (savers.empty()) Debug::Log("Full Save Requested");
    if (!pending) pending = std::make_shared<SaveInfo>();
    for (const auto& saver : savers.empty() ? registered : savers) {
        if (std::ranges::find(pending->interfaces, saver) == pending->interfaces.end())
            pending->interfaces.push_back(saver);
    }
    // Each call starts the delay anew. With a delay of 3 seconds and calls at 0 and 2, one save
    // for both begins at about 5.
    saveDelay = config.SaveDelay;
    return StartTask(WaitFor(pending));
}

void SaveLoadManager::Load(Id userId) {
    wanted = userId;
}

void SaveLoadManager::Update() {
    if (running.IsRunning()) return;
    if (pending) {
        saveDelay -= Time::deltaTime();
        if (saveDelay > 0) return;
        UpdateSave();
    }
    // UpdateSave may just have started a save, and then the load stays wanted for a later frame. A
    // save that still waits for the first load starts nothing, and so doesn't block that load.
    if (wanted && !running.IsRunning()) running = StartTask(DoLoad(*std::exchange(wanted, std::nullopt)));
}

void SaveLoadManager::UpdateSave() {
    // Before the first load, the savers only have defaults, which must not replace the saved data.
    if (loadedId.Valid() && loadedId == LoginManager::Instance().LocalUserId()) {
        // With `pending` emptied, calls during the save begin a new SaveInfo and aren't lost in
        // one that is already being collected.
        running = StartTask(DoSave(std::exchange(pending, nullptr)));
    } else if (!std::exchange(pending->waitsForLoad, true)) {
        // Logged at most once for a pending save, though Update comes here again each frame until
        // the load is done.
        Debug::LogError("Cant save because we havent loaded yet!");
    }
}

Task SaveLoadManager::DoSave(std::shared_ptr<SaveInfo> save) {
    isRunningLoad = false;
    std::string keys;
    for (const auto& saver : save->interfaces) keys += saver ? saver->Key() + "," : "";
    Debug::Log("Do Save: {0}", keys);
    Table document;
    co_await Collect(loadedId, save->interfaces, document);
    document.Set(kVersionKey, ToText(Version));
    document.Set("platform", Device::PlatformName);
    co_await SaveDocument(document);
}

Task SaveLoadManager::SaveDocument(Table document) {
    Answer<std::string> answer;
    DataManager::Instance().Save(LoginManager::Instance().LocalUserId(), document, answer.Callback());
    if (const std::string error = co_await answer; !error.empty()) FatalError(error);
}

Task SaveLoadManager::DoLoad(Id userId) {
    isRunningLoad = true;
    const Id player = LoginManager::Instance().LocalUserId();
    if (!userId.Valid()) userId = player;
    DataManager& documents = DataManager::Instance();
    Answer<std::string> answer;
    documents.Load(userId, "", answer.Callback());
    // Savers without their data would replace it by defaults with the next save.
    if (const std::string error = co_await answer; !error.empty()) co_return FatalError(error);

    Table document = documents.GetData(userId).data;
    if (GetVersion(document) != Version) {
        Debug::Log("Version Mismatch, defaulting data!!");
        document = Table();
    }
    // A copy, since savers can register or leave during the awaits, and those asked about saving
    // again should be those that were loaded.
    const Savers savers = registered;
    co_await HandOut(userId, savers, document);
    loadedId = userId;
    // With another user's document loaded, loadedId differs from the player's id, and UpdateSave
    // holds back every save.
    if (userId != player) co_return;

    const Table again;
    co_await Collect(userId, FindThoseToSaveAgain(savers), again);
    if (!again.Empty()) {
        Debug::Log("Handling post load save");
        Answer<std::string> saved;
        documents.Save(userId, again, saved.Callback());
        // An error is no reason to end the session: the next save tries it again.
        co_await saved;
    }
    State = SubSystemState::Connected;
}

TaskHandle SaveLoadManager::LoadSingle(Id userId, ISaveLoadInterface& saver) {
    return StartTask(DoLoadSingle(userId, &saver));
}

Task SaveLoadManager::DoLoadSingle(Id userId, Ref<ISaveLoadInterface> saver) {
    Answer<std::string> answer;
    DataManager::Instance().Load(userId, saver->Key(), answer.Callback());
    if (const std::string error = co_await answer; !error.empty()) co_return FatalError(error);
    // Neither checks the version nor sets loadedId, so loading a single saver doesn't open the way
    // for saves.
    co_await HandOut(userId, {saver}, DataManager::Instance().GetData(userId).data);
}

TaskHandle SaveLoadManager::DebugClear() {
    Table document;
    // Unless Version is 0, the next full load finds a mismatch and hands out empty tables. Until
    // then the savers keep what they have in memory.
    document.Set(kVersionKey, 0);
    for (const auto& saver : registered) {
        if (saver) document.Set(saver->Key(), Table());
    }
    return StartTask(SaveDocument(document));
}

}  // namespace QZ::Lumox
