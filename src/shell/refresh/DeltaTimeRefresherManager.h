#pragma once

#include "shell/refresh/DeltaTimeRefresher.h"
#include "shell/refresh/RefreshManager.h"

#include <concepts>
#include <memory>
#include <typeinfo>
#include <vector>

namespace game {

/// Keeps the numbers that grow by themselves, one of each class.
class DeltaTimeRefresherManager : public RefreshManager {
public:
    using RefreshManager::RefreshManager;

    /// If there is one of this class already, it gets the new rule.
    template <std::derived_from<DeltaTimeRefresher> T>
    T& AddRefresher(const Table& rule) {
        if (!GetRefresher<T>()) refreshers.push_back(std::make_shared<T>());
        T& refresher = *GetRefresher<T>();
        refresher.Init(rule);
        return refresher;
    }
    /// Null when there is none.
    template <std::derived_from<DeltaTimeRefresher> T>
    T* GetRefresher() const {
        for (const auto& refresher : refreshers) {
            if (IsA<T>(*refresher)) return static_cast<T*>(refresher.get());
        }
        return nullptr;
    }
    template <std::derived_from<DeltaTimeRefresher> T>
    void RemoveRefresher() {
        std::erase_if(refreshers, [](const auto& refresher) { return IsA<T>(*refresher); });
    }

    void InitRefresher() override {
        RefreshManager::InitRefresher();
        refreshers.clear();
    }
    void End() override { refreshers.clear(); }

private:
    template <class T>
    static bool IsA(const DeltaTimeRefresher& refresher) {
        return typeid(refresher) == typeid(T);
    }

    void Process() override {
        // A copy, since widgets that are bound to the numbers may add or remove refreshers.
        for (const auto& refresher : std::vector(refreshers)) refresher->Process();
    }

    std::vector<std::shared_ptr<DeltaTimeRefresher>> refreshers;
};

}  // namespace game
