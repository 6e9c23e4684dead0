/*
 * Declares the name bar and the pool that it is kept in. The bar picks one of its four colours
 * from the data it is given, and the pool is registered and found by the bar's kind.
 */
#pragma once

#include "characters/headbars/HeadBarHud.h"
#include "characters/headbars/HeadBarPool.h"
#include "core/Names.h"

namespace engine {
class TextWidget;
}

namespace game {

// The values travel as integers in the bar's data, so writer and reader must agree on them. None
// stands for a missing entry and is coloured like OtherPlayer.
ENUM(ePlayerType, None = 0, LocalPlayer, OtherPlayer, EnemyPlayer)

/// The name over a player or an NPC. Its data has "Name", "TeamType", "PlayerType", "RedName" and "Role".
class PlayerHeadBarHud : public HeadBarHud {
    DESCRIBE(PlayerHeadBarHud, HeadBarHud)
public:
    Ref<SceneObject> m_Obj;
    Ref<TextWidget> m_DisplayName;
    Colour m_LocalColor = Colour::white;
    Colour m_OtherColor = Colour::white;
    Colour m_NpcColor = Colour::white;
    Colour m_EnemyColor = Colour::white;

    void SetBarState(const Value& data, bool state) override;
    // Both updates use only the position and the bar's own offset; the other vectors have no
    // effect.
    void UpdatePosition(const Vec3& pos, const Vec3&) override { PlaceAt(pos, m_Offset); }
    void UpdatePositionEx(const Vec3& pos, const Vec3&, const Vec3&) override { PlaceAt(pos, m_Offset); }

private:
    Colour ChooseColour(const Value& data) const;
};

class PlayerHeadBarHudController : public HeadBarPool {
    DESCRIBE(PlayerHeadBarHudController, HeadBarPool)
public:
    // Must name the same kind as Instance(), which looks the pool up by it.
    PlayerHeadBarHudController() : HeadBarPool({eHeadBarHud::PlayerHeadBarHud, 30}) {}
    static HeadBarPool* Instance() { return Find(eHeadBarHud::PlayerHeadBarHud); }
};

}  // namespace game
