/*
 * Checks the widgets that turn item ids, qualities and other values into sprites, names and
 * colours, first alone and then as the parts of an inventory slot. The fixture delivers two item
 * templates and an inventory whose items refer to them by economy id. Tests then change the data
 * or a widget's settings and compare the names of the sprites and the texts that are shown. A
 * change at a bound path reaches the widget by itself; for data at other paths the tests ask for
 * the update.
 */
#include "engine/assets/Resources.h"
#include "engine/base/system/Files.h"
#include "engine/device/Folders.h"
#include "engine/stage/looks/Texture.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "gamedata/testing/DeliverTables.h"
#include "playerdata/testing/BagTest.h"
#include "playerdata/widgets/items/UIImageDataLookup.h"
#include "playerdata/widgets/items/UIItemLvlDataLookup.h"
#include "playerdata/widgets/labels/UILabelDataLookup.h"
#include "playerdata/widgets/slots/GAMUIBindableItemDataLookup.h"

namespace game {
namespace {

class ItemWidgetTest : public BagTest {
protected:
    ItemWidgetTest() {
        // Qualities 3 and 6 lead to different borders and colours, so a mix-up of the two items
        // shows in the results.
        DeliverTables("Economy", R"({"generic_items": [
            {"id": "1001", "name": "Sword", "icon_id": "icon_sword", "quality_level": 3},
            {"id": "1002", "name": "Blade", "icon_id": "icon_blade", "quality_level": 6}
        ]})");
        // The values deliberately mix numbers with text, such as quality "3" and 6 or the amounts
        // 1 and "12", since the widgets have to read both. Only item 8 has "glows", and only item
        // 7 has an equipment type.
        Merge(R"({"bag": null, "inventory": {
            "7": {"economy_id": "1001", "qualityLevel": "3", "equipment_type": "Weapon", "system": "Equipment", "num": 1},
            "8": {"economy_id": "1002", "qualityLevel": 6, "system": "Gem", "num": "12", "glows": "true"}
        }})");
    }

    /// Adds a widget to an object with a sprite, and returns the sprite's picture.
    template <class T>
    T& AddBesideSprite(const std::string& dataID, const Table& fields = {}) {
        SceneObject& object = SceneObject::Create("widget");
        // The sprite has to be there before the widget, which looks for it on its own object when
        // it updates.
        object.Add<Sprite>();
        return AddTo<T>(object, {dataID}, fields);
    }
    static std::string SpriteOf(const Component& widget) {
        return widget.GetSceneObject().Get<Sprite>()->GetSpriteName();
    }
};

TEST_F(ItemWidgetTest, ShowsIconBorderAndNameOfAnItem) {
    auto& name = SceneObject::Create("name").Add<Label>();
    auto& image = AddBesideSprite<UIImageDataLookup>("inventory.7.economy_id", {{"m_ItemName", &name}});
    auto& border = AddBesideSprite<UIItemLvlDataLookup>("inventory.7.qualityLevel");
    EXPECT_EQ(SpriteOf(image), "icon_sword");
    EXPECT_EQ(name.GetText(), "Sword");
    EXPECT_EQ(name.GetColour(), Colour::FromHex("2f8ff2"));
    EXPECT_EQ(SpriteOf(border), "Ty_Quality_Blue");

    // The tooltip shows the next upgrade.
    Merge(R"({"next_upgrade_id": "1002"})");
    // Neither widget is bound to next_upgrade_id, so the merge alone doesn't refresh them. During
    // the update the preview, item 1002, takes precedence over the item 1001 at the bound path.
    image.FullLookupDataUpdate();
    border.FullLookupDataUpdate();
    EXPECT_EQ(SpriteOf(image), "icon_blade");
    EXPECT_EQ(SpriteOf(border), "Ty_Quality_Red");

    // Clearing the preview brings the bound paths back into use. There the item is now missing,
    // which empties the icon and deactivates the name's object, and "Poor" is no quality, which
    // empties the border.
    Merge(R"({"next_upgrade_id": null, "inventory": {"7": {"economy_id": null, "qualityLevel": "Poor"}}})");
    EXPECT_EQ(SpriteOf(image), "");
    EXPECT_FALSE(name.GetSceneObject().IsActive());
    EXPECT_EQ(SpriteOf(border), "");
    EXPECT_EQ(UIItemLvlDataLookup::GetQualityColor(7), Colour::FromHex("f53838"));
    // The one error comes from asking for the colour of quality 7. Looking up the border for
    // "Poor" logs nothing.
    EXPECT_THAT(TakeErrors(), testing::ElementsAre("item quality error quality=7"));
}

TEST_F(ItemWidgetTest, ANameComesBackWithItsItem) {
    SceneObject& object = SceneObject::Create("name");
    auto& label = object.Add<Label>();
    // The label is on the widget's own object. It is disabled by itself while the object stays
    // active, so the widget still receives the id that is merged later.
    AddTo<UINameDataLookup>(object, {"chosen"});
    EXPECT_FALSE(label.IsActiveAndEnabled());
    Merge(R"({"chosen": "1001"})");
    EXPECT_TRUE(label.IsActiveAndEnabled());
    EXPECT_EQ(label.GetText(), "Sword");
}

TEST_F(ItemWidgetTest, ShowsThePictureOfAValue) {
    const List library{Table{{"Key", "1"}, {"SpriteName", "open"}}};
    auto& named = AddBesideSprite<UIImageOnlyDataLookup>("door", {{"m_PostFix", "big"}});
    auto& chosen = AddBesideSprite<UIImageAdvancedDataLookup>(
        "door", {{"IsValueTriggered", true}, {"SpriteLib", library}, {"DefaultSpriteName", "closed"}});
    // Key "1" is in the library and gives "open"; "2" isn't and gives the default "closed".
    // Without a value the default isn't used: the advanced widget shows an empty name, while the
    // plain one still appends its postfix to the empty text and asks for "_big".
    const std::pair<std::string_view, std::pair<const char*, const char*>> cases[] = {
        {R"({"door": 1})", {"1_big", "open"}},
        {R"({"door": "2"})", {"2_big", "closed"}},
        {R"({"door": null})", {"_big", ""}}};
    for (const auto& [merged, shown] : cases) {
        Merge(merged);
        EXPECT_EQ(SpriteOf(named), shown.first) << merged;
        EXPECT_EQ(SpriteOf(chosen), shown.second) << merged;
    }
}

TEST_F(ItemWidgetTest, ShowsTheLastPictureThatWasNamed) {
    const auto folder = GetFolders().cache / "pictures";
    WriteFile(folder / "Wide.png", Texture(4, 2).EncodePng());
    WriteFile(folder / "High.png", Texture(2, 4).EncodePng());
    AddAssetFolder(folder);
    SceneObject& object = SceneObject::Create("picture");
    const auto& picture = object.Add<TextureWidget>();
    AddTo<ImageDataLookup>(object, {"portrait"});
    // Both names are set before a frame runs, so the load of "High" is still under way when "Wide"
    // replaces it.
    data.CacheData("portrait", "High");
    data.CacheData("portrait", "Wide");
    RunFramesUntil([&] { return bool(picture.GetTexture()); });
    // The extra frames give a late "High" the time to arrive. It must not replace "Wide",
    // whichever of them is loaded first.
    RunFrames(3);
    EXPECT_EQ(picture.GetTexture()->GetPath(), "Wide");
    // A texture that can't be loaded leaves the earlier one in place and logs one error.
    data.CacheData("portrait", "Nobody");
    RunFrames(3);
    EXPECT_EQ(picture.GetTexture()->GetPath(), "Wide");
    EXPECT_THAT(TakeErrors(), testing::ElementsAre("There is no bundle contains asset Nobody"));
}

TEST_F(ItemWidgetTest, MarksWhatIsWorn) {
    auto& mark = AddBesideSprite<UIItemEquipedDataLookup>("inventory.7.equipment_type");
    // The mark is bound to the item's equipment type and not to equippedItems, so each reading
    // asks for an update first.
    const auto alpha = [&] {
        mark.FullLookupDataUpdate();
        return mark.GetSceneObject().Get<Sprite>()->GetAlpha();
    };
    EXPECT_EQ(alpha(), 0);
    // The type "Weapon" leads to the path equippedItems.Weapon, whose value must be the item's own
    // path, "inventory.7", for the mark to be seen.
    Merge(R"({"equippedItems": {"Weapon": "inventory.7"}})");
    EXPECT_EQ(alpha(), 1);
    Merge(R"({"equippedItems": {"Weapon": "inventory.8"}})");
    EXPECT_EQ(alpha(), 0);
}

class InventorySlotTest : public ItemWidgetTest {
protected:
    using Slot = GAMUIBindableItemDataLookup;

    template <class T, class Look>
    static T& AddPart(const std::string& name, Slot& slot) {
        // The part becomes a child of the slot, and its label or sprite is added before the widget
        // that writes to it.
        SceneObject& object = SceneObject::Create(name, &slot.GetSceneObject());
        object.Add<Look>();
        return object.Add<T>();
    }

    UIListDataLookup& OpenInventory() {
        // The parts are put on the list's template before any frame runs, so that the slots made
        // from it have them. The order in which they are added is the order in which PartsOf lists
        // them.
        auto& list = MakeBag<Slot>();
        list.PageSettings[0].DataID = "inventory";
        auto& slot = dynamic_cast<Slot&>(*list.ItemTemplates.AA);
        slot.QuantityLabel = &AddPart<UILabelDataLookup, Label>("number", slot);
        slot.Image = &AddPart<UIImageDataLookup, Sprite>("image", slot);
        slot.LvlBorder = &AddPart<UIItemLvlDataLookup, Sprite>("border", slot);
        slot.Name = &AddPart<UINameDataLookup, Label>("name", slot);
        slot.IconVfx = &SceneObject::Create("glow", &slot.GetSceneObject());
        slot.ShowIconVfxDataId = "glows";
        RunFrames(3);
        return list;
    }

    /// The active parts of a slot and what they show.
    static std::string PartsOf(const UIBindableItemDataLookup& slot) {
        std::string parts;
        for (const SceneObject* part : slot.GetSceneObject().GetChildren()) {
            if (!part->IsActive()) continue;
            // The space is added before the text is known, so an active part that shows nothing
            // after others leaves an extra space, and the exact comparisons notice it.
            parts += parts.empty() ? "" : " ";
            if (auto* label = part->Get<Label>()) parts += label->GetText();
            else if (auto* sprite = part->Get<Sprite>()) parts += sprite->GetSpriteName();
            else parts += part->GetName();
        }
        return parts;
    }
};

TEST_F(InventorySlotTest, ShowsThePartsOfItsItem) {
    auto& list = OpenInventory();
    // An amount of 1 isn't shown, and this item has no "glows", so its number and glow are
    // inactive.
    EXPECT_EQ(PartsOf(*list.Slots()[0]), "icon_sword Ty_Quality_Blue Sword");
    EXPECT_EQ(PartsOf(*list.Slots()[1]), "12 icon_blade Ty_Quality_Red Blade glow");

    // Forcing a slot to be empty hides its number, image, border and glow but leaves the name.
    // Lifting that brings the same parts back without new data.
    for (const auto& slot : list.Slots()) slot->SetForceEmpty(true);
    EXPECT_EQ(PartsOf(*list.Slots()[0]), "Sword");
    EXPECT_EQ(PartsOf(*list.Slots()[1]), "Blade");
    for (const auto& slot : list.Slots()) slot->SetForceEmpty(false);
    EXPECT_EQ(PartsOf(*list.Slots()[0]), "icon_sword Ty_Quality_Blue Sword");
    EXPECT_EQ(PartsOf(*list.Slots()[1]), "12 icon_blade Ty_Quality_Red Blade glow");
}

TEST_F(InventorySlotTest, StaysAsItIsWhileUpdatesAreOff) {
    auto& slot = dynamic_cast<Slot&>(*OpenInventory().Slots()[1]);
    // This changes only the text on the label; the slot's own quantity still comes from the data
    // and stays 12.
    slot.SetCurrentQuantityNum(11);
    EXPECT_EQ(slot.QuantityLabel->LabelText(), "11");
    EXPECT_EQ(slot.CurrentQuantityNum(), 12);
    slot.SetAllowUIUpdate(false);
    Merge(R"({"inventory": {"8": {"num": 3, "economy_id": "1001"}}})");
    EXPECT_EQ(PartsOf(slot), "11 icon_blade Ty_Quality_Red Blade glow");
    slot.SetAllowUIUpdate(true);
    // The changes held back before are shown at once. The border stays red because the merge
    // changed the item's id and amount but not its qualityLevel of 6.
    EXPECT_EQ(PartsOf(slot), "3 icon_sword Ty_Quality_Red Sword glow");
}

TEST_F(InventorySlotTest, FliesWithWhatItShows) {
    auto& list = OpenInventory();
    user.Press("bag/slots/1");
    user.MoveBy({0, -600});
    user.Release();
    // The dragged picture still exists after the release and carries the item's image, while the
    // slot it came from shows only its name, as when it is forced to be empty.
    const SceneObject& picture = *TestUser::Find("dragged").GetChildren()[0];
    EXPECT_EQ(picture.FindPath("image")->Get<Sprite>()->GetSpriteName(), "icon_blade");
    EXPECT_TRUE(picture.FindPath("image")->IsActive());
    EXPECT_EQ(PartsOf(*list.Slots()[1]), "Blade");
}

}  // namespace
}  // namespace game
