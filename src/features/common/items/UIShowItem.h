#pragma once

#include "features/common/items/UIGameItem.h"
#include "gamedata/ShowItemData.h"
#include "gamedata/templates/DropData.h"

#include <optional>
#include <span>
#include <vector>

namespace game {

/// One reward or cost of any kind, with its marks and its tooltip. Layouts use it as ItemSlot or NamedItemSlot.
class UIShowItem : public Component {
    DESCRIBE(UIShowItem, Component)
public:
    /// The one on the same object if the template names none.
    Ref<UIGameItem> m_UIGameItem;
    /// Entry n - 1 marks a hero with n initial stars; entry 1 also marks a gem of a high level.
    std::vector<Ref<SceneObject>> m_Effects;
    /// Holds all that is visible; UIDynamicShowItem switches it on.
    Ref<SceneObject> m_ItemContainer;
    Ref<Label> m_MultipleLabel;
    Ref<Sprite> m_BuddyPiecesLogo;
    /// For callers; the widget always shows the amount.
    bool IsShowNumberOne = false;

    /// Without markup.
    std::string m_ItemName;
    /// Of the hero that was shown last.
    int32_t m_InitStar = 0;

    const ShowItemData& ItemData() const { return m_ItemData; }
    void SetItemData(const ShowItemData& data);
    /// Shows the items in fixed slots and hides the slots that are left over. Items without a slot aren't shown.
    static void Fill(const std::vector<Ref<UIShowItem>>& slots, std::span<const ShowItemData> items);
    /// Null if there is none on this object either.
    UIGameItem* GameItem();

    void PopToolTip() const { PopToolTip(m_ItemData); }
    /// Heroes, shards of heroes and fashions, and points have no tooltip.
    static void PopToolTip(const ShowItemData& itemData);
    /// For layouts, which can't name an overloaded method.
    void OnItemClick() { PopToolTip(); }

    /// By an info id or a stat id; 0 without a template.
    static int32_t GetBuddyInitStar(const std::string& id);
    /// Only animals and their shards have sources here.
    static std::optional<std::vector<DropData>> GetItemDropDatas(const ShowItemData& itemData);

    void OnStarted() override;

protected:
    ShowItemData m_ItemData;

private:
    void ShowEffect();
};

}  // namespace game
