#pragma once

#include "dungeon/overworld/OverworldPlayerInfo.h"

#include <map>

namespace game {

/// Shows the other players of the overworld, and tells them what the own character looks like and where it walks.
class OverworldInfoHandler : public Tracked {
public:
    using Id = QZ::Lumox::Id;

    /// The players of whom data are kept, and the figures that are shown.
    static constexpr size_t MaxPlayerCount = 20;
    static constexpr size_t MaxVisiblePlayerCount = 15;

    /// Made at its first use.
    static OverworldInfoHandler& Instance();

    void OnEnter();
    void OnExit();

    const std::map<Id, OverworldPlayerInfo>& GetOverworldPlayerList() const { return _idToOverworldPlayer; }
    /// These are null or the null id for somebody unknown.
    const OverworldPlayerInfo* GetOverworldPlayerInfo(Id id) const;
    const OverworldPlayerInfo* GetOverworldPlayerInfo(const SceneObject* proxy) const;
    Id GetIDOfProxyPlayer(const PlayerProxyController* proxy) const;

private:
    std::map<Id, OverworldPlayerInfo> _idToOverworldPlayer;
};

}  // namespace game
