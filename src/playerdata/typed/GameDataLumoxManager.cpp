/*
 * Routes the server's data into the tree of registered objects and then calls the listeners of the
 * paths that were touched. Login data and pushed messages both end in ProcessIncomingData, which
 * finishes the whole tree before the first listener runs, so listeners see all parts updated.
 * Listeners are stored by path, apart from the tree, so they can be added before the data is
 * registered and outlast its removal.
 */
#include "playerdata/typed/GameDataLumoxManager.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "platform/push/PushManager.h"
#include "playerdata/tree/SessionGap.h"
#include "service/login/LoginManager.h"

#include <algorithm>
#include <stdexcept>

namespace game {

using QZ::Debug::LogError;
using QZ::Debug::LogWarning;

DESCRIBE_MEMBERS(GameDataLumoxManager)

namespace {

struct Step {
    std::string_view name;
    /// True for an index or "[]" after a list.
    bool isItem;
};

/// "arena.rivals[3].name" has the steps arena, rivals, the item 3 and name.
std::vector<Step> StepsOf(std::string_view path) {
    std::vector<Step> steps;
    while (!path.empty()) {
        const bool isItem = path.front() == '[';
        if (isItem || path.front() == '.') path.remove_prefix(1);
        // An item ends at its closing bracket, a name at the next dot or opening bracket.
        const size_t end = path.find_first_of(isItem ? "]" : ".[");
        // An empty name is skipped, but an empty item is kept, since "[]" selects the template of
        // a list.
        if (isItem || end > 0) steps.push_back({path.substr(0, end), isItem});
        // The closing bracket is consumed, whereas a dot or opening bracket stays, as it tells the
        // next round which kind of step follows.
        path = end == path.npos ? "" : path.substr(isItem ? end + 1 : end);
    }
    return steps;
}

}  // namespace

void GameDataLumoxManager::Register(std::string_view path, std::shared_ptr<INodeData> data, DataCopier copy) {
    const std::vector<Step> steps = StepsOf(path);
    // Checked before the tree is touched. The copier is null for types that can't be copied, so
    // these can't be registered below a list.
    if (!copy && std::ranges::any_of(steps, &Step::isItem))
        throw std::logic_error("each item needs a copy of the data: " + std::string(path));
    DataNode* node = &mRoot;
    for (size_t i = 0; node && i < steps.size(); ++i) {
        // The step after it decides a node's kind: in "arena.rivals[].name", rivals is a list
        // because "[]" follows. The last step is therefore never a list, which the cast to MapNode
        // below relies on.
        const bool isList = i + 1 < steps.size() && steps[i + 1].isItem;
        node = node->AddChild(steps[i].name, isList);
    }
    // The path exists as the other kind of node, which CheckKind has logged; the data stays
    // unregistered.
    if (!node) return;
    auto& place = static_cast<MapNode&>(*node);
    if (place.Data) LogWarning("Register: already registered {0}", path);
    // Below a list, this only changes the template. Items that exist already keep their data until
    // the next list arrives.
    place.Data = std::move(data);
    place.Copy = copy;
}

bool GameDataLumoxManager::UnRegister(std::string_view path) {
    DataNode* node = FindNode(path);
    // Nodes stay in the tree, so unregistering a path twice succeeds both times. For a list, this
    // drops the items and keeps the template.
    if (node) node->Clear();
    else LogWarning("UnRegister: path not found {0}", path);
    return node != nullptr;
}

DataNode* GameDataLumoxManager::FindNode(std::string_view path) {
    DataNode* node = &mRoot;
    for (const Step& step : StepsOf(path)) {
        if (node) node = node->Find(step.name);
    }
    return node;
}

std::shared_ptr<INodeData> GameDataLumoxManager::FindData(std::string_view path) {
    // A list node has no data of its own, so its path gives null, just like an unknown one.
    auto* node = dynamic_cast<MapNode*>(FindNode(path));
    return node ? node->Data : nullptr;
}

void GameDataLumoxManager::RegisterListener(const std::string& path, const UpdateDelegate& del) {
    mListeners[path].Add(del);
    // Holds a reference to the data during the call, in case the listener unregisters it. The data
    // may not have received any update yet.
    if (const auto data = FindData(path)) del(path, *data);
}

void GameDataLumoxManager::UnRegisterListener(const std::string& path, const UpdateDelegate& del) {
    const auto listener = mListeners.find(path);
    if (listener == mListeners.end()) return LogWarning("UnRegisterListener: listener not found {0}", path);
    listener->second.Remove(del);
    // Erases the entry with its last listener, so a further removal logs a warning.
    if (!listener->second) mListeners.erase(listener);
}

void GameDataLumoxManager::RegisterListeners(const std::vector<GameDataListener>& listeners) {
    // Adds all listeners before calling the first, so that one which changes data or removes
    // listeners finds the complete set.
    for (const auto& [path, listener] : listeners) mListeners[path].Add(listener);
    for (const auto& [path, listener] : listeners) {
        if (const auto data = FindData(path)) listener(path, *data);
    }
}

void GameDataLumoxManager::UnRegisterListeners(const std::vector<GameDataListener>& listeners) {
    for (const auto& [path, listener] : listeners) UnRegisterListener(path, listener);
}

bool GameDataLumoxManager::HasListener(const std::string& path) const {
    const auto listener = mListeners.find(path);
    return listener != mListeners.end() && listener->second;
}

void GameDataLumoxManager::ProcessIncomingData(const Value& obj, bool merge) {
    // The result of a failed request is null, which would clean up all data.
    if (!obj || IsBetweenSessions()) return;
    std::vector<UpdatedData> updated;
    mRoot.Dispatch(obj, merge, updated);
    NotifyListeners(updated);
}

// Reaches only the listeners of exactly this path, not those of its parents or parts.
void GameDataLumoxManager::SetDirty(const std::string& path) {
    if (auto data = FindData(path)) NotifyListeners({{path, std::move(data)}});
    else LogError("SetDirty: can't find data in path {0}", path);
}

void GameDataLumoxManager::NotifyListeners(const std::vector<UpdatedData>& updatedList) {
    for (const auto& [path, data] : updatedList) {
        // Looked up anew for each path, since the previous listener may have added or removed
        // entries. Guarded keeps an error in one listener from stopping the rest.
        const auto listener = mListeners.find(path);
        if (listener != mListeners.end()) Guarded(path, [&] { listener->second(path, *data); });
    }
}

void GameDataLumoxManager::OnHandleMessage(const std::string&, const std::string& message, const Value& payload) {
    Async(message, payload);
}

void GameDataLumoxManager::Initialize(const QZ::Lumox::Config&) {
    QZ::Lumox::PushManager::Instance().OnHandleMessage.Add(this, &GameDataLumoxManager::OnHandleMessage);
}

// The name of the message plays no part; the keys of the payload decide which data is updated.
// Merging keeps the fields that a push doesn't mention.
void GameDataLumoxManager::Async(const std::string&, const Value& payload) {
    ProcessIncomingData(payload, true);
}

void GameDataLumoxManager::OnLoggedIn() {
    // Must come first, because ProcessIncomingData drops everything while this is true.
    IsBetweenSessions() = false;
    auto& login = QZ::Lumox::LoginManager::Instance();
    // Where both tables have the same path, its data is updated twice and the second table has the
    // last word.
    for (const Table& data : {login.LoginData(), login.JqData()}) {
        if (!data.Empty()) ProcessIncomingData(data, false);
    }
}

// Registered objects and listeners stay in place for the next session; only list items are
// dropped.
void GameDataLumoxManager::Disconnect(bool) {
    std::vector<UpdatedData> cleaned;
    mRoot.CleanUpRecursive(cleaned);
}

}  // namespace game
