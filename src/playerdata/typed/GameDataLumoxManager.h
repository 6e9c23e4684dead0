#pragma once

#include "engine/base/Delegate.h"
#include "playerdata/typed/DataNode.h"
#include "service/Manager.h"

#include <concepts>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace game {

/// Gets the path and its data, which may just have been cleaned up.
using UpdateDelegate = Delegate<void(const std::string&, INodeData&)>;

struct GameDataListener {
    std::string Path;
    UpdateDelegate Listener;
};

/// Keeps the data objects of the features up to date. A feature registers one for each path of the server's data that
/// it reads, and its screens listen to that path:
///
///     details = GameDataLumoxManager::Instance().Register<NationDetail>("nation.detail");
///     GameDataLumoxManager::Instance().RegisterListener("nation.detail", {this, &NationView::Show});
///
/// "arena.rivals[]" stands for all items of a list: "arena.rivals[3]" then has a copy of its own, which is recreated
/// with each list that arrives.
class GameDataLumoxManager : public QZ::Lumox::SubSystem {
    MANAGER(GameDataLumoxManager, QZ::Lumox::SubSystem)
public:
    template <std::derived_from<INodeData> T>
    std::shared_ptr<T> Register(std::string_view path) {
        auto data = std::make_shared<T>();
        DataCopier copy = nullptr;
        if constexpr (std::copy_constructible<T>) {
            copy = [](const INodeData& original) -> std::shared_ptr<INodeData> {
                return std::make_shared<T>(static_cast<const T&>(original));
            };
        }
        Register(path, data, copy);
        return data;
    }
    bool UnRegister(std::string_view path);

    DataNode* FindNode(std::string_view path);
    /// The data at a path, or null when there is none of this type.
    template <class T>
    T* Find(std::string_view path) {
        return dynamic_cast<T*>(FindData(path).get());
    }

    /// Calls the listener whenever the data at exactly this path has changed, and at once if there is any. Listeners of
    /// destroyed objects needn't be removed.
    void RegisterListener(const std::string& path, const UpdateDelegate& del);
    void UnRegisterListener(const std::string& path, const UpdateDelegate& del);
    void RegisterListeners(const std::vector<GameDataListener>& listeners);
    void UnRegisterListeners(const std::vector<GameDataListener>& listeners);
    bool HasListener(const std::string& path) const;

    /// Passes each part of a reply to the data object that is registered for it, then calls the listeners. With merge,
    /// fields that the reply lacks are kept.
    void ProcessIncomingData(const Value& obj, bool merge);
    /// Tells the listeners that the game itself has changed the data at the path.
    void SetDirty(const std::string& path);

    /// Called for every message of the server, whichever manager it is for, before all others get it.
    void OnHandleMessage(const std::string& component, const std::string& message, const Value& payload);

    void Initialize(const QZ::Lumox::Config& config) override;
    void Async(const std::string& message, const Value& payload) override;
    /// Takes over the login's data, before the game's other managers get it.
    void OnLoggedIn() override;
    /// Cleans up all data without calling listeners.
    void Disconnect(bool isLogout) override;

private:
    void Register(std::string_view path, std::shared_ptr<INodeData> data, DataCopier copy);
    std::shared_ptr<INodeData> FindData(std::string_view path);
    void NotifyListeners(const std::vector<UpdatedData>& updatedList);

    std::unordered_map<std::string, UpdateDelegate> mListeners;
    MapNode mRoot{""};
};

}  // namespace game
