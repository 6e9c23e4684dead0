#pragma once

#include "features/common/items/GenericItemInfo.h"
#include "playerdata/widgets/UIServerRequest.h"

namespace engine {
class Button;
class Label;
class Sprite;
}  // namespace engine

namespace game {

class DynamicUISprite;
class ItemUseDataLookup;

/// The bag's tabs, and the panel that describes, uses and sells the selected item.
class ShowBagContent : public Component {
    DESCRIBE(ShowBagContent, Component)
public:
    Ref<DynamicUISprite> Icon;
    Ref<Sprite> Border;
    Ref<Label> NameLabel;
    /// Optional.
    Ref<Label> NameLabeShade;
    Ref<Label> NumLabel;
    Ref<Label> ItemContent;
    Ref<Button> UseItem;
    Ref<Button> SourceItem;
    /// Only shown for items with a price.
    Ref<Button> SellItem;
    /// Hidden, like the icon and the buttons, while no item is selected.
    Ref<SceneObject> TextBG;
    /// This request mustn't merge its reply, see ItemUseController::TakeReply.
    Ref<UIServerRequest> mUseRequest;
    Ref<ItemUseDataLookup> dataLookup;

    /// Logs an error and returns null if there is none.
    static ShowBagContent* Instance();

    /// The parameter is the item's table, or an empty value.
    void SetBagContent(const Value& item);
    /// The parameter is the tab's name, such as "2_Equipment".
    void SelectBagItems(const std::string& tab);
    int32_t CurType() const { return curType; }
    void OnSourceButtonClick();
    void OnUseButtonClick();
    void OnSellButtonClick();
    void OnUse();
    void OnResponse(const QZ::Lumox::Response& response);

    void OnCreated() override;

private:
    GenericItemInfo GetItemInfo() const;

    Value BagItemData;
    std::string templateid;
    int32_t curType = 0;
};

}  // namespace game
