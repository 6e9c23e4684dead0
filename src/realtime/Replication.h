#pragma once

#include "realtime/replication/Manager.h"
#include "realtime/replication/RPCList.h"
#include "realtime/replication/View.h"

/// All that the game's code needs of replication; see docs/replication.md.
namespace game {

using QZ::RPCMode;
using QZ::Replication::IReplicatedState;
using QZ::Replication::RegisterSerializable;
using QZ::Replication::RPCList;
using QZ::Replication::TypeCode;
using QZ::Replication::ViewId;

class Replication : public QZ::Replication::Manager {};

/// The view that templates carry.
class ReplicationView : public QZ::Replication::View {
    DESCRIBE(ReplicationView, QZ::Replication::View)
public:
    /// The view on the component's object that observes it, or null.
    static ReplicationView* Observing(const Component& component);
    /// The same, but adds one if there is none. Call it in OnCreated, so that the view is there when ids are given out.
    static ReplicationView& Observe(Component& component);
    /// Replaces the view that observes the component by a new one, which has no id yet.
    static void Renew(Component& component);
};

/// Calls one of the component's kPeerMethods on the other players' copies of it. Does nothing if there are none, since
/// no view observes the component or its object was created on this client alone.
template <class... Arguments>
void CallOthers(const Component& component, std::string_view method, const Arguments&... arguments) {
    auto* view = ReplicationView::Observing(component);
    if (view && view->viewId != ViewId()) view->RPC(method, RPCMode::Others, arguments...);
}

/// Loads a level for all players of the session, in place of the present one.
void LoadLevelReplicated(const std::string& levelName);

/// Connects the event bus and the object pools to replication, and registers the characters' templates. It runs when
/// the hub is made.
void InitializeReplication();

}  // namespace game
