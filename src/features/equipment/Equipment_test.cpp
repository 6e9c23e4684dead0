#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "features/common/GameItemUtil.h"
#include "features/equipment/Blacksmith.h"
#include "features/equipment/InventoryManager.h"
#include "features/equipment/enchant/EnchantCache.h"
#include "features/equipment/gems/GemCombination.h"
#include "features/equipment/screens/EnchantAllController.h"
#include "features/equipment/wings/WingController.h"
#include "features/tooltips/UITooltipManager.h"
#include "gamedata/Messages.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"
#include "playerdata/wings/WingManager.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/common/messages/MessageTemplateManager.h"
#include "ui/framework/stack/InputBlockerManager.h"
#include "ui/testing/Tour.h"

namespace game {

using namespace QZ;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Requests and EnchantCache name the same piece "63", without the "inventory." prefix.
constexpr char kHelm[] = "inventory.63";

// Numbers are read as text too, which is why amounts are compared with ToText. An entry that is
// gone reads as "", and the combining test relies on that.
std::string Data(const std::string& path) {
    return DataLookup::GetLookupData<std::string>(path);
}

// Includes levels that are raised locally but not saved yet. The piece must exist, since the
// result is dereferenced without a check.
int Level(const std::string& piece) {
    return Enchantment::Read(piece)->level;
}

class EquipmentTest : public GameTest {
protected:
    EquipmentTest() : GameTest(AllManagers()) {
        // A new message replaces the callback of the one before, so only the latest can be
        // answered. Nothing is answered until a test calls it.
        GetMessageScreen() = [this](int32_t id, const Table&, const OnMessageClosed& onClosed) {
            messages.push_back(id);
            answer = onClosed;
        };
    }

    void OpenPage(const std::string& page) {
        smith = &Open<EnchantAllController>("NewBB_Strech", page);
        user.Wait(0.3f);
        // Drops whatever opening the page has sent, so that a later TakeRequest or TakePaths sees
        // only what the test causes.
        game.TakeRequests();
    }

    // Runs frames until the entry has this text, then waits a little longer so that the screen can
    // settle before the next click.
    void WaitFor(const std::string& path, const std::string& value) {
        RunFramesUntil([&] { return Data(path) == value; });
        user.Wait(0.3f);
    }

    /// Expects exactly one request since the last call, and returns its fields.
    Value TakeRequest(const std::string& path) {
        const auto requests = game.TakeRequests();
        EXPECT_EQ(requests.size(), 1);
        // EXPECT_EQ doesn't end the function, so an empty list has to be caught here before its
        // first element is read.
        if (requests.empty()) return {};
        EXPECT_EQ(requests[0].path, path);
        return requests[0].data;
    }

    // Turns false once the page is gone, which is how the tests wait until closing has finished.
    Ref<EnchantAllController> smith;
    std::vector<int32_t> messages;
    // Tests move it out with std::exchange before calling it, because the call can bring up
    // another message that stores its own callback here.
    OnMessageClosed answer;
};

}  // namespace

TOUR(NewBB_Strech) {
    Open("NewBB_Strech");
}
TOUR(NewBB_Strech, Upgrade) {
    Open("NewBB_Strech", "NewCraft_Stretch");
}
TOUR(NewBB_Strech, Gems) {
    Open("NewBB_Strech", "NewSocket_Stretch");
}
TOUR(NewBB_Strech, Refine) {
    Open("NewBB_Strech", "NewRefine_Stretch");
}
TOUR(NewBB_Strech, Forge) {
    Open("NewBB_Strech", "NewForge_Stretch");
}
// The target is stored before the screen opens, so that it is there when the screen starts.
TOUR(NewCombine) {
    Blacksmith::Store(GemCombination::kTarget, "inventory.71");
    Open("NewCombine");
}
TOUR(GemConvertView) {
    Open("GemConvertView");
}
TOUR(LuckstoneEnchantView) {
    Blacksmith::Store(Blacksmith::kSelectedPosition, "buddyinventory.pos0");
    Open("LuckstoneEnchantView");
}
TOUR(GemTooltip) {
    UITooltipManager::Instance()->DisplayTooltip("inventory.32");
}
TOUR(WingUI) {
    Open("WingUI");
}

// The pairs on both sides of a join have the same price: 30 and 31 cost 12020, 45 and 46 cost
// 127520. The first piece rises by 380 a level, from 1000 at level 1 to 1000 + 29 * 380 = 12020 at
// level 30. From level 60 on the price stays at 453440.
TEST(EnchantCost, JoinsItsPiecesAndIsCapped) {
    const std::pair<int, int> costs[] = {{0, 0},       {1, 1000},    {2, 1380},    {30, 12020},  {31, 12020},
                                         {45, 127520}, {46, 127520}, {60, 453440}, {100, 453440}};
    for (const auto& [level, gold] : costs) EXPECT_EQ(Enchantment::CalcEnchantCost(level), gold) << level;
}

// Two clicks take the helm from level 1 to 3 for 1380 and 1760, leaving 9360 of 12500 gold. No
// request goes out until the page closes, and then a single one carries the final level rather
// than each step. The gold must read the same after the save, or the price would have been taken
// twice.
TEST_F(EquipmentTest, EnchantsLocallyAndSavesOnceWhenClosing) {
    OpenPage("NewEnchant_Stretch");
    user.Click("NewEnchant_Stretch/Head/whileWorn/Enchant");
    user.Click("NewEnchant_Stretch/Head/whileWorn/Enchant");
    EXPECT_EQ(Level(kHelm), 3);
    EXPECT_EQ(Enchantment::Read(kHelm)->nextBonus, 60);
    EXPECT_EQ(Data("res.gold.v"), ToText(12500 - 1380 - 1760));
    EXPECT_THAT(game.TakePaths(), IsEmpty());

    user.Click("backButton");
    RunFramesUntil([&] { return !smith; });
    EXPECT_EQ(Dot::String("levels", TakeRequest("/enchantments/enchantAll"), ""), R"({"63":3})");
    EXPECT_EQ(Data("res.gold.v"), ToText(12500 - 1380 - 1760));
}

TEST_F(EquipmentTest, QuickEnchantRaisesTheLowestFirstAndARefusedSaveIsRetriedOrUndone) {
    // Exactly enough for two steps: 1000 takes piece 62 from level 0 to 1, then 1380 takes the
    // helm from 1 to 2. Had the helm gone first, the remaining 1000 would still pay for piece 62,
    // so it is the levels and the empty purse together that are checked.
    Blacksmith::Store("res.gold.v", 1000 + 1380);
    OpenPage("NewEnchant_Stretch");
    user.Click("OnQuickStrengthenClick");
    EXPECT_EQ(Level("inventory.62"), 1);
    EXPECT_EQ(Level(kHelm), 2);
    EXPECT_EQ(Data("res.gold.v"), "0");

    game.Fail("/enchantments/enchantAll", "ID_BAG_FULL");
    user.Click("backButton");
    RunFramesUntil([&] { return messages.size() == 1; });
    // Answer 0 tries the save again. The server still refuses, so a second message follows and two
    // requests are counted.
    std::exchange(answer, {})(0);
    RunFramesUntil([&] { return messages.size() == 2; });
    EXPECT_EQ(game.TakePaths().size(), 2);
    // Answer 1 gives up: the levels return to what the server has, the whole 2380 is given back
    // and the cache is emptied, so nothing is left to save later.
    std::exchange(answer, {})(1);
    EXPECT_EQ(Level(kHelm), 1);
    EXPECT_EQ(Data("res.gold.v"), "2380");
    EXPECT_TRUE(EnchantCache::Instance().Levels().Empty());
}

TEST_F(EquipmentTest, EnchantingKeepsTheRestOfALargeOrFractionalAmount) {
    // 3e9 is more than an int32_t holds, and 12500.7 has a fraction that an integer would drop.
    // Taking 1380 from the latter must leave 11120.7, and undoing it must bring back 12500.7
    // exactly.
    for (const double gold : {3e9, 12500.7}) {
        Blacksmith::Store("res.gold.v", gold);
        OpenPage("NewEnchant_Stretch");
        EnchantCache::Instance().Raise("63", 2, 1380);
        EXPECT_EQ(Data("res.gold.v"), ToText(gold - 1380));
        game.Fail("/enchantments/enchantAll", "ID_BAG_FULL");
        EnchantCache::Instance().Save(*smith->m_EnchantSave, {});
        RunFramesUntil([&] { return bool(answer); });
        std::exchange(answer, {})(1);
        EXPECT_EQ(Data("res.gold.v"), ToText(gold));
        // The page has to be gone before the next amount is stored and the page is opened again.
        user.Click("backButton");
        RunFramesUntil([&] { return !smith; });
    }
}

TEST_F(EquipmentTest, AfterARefusedSaveEachPressSavesAgain) {
    OpenPage("NewEnchant_Stretch");
    user.Click("NewEnchant_Stretch/Head/whileWorn/Enchant");
    game.Fail("/enchantments/enchantAll", "ID_BAG_FULL");
    user.Click("backButton");
    RunFramesUntil([&] { return messages.size() == 1; });
    // Another message takes the place of the question, whose callback never runs.
    answer = {};
    // A null answer ends the forced refusal, so the next save is handled normally.
    game.Answer("/enchantments/enchantAll", nullptr);
    user.Wait(0.5f);
    user.Click("backButton");
    RunFramesUntil([&] { return !smith; });
    // One request for the refused press and one for the press that closed the page. The helm keeps
    // level 2, since nothing undid it.
    EXPECT_EQ(game.TakePaths().size(), 2u);
    EXPECT_EQ(Level(kHelm), 2);
}

// The first half raises a level while a save is on its way, the second undoes a refused save after
// the server has sent a new gold amount. In both, the cache must tell what the server already
// counts from what is still only local.
TEST_F(EquipmentTest, LevelsThatAreRaisedDuringASaveAreKept) {
    OpenPage("NewEnchant_Stretch");
    EnchantCache& cache = EnchantCache::Instance();
    cache.Raise("63", 2, 1380);
    game.Delay("/enchantments/enchantAll", std::chrono::milliseconds(300));
    bool isSaved = false;
    cache.Save(*smith->m_EnchantSave, [&](bool) { isSaved = true; });
    // Raised while the reply for level 2 is still 300 ms away. The reply must neither lower the
    // helm to 2 nor give back the 1760, and level 3 must stay in the cache for the next save.
    cache.Raise("63", 3, 1760);
    RunFramesUntil([&] { return isSaved; });
    EXPECT_EQ(Level(kHelm), 3);
    EXPECT_EQ(Data("res.gold.v"), ToText(12500 - 1380 - 1760));
    EXPECT_EQ(Dot::Integer("63", cache.Levels(), 0), 3);

    game.Fail("/enchantments/enchantAll", "ID_BAG_FULL");
    cache.Save(*smith->m_EnchantSave, {});
    RunFramesUntil([&] { return messages.size() == 1; });
    // The price isn't missing from the server's new amount, so only what is spent after that is given back.
    Blacksmith::Store("res.gold.v", 7000);
    cache.Raise("63", 4, 2140);
    EXPECT_EQ(Data("res.gold.v"), ToText(7000 - 2140));
    // Undoing goes back to level 2, the last one saved, not to level 1. Of the two unsaved prices
    // only 2140 is returned: 4860 + 2140 = 7000. Adding the 1760 as well would give the player
    // 8760.
    std::exchange(answer, {})(1);
    EXPECT_EQ(Level(kHelm), 2);
    EXPECT_EQ(Data("res.gold.v"), "7000");
}

// Input is normally blocked while a request runs. Here the block is lifted by hand, so the pages
// themselves have to ignore the second click while the first reply is outstanding.
TEST_F(EquipmentTest, ASlowReplyDoesntLetThePlayerPayTwice) {
    constexpr std::pair<const char*, const char*> kPages[] = {{"NewCraft_Stretch", "materials/Upgrade"},
                                                              {"NewRefine_Stretch", "m_RefineButton"},
                                                              {"NewForge_Stretch", "OnForgeClick"}};
    for (const char* path : {"/equipment/upgrade", "/refining/refine", "/refining/forge"})
        game.Delay(path, std::chrono::milliseconds(300));
    for (const auto& [page, button] : kPages) {
        OpenPage(page);
        user.Click(button);
        // As if the wait had taken longer than input stays blocked.
        InputBlockerManager::Instance().UnBlock(InputBlockReason::UI_SERVER_REQUEST);
        user.Click(button);
        // Both clicks must be fully handled before counting, or a late second request would be
        // missed.
        RunFramesUntil(practice::GameServer::IsIdle);
        EXPECT_EQ(game.TakePaths().size(), 1u) << page;
        user.Wait(1);
        user.Click("backButton");
        RunFramesUntil([&] { return !smith; });
    }
}

// One upgrade brings the helm to the end of its line: the mark for that appears, and the flag for
// a possible upgrade goes out.
TEST_F(EquipmentTest, UpgradesUntilTheLineEnds) {
    OpenPage("NewCraft_Stretch");
    user.Click("materials/Upgrade");
    WaitFor("inventory.63.economy_id", "50033");
    EXPECT_EQ(Dot::String("inventoryId", TakeRequest("/equipment/upgrade"), ""), "63");
    EXPECT_TRUE(user.Find("AtTop").IsActiveInTree());
    EXPECT_FALSE(smith->upgradePage->UpgradeArr.flags[0][0]);
}

// With a single stone in stock, the first press sends nothing. After automatic buying is switched
// on, the second press sends the one owned stone as materialNum and 30 as hcNum for the rest.
// TakeRequest would fail if the first press had sent a request too.
TEST_F(EquipmentTest, RefiningBuysMissingStonesOnlyWhenAsked) {
    Blacksmith::Store("inventory.1.num", 1);
    OpenPage("NewRefine_Stretch");
    user.Click("m_RefineButton");
    user.Click("OnAutoBuyMaterialClick");
    user.Click("m_RefineButton");
    WaitFor("inventory.63.refine.progress", "1");
    const Value fields = TakeRequest("/refining/refine");
    EXPECT_EQ(Dot::Integer("materialNum", fields, 0), 1);
    EXPECT_EQ(Dot::Integer("hcNum", fields, 0), 30);
    EXPECT_THAT(messages, ElementsAre(902172, 901076));
}

TEST_F(EquipmentTest, ForgingKeepsLockedLinesAndRefusesFourLocks) {
    OpenPage("NewForge_Stretch");
    user.Click("OnAutoForgeBoxSelect");
    // A fourth lock can be set, but forging then only shows a message. TakeRequest below proves
    // that no request went out for it.
    for (const char* lock : {"Lock0", "Lock1", "Lock2", "Lock3"}) user.Click(lock);
    user.Click("OnForgeClick");
    EXPECT_THAT(messages, ElementsAre(901078));

    // A second click takes the lock off, which leaves three. These are sent as lockStats, with an
    // hcNum of 45.
    user.Click("Lock0");
    user.Click("OnForgeClick");
    WaitFor("inventory.63.forge.currentStats[0].color", "2");
    const Value fields = TakeRequest("/refining/forge");
    EXPECT_EQ(Dot::Array("lockStats", fields).Size(), 3);
    EXPECT_EQ(Dot::Integer("hcNum", fields, 0), 45);
    user.Wait(0.3f);
    // Locks belong to the piece being forged, so choosing another one must reset the count, which
    // is static and not tied to a page.
    user.Click("NewForge_Stretch/Slots/Armor");
    EXPECT_EQ(UIForgeController::GetLockNum(), 0);
}

TEST_F(EquipmentTest, AServerWithoutForgeStonesForgesNothing) {
    OpenPage("NewForge_Stretch");
    // Replaces the table after the page has opened, so UpdateMaterial is called by hand to make
    // the page read it again.
    DeliverTables("Smithy", "{}");
    smith->m_UIForgeController->UpdateMaterial();
    EXPECT_FALSE(smith->m_UIForgeController->ForgeStone->GetSceneObject().IsActiveInTree());
    user.Click("OnForgeClick");
    EXPECT_THAT(messages, ElementsAre(MessageTemplateManager::NoOpenTipsId));
    EXPECT_THAT(game.TakePaths(), IsEmpty());
}

// Follows one gem stack through the page: a double click puts a gem in a socket, a drag puts
// another in a newly opened one, and automatic removal brings them back.
TEST_F(EquipmentTest, OpensASocketAndSetsGemsByTapAndDrag) {
    OpenPage("NewSocket_Stretch");
    user.DoubleClick("Gems/SlotsContainer/0");
    WaitFor("inventory.34.num", "2");
    const Value fields = TakeRequest("/socketing/socketGem");
    EXPECT_EQ(Dot::String("gemId", fields, ""), "34");
    EXPECT_EQ(Dot::Integer("slotNum", fields, 0), 1);

    user.Click("Sockets/4/Buttons/Open");
    WaitFor("inventory.72.num", "2");
    user.Wait(1);
    user.Press("Gems/SlotsContainer/0");
    // The gem is held for a moment before it moves, so that the press counts as the start of a
    // drag.
    user.Wait(0.5f);
    user.MoveTo("Sockets/4/Socket");
    user.Release();
    WaitFor("inventory.34.num", "1");
    EXPECT_NE(Data("inventory.63.slot[4].gem_id"), "");

    user.Click("OnAutoUninstallClick");
    user.Wait(0.5f);
    EXPECT_THAT(game.TakePaths(), testing::Not(testing::Contains("/socketing/unsocketGem"))) << "asks first";
    // Removal starts only when the question is confirmed. The stack then goes from 1 to 4: the two
    // gems set here come back, and one that was in the piece before.
    stack.GetSceneObject().GetBelow<MessageDialog>(Search::All)->OnOKButtonClick();
    WaitFor("inventory.34.num", "4");
}

// Gems leave the inventory's count as soon as they are laid out. Closing without combining must
// restore all 3, while after a combination nothing may come back.
TEST_F(EquipmentTest, CombiningReturnsWhatItDoesNotUse) {
    Blacksmith::Store(GemCombination::kTarget, "inventory.71");
    Open<UIController>("NewCombine");
    user.Wait(0.3f);
    user.DoubleClick("Gems/SlotsContainer/0");
    WaitFor("inventory.34.num", "2");
    user.Click("OnFind");
    user.Click("OnFind");
    EXPECT_EQ(Data("inventory.34.num"), "");
    user.Click("backButton");
    WaitFor("inventory.34.num", "3");

    Open<UIController>("NewCombine");
    user.Wait(0.3f);
    user.Click("OnFind");
    user.Click("Combine");
    WaitFor("inventory.71.level", "2");
    user.Click("backButton");
    user.Wait(0.5f);
    EXPECT_EQ(GameItemUtil::GetInventoryItemNum(40031), 0);
}

// Runs each action twice on the same page, first refused and then accepted. The refusal has to
// come first: the value must still equal the one read at the start, and the accepted try then
// shows that the same action does change it.
TEST_F(EquipmentTest, ARefusalLeavesWhatTheServerHas) {
    struct Case {
        const char* page;
        const char* request;
        const char* path;
        Delegate<void()> act;
    };
    const auto click = [this](const char* button) { return [this, button] { user.Click(button); }; };
    const Case cases[] = {
        {"NewCraft_Stretch", "/equipment/upgrade", "inventory.63.economy_id", click("materials/Upgrade")},
        {"NewRefine_Stretch", "/refining/refine", "inventory.63.refine.progress", click("m_RefineButton")},
        {"NewForge_Stretch", "/refining/forge", "inventory.63.forge.currentStats[0].color", click("OnForgeClick")},
        {"NewSocket_Stretch", "/socketing/socketGem", "inventory.34.num",
         [this] { user.DoubleClick("Gems/SlotsContainer/0"); }},
        {"NewSocket_Stretch", "/socketing/openSocket", "inventory.72.num", click("Sockets/4/Buttons/Open")},
    };
    for (const auto& [page, request, path, act] : cases) {
        OpenPage(page);
        const std::string before = Data(path);
        for (const bool isRefused : {true, false}) {
            if (isRefused) game.Fail(request, "ID_BAG_FULL");
            else game.Answer(request, nullptr);
            messages.clear();
            act();
            // TakePaths empties the record on each call, so the request is seen in just one frame.
            // Equality with a single path also fails if two requests arrive together.
            RunFramesUntil([&] { return game.TakePaths() == std::vector<std::string>{request}; });
            RunFramesUntil(practice::GameServer::IsIdle);
            user.Wait(1.5f);
            // Both directions in one check: the value is unchanged exactly when the request was
            // refused.
            EXPECT_EQ(Data(path) == before, isRefused) << request;
            constexpr int32_t kAskAgain = 901018;
            EXPECT_EQ(std::ranges::count(messages, kAskAgain), 0) << request;
            // The reason is shown once. Confirming it sends nothing.
            if (stack.GetDialog().IsOpen()) stack.GetDialog().OnAcceptButtonClick();
            user.Wait(0.5f);
            EXPECT_THAT(game.TakePaths(), IsEmpty()) << request;
        }
        user.Click("backButton");
        RunFramesUntil([&] { return !smith; });
    }
}

TEST_F(EquipmentTest, ARefusedConversionBringsTheStacksBack) {
    Open<UIController>("GemConvertView");
    user.Wait(0.5f);
    user.Click("Types/Violet");
    user.DoubleClick("Gems/SlotsContainer/1");
    WaitFor("blacksmith.gemsConversion.conversionTotalCost", "200");
    user.Wait(1);
    game.Fail("/gems/convertAll", "ID_BAG_FULL");
    game.TakeRequests();
    user.Click("Convert");
    // The choice is emptied before the server has replied, so the cost drops to 0 first and the
    // refusal arrives afterwards.
    WaitFor("blacksmith.gemsConversion.conversionTotalCost", "0");
    RunFramesUntil(practice::GameServer::IsIdle);
    user.Wait(1);
    EXPECT_THAT(game.TakePaths(), ElementsAre("/gems/convertAll"));
    EXPECT_EQ(Data("res.gold.v"), "12500");
    // The stack that was taken out must fill its cell again, so none of the five cells may be
    // empty.
    for (const char* cell : {"0", "1", "2", "3", "4"}) {
        const auto* slot = user.Find("Gems/SlotsContainer/" + std::string(cell)).Get<UIBindableItemDataLookup>();
        EXPECT_FALSE(slot->ShowEmpty()) << cell;
    }
}

TEST_F(EquipmentTest, ConvertsAStack) {
    Open<UIController>("GemConvertView");
    user.Wait(0.5f);
    user.Click("Types/Violet");
    user.DoubleClick("Gems/SlotsContainer/1");
    WaitFor("blacksmith.gemsConversion.conversionTotalCost", "200");
    user.Wait(1);
    user.Click("Convert");
    // 12500 less the conversion cost of 200.
    WaitFor("res.gold.v", "12300");
    EXPECT_EQ(GameItemUtil::GetInventoryItemNum(40042), 2);
    user.Wait(2);
    user.Click("backButton");
}

TEST_F(EquipmentTest, EnchantsWithTheFirstOwnedLuckstone) {
    // An amount beyond the range of int32_t must still count as enough gold to enchant.
    Blacksmith::Store("res.gold.v", 3e9);
    OpenPage("NewEnchant_Stretch");
    user.Click("OnLuckstoneClick");
    WaitFor("enchant.luckstone", "inventory.73");
    user.Click("Page/Enchant");
    WaitFor("enchant.luckstoneTypes.2.num", "1");
    EXPECT_EQ(Dot::String("luckStoneID", TakeRequest("/enchantments/enchant"), ""), "73");
    EXPECT_EQ(Level(kHelm), 2);
}

// Five wings are listed although the player doesn't own them all, as the count of 0 for wing 4
// shows. Cells count from 0, so "WingItems/1" is wing 2, which is then worn and trained to level
// 2.
TEST_F(EquipmentTest, WingsAreCompletedWornAndTrained) {
    auto& screen = Open<WingController>("WingUI");
    user.Wait(0.3f);
    EXPECT_EQ(WingManager::Instance().List->List.size(), 5);
    EXPECT_EQ(screen.CurrentSelected->Data->ModelId, 3);
    EXPECT_EQ(WingManager::GetWingNum(4), 0);

    user.Click("WingItems/1");
    user.Click("EquipBtn");
    WaitFor("wingData.list.2.state", "HaveEquip");
    user.Click("TrainBtn");
    WaitFor("wingData.list.2.level", "2");
    EXPECT_THAT(messages, ElementsAre(902194));
    EXPECT_EQ(screen.MaterialNumLabel->GetText(), "8");
    EXPECT_EQ(screen.AllAttrLabels.MaxHp.NumLabel->GetText(), "+280");
}

TEST_F(EquipmentTest, ATrainingIsToldAlthoughThePlayerHasGoneBack) {
    auto& screen = Open<WingController>("WingUI");
    user.Wait(0.3f);
    game.Delay("/wing/train", std::chrono::milliseconds(300));
    user.Click("WingItems/1");
    screen.OnTrainBtnClick();
    // The screen closes while the reply is still 300 ms away, so the message can't depend on the
    // screen being open.
    screen.Close();
    WaitFor("wingData.list.2.level", "2");
    EXPECT_THAT(messages, ElementsAre(902194));
}

TEST_F(EquipmentTest, ARefusedTrainingDoesntCelebrateTheWingThatIsChosenNext) {
    auto& screen = Open<WingController>("WingUI");
    user.Wait(0.3f);
    // Gives wing 3 the level that a successful training would give wing 2. If the screen only
    // compared the level it shows with the one it expects, the refusal would look like a success
    // after the switch.
    WingManager::Instance().List->Find(3)->Level = 2;
    user.Click("WingItems/1");
    game.Fail("/wing/train", "no");
    screen.OnTrainBtnClick();
    screen.OnWingItemSelectClick(screen.WingItems[2].Get());
    RunFramesUntil(practice::GameServer::IsIdle);
    RunFrames(2);
    EXPECT_FALSE(screen.FxParent->IsActive());
    EXPECT_THAT(TakeErrors(), testing::Each(testing::HasSubstr("failed")));
}

// Added as int32_t, the two MaxHP values would wrap to -2 and the two Speed values to 0. The sum
// must stop at the ends of the range instead.
TEST_F(EquipmentTest, HugeAttributesOfTwoWingsDontOverflowTheirSum) {
    DeliverTables("Economy", R"({"wing": [{"wing_id": 201, "model_id": 2, "MaxHP": 2147483647, "Speed": -2147483648},
                                          {"wing_id": 301, "model_id": 3, "MaxHP": 2147483647, "Speed": -2147483648}]})");
    WingList wings;
    wings.OnUpdate(JSON::Parse(R"({"2": {"id": 201, "state": "Got"}, "3": {"id": 301, "state": "HaveEquip"}})"));
    const CombatAttributes sum = wings.GetAllAttrValue();
    EXPECT_EQ(sum.Get(CharacterConstants::eCombatAttribute::MaxHp), INT32_MAX);
    EXPECT_EQ(sum.Get(CharacterConstants::eCombatAttribute::Speed), INT32_MIN);
}

// The marker for no luckstone is -1, so the first call leaves the field out. An id of 0 is sent
// like any other, and the server refuses it.
TEST_F(EquipmentTest, TheServiceLeavesOutAMissingLuckstoneAndReportsARefusal) {
    std::vector<bool> results;
    const auto note = [&](bool holds) { results.push_back(holds); };
    game.TakeRequests();
    InventoryManager::Instance().EnchantItem(63, InventoryManager::kNoLuckstone, note);
    RunFramesUntil([&] { return results.size() == 1; });
    EXPECT_FALSE(Dot::Find("luckStoneID", TakeRequest("/enchantments/enchant")));
    InventoryManager::Instance().EnchantItem(63, 0, note);
    RunFramesUntil([&] { return results.size() == 2; });
    EXPECT_THAT(results, ElementsAre(true, false));
}

}  // namespace game
