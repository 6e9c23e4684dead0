#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "ui/framework/lists/DynamicGridScroll.h"

#include <optional>
#include <string>

namespace engine {
class TextWidget;
}

namespace game {

ENUM(eMiniMapIntactType, Player = 1, Npc, Transfer)

/// An NPC or a transfer point in the list beside the minimap.
struct MiniMapIntactItemData {
    /// The NPC's locator, or the land that the point leads to.
    std::string Id;
    std::string IntactName;
    Vec3 Pos{0};
    eMiniMapIntactType Type = eMiniMapIntactType::Npc;
    std::string RoleType;
};

class MiniMapIntactItem : public DynamicCellController<MiniMapIntactItemData> {
    DESCRIBE(MiniMapIntactItem, DynamicCellController<MiniMapIntactItemData>)
public:
    Ref<TextWidget> m_IntactName;

    void Fill(const MiniMapIntactItemData& item) override;
    void Clean() override { Data.reset(); }
    /// Walks the player there, and closes the map.
    void OnIntactClick();

private:
    std::optional<MiniMapIntactItemData> Data;
};

class MiniMapIntactGridScroll : public DynamicGridScroll<MiniMapIntactItem> {
    DESCRIBE(MiniMapIntactGridScroll, DynamicGridScroll<MiniMapIntactItem>)
};

}  // namespace game
