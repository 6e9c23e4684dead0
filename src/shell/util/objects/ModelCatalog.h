#pragma once

#include "content/assets/Assets.h"
#include "core/json/JSON.h"

#include <algorithm>
#include <concepts>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace game {

/// What a catalog holds: data with a name, an id, and server data.
template <class T>
concept DataModel = std::derived_from<T, Object> && requires(const T& model) {
    { model.GetName() } -> std::convertible_to<std::string_view>;
    { model.GetId() } -> std::convertible_to<int32_t>;
    { model.GetServerData() } -> std::convertible_to<Table>;
};

/// All models of one kind, such as the characters or the quests: the data assets of a folder.
///
///     class QuestCatalog : public ModelCatalog<QuestModel> {
///     public:
///         QuestCatalog() : ModelCatalog("Quests") {}
///     };
template <DataModel T>
class ModelCatalog {
public:
    static constexpr int32_t InvalidModelID = 0;

    explicit ModelCatalog(std::string_view folder) : path(GetDefaultAssetPath() + std::string(folder)) {
        ReloadModels();
    }

    static std::string GetDefaultAssetPath() { return "Bundles/DataModels/"; }
    const std::string& GetAssetPath() const { return path; }

    void ReloadModels() {
        _models.clear();
        for (T* model : QZ::Assets::LoadAll<T>(path)) _models.emplace_back(model);
    }

    /// The first model with this name or id; null if there is none.
    T* GetModel(std::string_view name) const {
        return name.empty() ? nullptr : Find([&](const T& model) { return model.GetName() == name; });
    }
    T* GetModel(int32_t id) const {
        return Find([&](const T& model) { return model.GetId() == id; });
    }
    const std::vector<Ref<T>>& GetAllModels() const { return _models; }

    /// Keyed by id. If two models have the same one, the last is used.
    std::map<int32_t, Table> GetAllServerData() const {
        std::map<int32_t, Table> data;
        for (const Ref<T>& model : _models) data.insert_or_assign(model->GetId(), model->GetServerData());
        return data;
    }
    std::optional<std::string> GetJSONData() const { return QZ::JSON::Stringify(GetAllServerData()); }

protected:
    /// For catalogs that filter or sort the assets.
    void SetModels(std::vector<Ref<T>> models) { _models = std::move(models); }

    /// The first model for which matches(model) is true, or null.
    template <class Matches>
    T* Find(const Matches& matches) const {
        const auto found = std::ranges::find_if(_models, [&](const Ref<T>& model) { return matches(*model); });
        return found == _models.end() ? nullptr : found->Get();
    }

private:
    const std::string path;
    std::vector<Ref<T>> _models;
};

}  // namespace game
