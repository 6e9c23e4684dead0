/*
 * Plays through the two inventory screens with simulated input and checks the client's data, the
 * requests that were sent and the server's copy of the player. A typical test opens a screen,
 * moves gear, leaves, waits until the screen is gone and then compares. Changed gear is sent when
 * the screen is left, so the checks before that see only local data. Where a test loops over
 * several cases, the gear carries over from one pass to the next, and the expected values depend
 * on that order.
 */
#include "characters/looks/AvatarComponent.h"
#include "characters/looks/CharacterVariant.h"
#include "core/json/Dot.h"
#include "engine/ui/widgets/Label.h"
#include "features/inventory/bag/ShowBagContent.h"
#include "features/inventory/bag/UIInventoryBagLogic.h"
#include "features/inventory/screens/InventoryAllController.h"
#include "features/inventory/screens/ZVInventoryAllController.h"
#include "gamedata/Messages.h"
#include "gamedata/PlayerData.h"
#include "service/Hub.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/Tour.h"

#include <algorithm>

namespace game {

using namespace QZ;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Missing values read as an empty string, so a sold item and an empty slot can both be checked by
// comparing with "".
std::string Data(const std::string& path) {
    return Dot::String(path, GetPlayerData(), "");
}

class InventoryTest : public GameTest {
protected:
    InventoryTest() : GameTest(AllManagers()) {}

    void OpenGear() {
        view = &Open<ZVInventoryAllController>("InventoryView");
        user.Wait(0.3f);
        user.Click("tabs/2");
        user.Wait(0.3f);
    }

    void OpenHeroes() {
        Open<InventoryAllController>("InventoryAllView");
        user.Wait(1);
    }

    /// Each piece must be worn or in the bag, as on the server.
    void ExpectThatNothingIsLost() {
        // Until the replies are in, the client may be ahead of the server, and the comparison
        // would fail for no reason.
        AwaitReplies();
        const Table server = game.GetPlayer(Data("user.uid"));
        for (const auto& [id, piece] : Dot::Object("inventory", server))
            EXPECT_EQ(Data("inventory." + id + ".location"), Dot::String("location", piece, "")) << id;
        // The locations above say only that a piece is worn, not by whom. The slots are compared
        // as well, so that both sides agree on what the lead hero has on.
        for (const char* slot : {"pos0.equippedItems.Weapon", "pos0.equippedItems.Head"}) {
            const std::string path = std::string("buddyinventory.") + slot;
            EXPECT_EQ(Data(path), Dot::String(path, server, "")) << slot;
        }
    }

    /// The cell of the best weapon, whose inventory id is 43.
    static constexpr char kFirstCell[] = "m_gridScroll/0/cellCtrls/0/m_cell";
    /// The same weapon beside the heroes.
    static constexpr char kFirstPiece[] = "Pieces/SlotsContainer/0";
    // Holds "inventory." and the piece's id, such as "inventory.43", or nothing when the slot is
    // empty.
    static constexpr char kLeadWeapon[] = "buddyinventory.pos0.equippedItems.Weapon";
    Ref<ZVInventoryAllController> view;
};

}  // namespace

TOUR(InventoryView) {
    Open("InventoryView");
}
TOUR(InventoryAllView) {
    Open("InventoryAllView");
}
TOUR(InventoryAllView, Selling) {
    Open("InventoryAllView"), Press("sellSwitch"), Press("Pieces/SlotsContainer/0");
}

TEST_F(InventoryTest, SortsByFamilyUseQualityAndIds) {
    const auto item = [](const char* system, int id, int quality, int inventoryId = 1) {
        return Table{{"system", system},
                     {"economy_id", ToText(id)},
                     {"qualityLevel", quality},
                     {"inventory_id", ToText(inventoryId)}};
    };
    // Generic items come first, then Equipment, Gem, Rune and Pet, even though quality 6 occurs in
    // all of them. Among the generic ones, 1051 leads in spite of quality 1, and quality 0
    // precedes 6, which precedes 1. At equal quality the lower economy id wins, so 1001 precedes
    // 1002. Inventory ids are compared as numbers: 9 comes before 10, which a comparison of text
    // would reverse.
    const Table inOrder[] = {item("Generic", 1051, 1),     item("Generic", 1002, 0),
                             item("Generic", 1002, 6),     item("Generic", 1001, 1, 9),
                             item("Generic", 1001, 1, 10), item("Generic", 1002, 1),
                             item("Equipment", 50001, 6),  item("Gem", 40011, 6),
                             item("Rune", 1, 6),           item("Pet", 1, 6)};
    // Ten items give nine neighbouring pairs, and each must compare as strictly less; a tie fails
    // too.
    for (size_t i = 1; i < std::size(inOrder); ++i) EXPECT_LT(BagOrder::Comparison(inOrder[i - 1], inOrder[i]), 0) << i;
}

TEST_F(InventoryTest, ADragSwapsTheWeaponAndLeavingCommitsIt) {
    OpenGear();
    user.DragOnto(kFirstCell, "Weapon/m_Equip");
    user.Wait(1);
    EXPECT_EQ(Data(kLeadWeapon), "inventory.43");
    EXPECT_EQ(Data("inventory.43.location"), "equipment");
    // Piece 61 is what the lead hero wore at the start. The swap must return it to the bag.
    EXPECT_EQ(Data("inventory.61.location"), "bag_items");

    user.DoubleClick("Head/m_Equip");
    user.Wait(1);
    user.Click("backButton");
    // The reference turns null once the screen has been destroyed, which comes after the save that
    // leaving has started.
    RunFramesUntil([&] { return !view; });
    const Table sent = game.TakeRequests().at(0).data;
    EXPECT_EQ(Dot::String("pos0.Weapon", sent, ""), "inventory.43");
    // A slot that was emptied is left out of the request; its absence is what tells the server
    // that the head piece is off.
    EXPECT_FALSE(Dot::Find("pos0.Head", sent));
    EXPECT_EQ(Data(kLeadWeapon), "inventory.43");
}

// The session ends while the piece is still in flight. When it lands, it must neither write into
// the cleared data nor cause a save.
TEST_F(InventoryTest, AnItemThatFliesAtTheEndOfTheSessionLandsInNobodysData) {
    OpenGear();
    user.DoubleClick(kFirstCell);
    // Empties the record of requests, so that the check at the end sees only what is sent from
    // here on.
    game.TakePaths();
    Lumox::Hub::Instance().Disconnect(true);
    stack.ExitStack(true);
    user.Wait(1);
    EXPECT_TRUE(GetPlayerData().Empty());
    EXPECT_THAT(game.TakePaths(), testing::Not(testing::Contains("/equipment/equipAll")));
}

TEST_F(InventoryTest, TheLeadHerosModelShowsGearAndWings) {
    const Ref hero = Open<InventoryAllController>("InventoryAllView").m_Buddys[0];
    const auto waitForLook = [&](const std::string& partition, const std::string& asset) {
        RunFramesUntil([&] {
            const auto* avatar = hero->GetBelow<AvatarComponent>(Search::All);
            const auto* worn = avatar && avatar->Ready() ? avatar->GetPartition(partition) : nullptr;
            // Also yields an empty name while the avatar isn't ready. The wait for a missing wing
            // therefore comes last, after the new weapon and head have shown that the new look is
            // there.
            return (worn ? worn->AssetName : "") == asset;
        });
    };
    waitForLook("Weapon", "SteelSabre_Model_Weapon");
    waitForLook("Wing", "Wing_Storm4");
    // Changes the data directly, without the screen. An empty head slot must bring back the hero's
    // own head, and a wing model of 0 must remove the wings.
    DataLookupsCache::Instance().CacheData(
        "buddyinventory.pos0",
        Table{{"equippedItems", Table{{"Weapon", "inventory.43"}, {"Head", ""}}}, {"wing", Table{{"modelId", 0}}}});
    waitForLook("Weapon", "Dawnbringer2_Model_Weapon");
    waitForLook("Head", "Mira_Model_Head");
    waitForLook("Wing", "");
}

// The selected tile decides who is dressed: with tile 1 chosen, piece 43 goes to the partner, and
// the lead hero keeps 61. The second half takes 61 off the lead hero, so the request has a weapon
// for pos1 but none for pos0.
TEST_F(InventoryTest, PiecesMoveBetweenTheBagAndTheChosenHero) {
    const Ref screen = &Open<InventoryAllController>("InventoryAllView");
    user.Wait(1);
    user.Click("tiles/1");
    user.DoubleClick("Pieces/SlotsContainer/0");
    user.Wait(1);
    EXPECT_EQ(Data(kLeadWeapon), "inventory.61");
    EXPECT_EQ(Data("buddyinventory.pos1.equippedItems.Weapon"), "inventory.43");
    user.Click("tiles/0");
    user.DoubleClick("Worn/Weapon");
    user.Wait(1);
    EXPECT_EQ(Data("inventory.61.location"), "bag_items");

    game.TakePaths();
    user.Click("backButton");
    RunFramesUntil([&] { return !screen; });
    const Table sent = game.TakeRequests().at(0).data;
    EXPECT_FALSE(Dot::Find("pos0.Weapon", sent));
    EXPECT_EQ(Dot::String("pos1.Weapon", sent, ""), "inventory.43");
}

TEST_F(InventoryTest, BagSpaceIsBoughtAndPiecesAreSold) {
    Open<InventoryAllController>("InventoryAllView");
    user.Wait(1);
    user.ScrollTo("Pieces/SlotsContainer/40");
    user.Click("Pieces/SlotsContainer/40");
    user.Wait(1);
    game.TakeRequests();
    // Keeps the purchase under way while cell 40 is clicked a second time. That click must not
    // open the dialog again, and a single buySlot request must result.
    game.Delay("/gaminventory/buySlot", std::chrono::milliseconds(300));
    const Ref dialog = stack.GetSceneObject().GetBelow<MessageDialog>(Search::All);
    dialog->OnOKButtonClick();
    RunFrames(3);
    user.Click("Pieces/SlotsContainer/40");
    EXPECT_FALSE(dialog->IsOpen());
    RunFramesUntil([&] { return Data("bagSlots.max_size") == "45"; });
    EXPECT_THAT(game.TakePaths(), ElementsAre("/gaminventory/buySlot"));
    user.Wait(1);

    const int32_t gold = Dot::Integer("res.gold.v", GetPlayerData(), 0);
    user.Click("sellSwitch");
    // The list is still scrolled down to cell 40, so the first piece has to be brought back into
    // view before it can be clicked.
    user.ScrollTo("Pieces/SlotsContainer/0");
    user.Click("Pieces/SlotsContainer/0");
    user.Wait(1);
    user.Click("OnSellClick");
    RunFramesUntil([&] { return Data("inventory.43").empty(); });
    EXPECT_EQ(Data("res.gold.v"), ToText(gold + 50));
    EXPECT_THAT(game.TakePaths(), ElementsAre("/gaminventory/sellItem"));
}

TEST_F(InventoryTest, TheTooltipDressesTheSelectedHeroAndARefusalCanBeLeftUndone) {
    OpenGear();
    user.Click("tiles/1");
    user.Click(kFirstCell);
    user.Wait(0.6f);
    // A single click only selects the piece. It is still in the bag after the wait, unlike after a
    // double click.
    EXPECT_EQ(Data("inventory.43.location"), "bag_items");
    user.Click("whileInBag/OnLoadClick");
    user.Wait(1);
    EXPECT_EQ(Data("buddyinventory.pos1.equippedItems.Weapon"), "inventory.43");

    // Taken from the back, so the first refusal is answered with 0 and the second with 1. The
    // first answer sends the gear again, which makes two requests; the second leaves the screen
    // and undoes the change. There is no answer for a third question.
    std::vector<int32_t> answers = {1, 0};
    GetMessageScreen() = [&](int32_t, const Table&, const OnMessageClosed& onClosed) {
        onClosed(answers.back());
        answers.pop_back();
    };
    game.Answer("/equipment/equipAll", {{"@error", "^No"}, {"fatal", false}, {"retry", false}});
    user.Click("backButton");
    RunFramesUntil([&] { return !view; });
    EXPECT_EQ(game.TakePaths().size(), 2u);
    EXPECT_EQ(Data("buddyinventory.pos1.equippedItems.Weapon"), "");
    EXPECT_EQ(Data("inventory.43.location"), "bag_items");
    EXPECT_EQ(Data("inventory.61.location"), "equipment");
}

TEST_F(InventoryTest, GearThatIsBeingSavedStaysOnThoughTheScreenIsClosed) {
    OpenGear();
    user.DragOnto(kFirstCell, "Weapon/m_Equip");
    user.Wait(1);
    // The save is still waiting for its reply when the stack is closed as well. The new weapon
    // must stay on all the same.
    game.Delay("/equipment/equipAll", std::chrono::milliseconds(300));
    user.Click("backButton");
    stack.ExitStack(true);
    RunFramesUntil([&] { return !view; });
    EXPECT_EQ(Data(kLeadWeapon), "inventory.43");
}

TEST_F(InventoryTest, ADuelSendsTheNewGearOnceAndARefusalTakesItBack) {
    // The second pass starts with 43 already worn, so the double click puts on another piece. Its
    // refusal restores 43, which is why both passes expect the same weapon: once as the new one,
    // once as the old one.
    for (const bool isRefused : {false, true}) {
        SCOPED_TRACE(isRefused);
        OpenGear();
        user.DoubleClick(kFirstCell);
        user.Wait(1);
        if (isRefused) game.Answer("/equipment/equipAll", {{"@error", "^No"}, {"fatal", false}, {"retry", false}});
        stack.ExitStack(true);
        RunFramesUntil([&] { return !view; });
        // Exactly one request per pass: closing the whole stack doesn't send the gear twice, and a
        // refusal isn't followed by another attempt.
        EXPECT_THAT(game.TakePaths(), ElementsAre("/equipment/equipAll"));
        EXPECT_EQ(Data(kLeadWeapon), "inventory.43");
        ExpectThatNothingIsLost();
    }
}

TEST_F(InventoryTest, GearThatIsStillMovingIsNeverLostHoweverTheScreenCloses) {
    struct Way {
        const char* name;
        std::function<void()> leave;
        /// The worn piece that is taken off.
        std::string slot;
    };
    // Each way takes off a different piece, because the head that comes off in the first round is
    // no longer worn in the second.
    const Way ways[] = {{"Escape", [&] { user.Strike(Key::Escape); }, "Head"},
                        {"a duel", [&] { stack.ExitStack(true); }, "Armor"}};
    for (const auto& [name, leave, slot] : ways) {
        // Two ways of leaving times six moves make twelve cases. None of the moves waits for its
        // end, so the screen closes while a piece is flying or is still held.
        const std::pair<const char*, std::function<void()>> moves[] = {
            {"put on from the bag", [&] { OpenGear(), user.DoubleClick(kFirstCell); }},
            {"taken off in the bag", [&] { OpenGear(), user.DoubleClick(slot + "/m_Equip"); }},
            {"dragged in the bag", [&] { OpenGear(), user.Press(kFirstCell), user.MoveTo("Weapon/m_Equip"); }},
            {"put on beside the heroes", [&] { OpenHeroes(), user.DoubleClick(kFirstPiece); }},
            {"taken off beside the heroes", [&] { OpenHeroes(), user.DoubleClick("Worn/Weapon"); }},
            {"dragged beside the heroes",
             [&] { OpenHeroes(), user.Press(kFirstPiece), user.Wait(0.5f), user.MoveTo("Worn/Weapon"); }},
        };
        for (const auto& [move, start] : moves) {
            SCOPED_TRACE(std::string(move) + ", left by " + name);
            start();
            leave();
            // In the drag cases the button is still down while the screen closes. It is let go
            // only now, so that the next case starts with a free pointer.
            user.Release();
            // Looks for the base class, so that the same wait serves both screens.
            RunFramesUntil([&] { return !ui.GetSceneObject().GetBelow<InventoryScreen>(Search::All); });
            // Gives anything that is still moving the time to land before the data is compared.
            user.Wait(1);
            ExpectThatNothingIsLost();
        }
    }
}

TEST_F(InventoryTest, EscapeSavesAMoveThatIsStillUnderWay) {
    game.Delay("/equipment/equipAll", std::chrono::milliseconds(500));
    // The lead weapon goes from 61 to 43, 42, 43, 42 and stays at 42. The best piece in the bag is
    // 43, but while that is worn, 42 takes its place as the first one, so the rows can't be
    // reordered without changing the expected ids.
    const std::pair<std::function<void()>, const char*> moves[] = {
        {[&] { OpenGear(), user.DoubleClick(kFirstCell); }, "inventory.43"},
        {[&] { OpenHeroes(), user.DoubleClick(kFirstPiece); }, "inventory.42"},
        {[&] { OpenGear(), user.Press(kFirstCell), user.MoveTo("Weapon/m_Equip"); }, "inventory.43"},
        {[&] { OpenHeroes(), user.Press(kFirstPiece), user.Wait(0.5f), user.MoveTo("Worn/Weapon"); }, "inventory.42"},
        // A worn piece that the player only holds stays on.
        {[&] { OpenHeroes(), user.Press("Worn/Weapon"), user.MoveTo("Worn/Head"); }, "inventory.42"},
    };
    for (const auto& [start, piece] : moves) {
        start();
        user.Strike(Key::Escape);
        user.Release();
        RunFramesUntil([&] { return !ui.GetSceneObject().GetBelow<InventoryScreen>(Search::All); });
        EXPECT_EQ(Data(kLeadWeapon), piece);
        ExpectThatNothingIsLost();
    }
}

TEST_F(InventoryTest, ASingleChestIsUsedAtOnce) {
    Open<ZVInventoryAllController>("InventoryView");
    user.Wait(0.3f);
    const ShowBagContent& details = *ShowBagContent::Instance();
    ASSERT_EQ(details.NameLabel->GetText(), "Royal Chest");
    user.Click("UseItem");
    // The details move on to the next item once the last chest is gone, and that shows that it was
    // used without a dialog asking for the amount.
    RunFramesUntil([&] { return details.NameLabel->GetText() == "Miner's Chest"; });
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre(HasSubstr("Star Metal"), HasSubstr("10000")));
}

TEST_F(InventoryTest, AStackIsSoldAndUsedInPartsFromTheBag) {
    Open<ZVInventoryAllController>("InventoryView");
    user.Wait(0.3f);
    const ShowBagContent& details = *ShowBagContent::Instance();
    ASSERT_EQ(details.NameLabel->GetText(), "Royal Chest");
    user.Click("SellItem");
    RunFramesUntil([] { return GlobalMenuManager::Instance()->GetMenu("GenericSellView") != nullptr; });
    user.Wait(0.3f);
    user.Click("m_SellBtn");
    RunFramesUntil([&] { return details.NameLabel->GetText() == "Miner's Chest"; });
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("Received 50 gold"));
    // The chest brought 50 gold, so the player had 12500 before.
    EXPECT_EQ(Data("res.gold.v"), "12550");

    GlobalMenuManager::Instance()->GetMenu("GenericSellView")->Close();
    user.Wait(0.6f);
    user.Click("m_gridScroll/0/cellCtrls/1/m_cell");
    ASSERT_EQ(details.NameLabel->GetText(), "Small Chest");
    user.Click("UseItem");
    RunFramesUntil([] { return GlobalMenuManager::Instance()->GetMenu("GenericUseView") != nullptr; });
    user.Wait(0.3f);
    user.Click("mUseBtn");
    // The stack isn't used up, so the details stay on the same item and only the number changes.
    RunFramesUntil([&] { return details.NumLabel->GetText() == "Owned: 2"; });
    EXPECT_EQ(details.NameLabel->GetText(), "Small Chest");
    TakeFloatingTexts();

    // The data calls this item sellable and gives three of them, yet the button to sell must stay
    // hidden for it.
    ShowBagContent::Instance()->SetBagContent(Table{{"economy_id", "1051"}, {"num", 3}, {"sellable", true}});
    EXPECT_FALSE(details.SellItem->GetSceneObject().IsActive());
}

TEST_F(InventoryTest, TheTeamStandsThereWhileItIsDressedAndTheLeadHeroMakesRoomForTheWings) {
    const Ref screen = &Open<InventoryAllController>("InventoryAllView");
    const auto isShown = [&](const Ref<SceneObject>& buddy) {
        // The model must exist, and its object and all parents must be active; a model that has
        // been loaded but is still hidden doesn't count.
        const auto* model = buddy->GetBelow<CharacterVariant>();
        return model && model->GetSceneObject().IsActiveInTree();
    };
    user.WaitUntil([&] { return std::ranges::all_of(screen->m_Buddys, isShown); });

    // The second tap follows at once and must not undo the first: the lead hero is still hidden
    // afterwards, and a single Escape brings the whole team back.
    for (int tap = 0; tap < 2; ++tap) screen->OnPopWingClick();
    user.Wait(1);
    EXPECT_FALSE(screen->m_Buddys[0]->IsActive());
    user.Strike(Key::Escape);
    user.WaitUntil([&] { return std::ranges::all_of(screen->m_Buddys, isShown); });

    user.Wait(1);
    game.TakePaths();
    user.Strike(Key::Escape);
    RunFramesUntil([&] { return !screen; });
    // No gear was changed here, but leaving still sends it, exactly once.
    EXPECT_THAT(game.TakePaths(), ElementsAre("/equipment/equipAll"));
}

}  // namespace game
