#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Synchronises a component between the clients of a real-time session.
class IReplicationView {
public:
    virtual ~IReplicationView() = default;
    /// The component that it synchronises, or null.
    virtual Component* GetObserved() const = 0;
};

/// Base of the components that make characters and other things of a level.
class BaseComponent : public Component {
    DESCRIBE(BaseComponent, Component)
public:
    /// The replication view on this object that synchronises a component of the class, or null.
    template <class T>
    IReplicationView* FindReplicationViewForComponent() const {
        for (auto* view : GetSceneObject().GetAll<IReplicationView>()) {
            if (dynamic_cast<T*>(view->GetObserved())) return view;
        }
        return nullptr;
    }
};

}  // namespace game
