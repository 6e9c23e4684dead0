#pragma once

#include "core/Names.h"
#include "engine/graph/GraphAction.h"

namespace game {

/// Shows a view of the UI for as long as the state lasts.
class ShowView : public GraphAction {
    DESCRIBE(ShowView, GraphAction)
public:
    /// The path of its template.
    std::string view;

    void OnEnter() override;
    void OnExit() override;

private:
    Ref<SceneObject> shown;
};

}  // namespace game
