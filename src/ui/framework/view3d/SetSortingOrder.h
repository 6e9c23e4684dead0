#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

#include <optional>

namespace game {

/// Keeps an effect or a mesh at its place among the screens, which are drawn by their sorting orders. Writing the field
/// is enough: the renderers follow within a frame.
class SetSortingOrder : public Component {
    DESCRIBE(SetSortingOrder, Component)
public:
    int SortingOrder = 0;
    /// For all active particle systems on the object and below it, and not for the object's own renderer.
    bool isParticle = true;

    void SetLayer(int order);
    void SetLayer();
    /// The order that the renderers have now.
    int GetLayer() const;
    /// The one that they had before this component came.
    int OriginSortingOrder() const { return originSortingOrder.value_or(GetLayer()); }

    void OnCreated() override;
    void OnStarted() override { SetLayer(); }
    void OnFrame() override { SetLayer(SortingOrder); }

private:
    std::optional<int> originSortingOrder;
    std::optional<int> currentSortingOrder;
};

}  // namespace game
