#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/Component.h"
#include "features/common/items/GenericItemInfo.h"
#include "gamedata/templates/DropData.h"

#include <vector>

namespace engine {
class Label;
}

namespace game {

class UIController;
class UIGameItem;
struct EconemyItemTemplate;

/// What the buttons that lead to an item's sources need of other features. An unfilled one leaves its source locked.
struct DropSourceHooks {
    /// By the store's type, such as "arena".
    Delegate<bool(const std::string&)> isStoreOpen;
};
DropSourceHooks& GetDropSourceHooks();

/// The tooltip of a bag item: how many the player has, and buttons to the places that give more.
class GenericItemController : public Component {
    DESCRIBE(GenericItemController, Component)
public:
    Ref<UIGameItem> m_UIGameItem;
    Ref<Label> m_DropTitleLabel;
    Ref<Label> m_GameItemDesc;
    Ref<Label> m_UseDescLabel;
    Ref<Label> m_SellPriceLabel;
    Ref<Label> m_NumLabel;
    Ref<Label> Drop;
    Ref<Label> DropShadow;
    Ref<SceneObject> DropItemsRoot;
    Ref<SceneObject> m_AbleSellT;
    Ref<SceneObject> m_UnAbleSellT;
    Ref<SceneObject> m_AbleUse;
    /// The label of each source's button, see ShowName.
    std::vector<Ref<Label>> m_SourceLabelList;

    GenericItemInfo ItemInfo;

    /// Null before the first such tooltip was shown.
    static GenericItemController* Instance();

    /// Called when the panel gets the focus, and when it loses it.
    void Show();
    void Close();
    void UpdateDrop(const EconemyItemTemplate& item);
    /// After a sale.
    void UpdateNum(int32_t num);

    void OnSell() { Leave("GenericSellView"); }
    void OnUse() { Leave("GenericUseView"); }
    void OnGoto(int32_t index);

    /// Writes a button for each source and hides the spare ones. A label's parent is the button, the kit's part
    /// sourceButton.
    static void ShowName(const std::vector<Ref<Label>>& labelList, const std::vector<DropData>& dropDatas);
    static void SetButtonEnable(Label& label, const std::string& text, bool enable);
    /// Closes the screen if the source leads away from it.
    static void GotoDrop(const DropData& dropData, UIController* curController = nullptr);

    void OnCreated() override;

private:
    bool ReadTarget();
    void Leave(const std::string& viewname);
    void ShowNum();

    bool m_IsSell = false;
    std::vector<DropData> DropDatas;
};

}  // namespace game
