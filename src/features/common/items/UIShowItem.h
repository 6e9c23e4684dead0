#pragma once

#include "features/common/items/UIGameItem.h"
#include "gamedata/ShowItemData.h"
#include "gamedata/templates/economy/DropData.h"

#include <optional>
#include <span>
#include <vector>

namespace game {

/// Shows a reward or a cost of any type, with its effects and its tooltip. In layouts, its names are ItemSlot and
/// NamedItemSlot.
class UIShowItem : public Component {
    DESCRIBE(UIShowItem, Component)
public:
    /// If null, the UIGameItem on the same object is used.
    Ref<UIGameItem> m_UIGameItem;
    /// Element n - 1 is shown for heroes with n initial stars. Element 1 is also shown for high-level gems.
    std::vector<Ref<SceneObject>> m_Effects;
    /// The parent of all visible parts. Activated by UIDynamicShowItem.
    Ref<SceneObject> m_ItemContainer;
    Ref<Label> m_MultipleLabel;
    Ref<Sprite> m_BuddyPiecesLogo;
    /// Only stored for callers. The widget always shows the amount.
    bool IsShowNumberOne = false;

    /// The name without markup.
    std::string m_ItemName;
    /// The initial stars of the last hero that was shown.
    int32_t m_InitStar = 0;

    const ShowItemData& ItemData() const { return m_ItemData; }
    void SetItemData(const ShowItemData& data);
    /// Shows the items in the given slots, and hides unused slots. If there are too many items, the rest isn't shown.
    static void Fill(const std::vector<Ref<UIShowItem>>& slots, std::span<const ShowItemData> items);
    /// Creates items for a preview of possible drops. They have no amount.
    static std::vector<ShowItemData> ToDrops(const std::vector<std::string>& itemIds);
    /// Null if there is none on the same object either.
    UIGameItem* GameItem();

    void PopToolTip() const { PopToolTip(m_ItemData); }
    /// Shows nothing for heroes, hero and fashion shards, and points, because they have no tooltip.
    static void PopToolTip(const ShowItemData& itemData);
    /// For layouts, which can't refer to overloaded methods.
    void OnItemClick() { PopToolTip(); }

    /// The parameter is a hero info id or a hero stat id. 0 if the hero isn't in the tables.
    static int32_t GetBuddyInitStar(const std::string& id);
    /// Empty for all types except animals and their shards.
    static std::optional<std::vector<DropData>> GetItemDropDatas(const ShowItemData& itemData);

    void OnStarted() override;

protected:
    ShowItemData m_ItemData;

private:
    void ShowEffect();
};

}  // namespace game
