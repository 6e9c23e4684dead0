#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <vector>

namespace game {

/// Copies of one widget of the combat screen. The copy that was returned last is reused first; an empty pool grows.
template <class T>
class WidgetPool {
public:
    /// Hides the original, and creates this many copies below the parent. Further calls do nothing.
    void Fill(T& widgetTemplate, SceneObject& widgetParent, int count) {
        if (original) return;
        original = &widgetTemplate;
        parent = &widgetParent;
        if (original->GetSceneObject().IsInScene()) original->GetSceneObject().SetActive(false);
        for (int i = 0; i < count; ++i) idle.push_back(&Create());
    }

    bool IsEmpty() const { return idle.empty(); }
    size_t Count() const { return idle.size(); }
    /// Returns a copy of the list, so that a loop over it may return widgets to the pool.
    std::vector<Ref<T>> GetLent() const { return lent; }

    T& Get() {
        T& widget = idle.empty() ? Create() : *idle.back();
        if (!idle.empty()) idle.pop_back();
        lent.push_back(&widget);
        widget.GetSceneObject().SetActive(true);
        return widget;
    }

    void Put(T& widget) {
        if (std::erase(lent, &widget) == 0) return;
        widget.GetSceneObject().SetActive(false);
        idle.push_back(&widget);
    }
    void PutAll() {
        for (const Ref<T>& widget : GetLent()) {
            if (widget) Put(*widget);
        }
    }

private:
    T& Create() {
        SceneObject& copy = Clone(original->GetSceneObject(), parent.Get());
        copy.SetActive(false);
        return *copy.Get<T>();
    }

    Ref<T> original;
    Ref<SceneObject> parent;
    std::vector<Ref<T>> idle;
    std::vector<Ref<T>> lent;
};

}  // namespace game
