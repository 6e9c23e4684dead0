#pragma once

#include "service/Id.h"
#include "service/Manager.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace QZ::Lumox {

/// Something that saves data for a user on the server, as a table under a key of its own.
class ISaveLoadInterface : public Tracked {
public:
    virtual std::string Key() const = 0;
    /// True to be saved again after each load.
    virtual bool PostLoadSaveRequired() const = 0;
    /// Fills the table.
    virtual Task Save(Id userId, Table data) = 0;
    /// Reads the table, which is empty when nothing was saved yet.
    virtual Task Load(Id userId, Table data) = 0;
    /// Called when all savers have loaded.
    virtual Task PostLoad(Id userId) = 0;
};

struct SaveLoadManagerConfig {
    /// Seconds between the last request to save and the save itself, so that many requests become one.
    float SaveDelay = 0;
};

/// Loads what the savers keep on the server when a player signs in, and saves it when somebody asks for that. Only one
/// such task runs at a time. When one fails the session ends, and nothing is saved before the next load has worked.
/// Nothing saves with it yet.
class SaveLoadManager : public SubSystem, public Updatable {
    MANAGER(SaveLoadManager, SubSystem)
public:
    using Savers = std::vector<Ref<ISaveLoadInterface>>;
    /// The format of the document. One with another version is loaded as if it were empty.
    static constexpr int32_t Version = 1;

    void Initialize(const Config& config) override;
    void Connect() override;
    void Disconnect(bool isLogout) override;
    void Update() override;
    bool UpdateOffline() const override { return true; }
    /// "save" or "load".
    void Async(const std::string& message, const Value& payload) override;

    void Register(ISaveLoadInterface& saver);
    void Unregister(ISaveLoadInterface& saver);

    /// Saves these, or all who are registered. The task ends when that is done, or has failed.
    TaskHandle Save(const Savers& savers = {});
    /// Loads for all who are registered; for the player when nobody is named.
    void Load(Id userId = Id::Null);
    TaskHandle LoadSingle(Id userId, ISaveLoadInterface& saver);
    /// Empties what the savers keep of the player.
    TaskHandle DebugClear();

    /// The user whose data was loaded last.
    Id LoadedId() const;
    bool IsLoading() const { return running.IsRunning() && isRunningLoad; }
    bool IsSaving() const { return running.IsRunning() && !isRunningLoad; }
    /// True once a load has finished in this session.
    bool IsReady() const { return loadedId.Valid(); }

private:
    struct SaveInfo {
        Savers interfaces;
        bool waitsForLoad = false;
    };

    void UpdateSave();
    Task DoSave(std::shared_ptr<SaveInfo> save);
    Task DoLoad(Id userId);
    Task DoLoadSingle(Id userId, Ref<ISaveLoadInterface> saver);
    Task SaveDocument(Table document);

    SaveLoadManagerConfig config;
    Savers registered;
    /// The next save, until it begins. Callers who wait for it share it, and go on when it is destroyed.
    std::shared_ptr<SaveInfo> pending;
    float saveDelay = 0;
    /// The user to load next.
    std::optional<Id> wanted;
    Id loadedId;
    /// The save or load under way.
    TaskHandle running;
    bool isRunningLoad = false;
};

}  // namespace QZ::Lumox
