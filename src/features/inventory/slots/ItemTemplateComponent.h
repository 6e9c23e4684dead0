#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

#include <string>

namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace game {

class DynamicUISprite;

/// Shows an item by its template, such as the result of an upgrade. All widgets are optional.
class ItemTemplateComponent : public Component {
    DESCRIBE(ItemTemplateComponent, Component)
public:
    Ref<Label> m_ItemName;
    Ref<DynamicUISprite> m_ItemIcon;
    Ref<Sprite> m_LvlBorder;
    /// If set, the tooltip shows this item as a preview of the piece's upgrade.
    bool IsNextUpgrade = false;

    const std::string& ItemID() const { return m_ItemID; }
    void SetItemID(std::string id);
    /// The path of the piece for which the tooltip opens.
    void SetInventoryId(std::string id) { m_InventoryId = std::move(id); }
    void Show();
    void Reset();
    void OnIconClick();

private:
    std::string m_ItemID;
    std::string m_InventoryId;
};

/// Copies the children "IMG" and "LvlBorder" from one item view to another.
namespace UISetTarget {
void SetTarget(const SceneObject* source, const SceneObject* target);
void SetTargetIcon(const SceneObject& source, const SceneObject& target);
void SetTargetFrame(const SceneObject& source, const SceneObject& target);
}  // namespace UISetTarget

}  // namespace game
