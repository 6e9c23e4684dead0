/*
 * Plays the mine's money features against a practice server, from passwords and the miner market
 * to exports, bets and portraits. The fixture opens a screen, lets the traffic settle and drops
 * the requests that opening caused. The tests then press and type, and compare the requests sent,
 * the floating texts and the player's data. Replies are scripted with Answer, Fail, Delay and
 * Push, and must be in place before the step that triggers them. Taking requests starts a new
 * list, so an added or moved call changes what later checks see.
 */
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Time.h"
#include "core/util/Symbols.h"
#include "engine/audio/Sounds.h"
#include "engine/base/system/Files.h"
#include "engine/device/Desktop.h"
#include "engine/frame/Task.h"
#include "engine/stage/looks/Texture.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "mining/MineUtil.h"
#include "mining/account/JQHeadDataManager.h"
#include "mining/account/JQSettingManager.h"
#include "mining/account/screens/JQChangeNicknameController.h"
#include "mining/account/screens/JQGetVerificationCodeController.h"
#include "mining/account/screens/JQKeyInputController.h"
#include "mining/account/screens/JQSettingController.h"
#include "mining/account/screens/JQSettingPasswordController.h"
#include "mining/betting/BettingData.h"
#include "mining/betting/JQBallQuizDataManager.h"
#include "mining/exchange/JQExchangeManager.h"
#include "mining/exchange/screens/JQBindWalletAddressController.h"
#include "mining/market/JQMarketManager.h"
#include "mining/market/JQMarketShelf.h"
#include "mining/market/JQMarketSort.h"
#include "mining/miners/JQMinerDataManager.h"
#include "mining/portraits/JQMinerIconManager.h"
#include "mining/testing/MoneyTest.h"
#include "platform/device/BugReport.h"
#include "service/Hub.h"
#include "service/Secrets.h"
#include "shell/settings/UserData.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/UIController.h"
#include "ui/framework/stack/UIStack.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/GameTest.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <string>
#include <vector>

namespace game {

using namespace QZ;

namespace {

using MineUtil::Read;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

// Authorise types this unless a test passes another one. It has exactly six characters, the fewest
// that the pad takes.
constexpr char kPassword[] = "654321";

class MineMoney : public GameTest {
protected:
    MineMoney() : GameTest(AllManagers()) {
        LinkPhone();
        // Noon lies within the exchange's working hours, so tests that don't care about the time
        // aren't turned away.
        MoveToLocalHour(12);
    }

    // Waits until the server is idle, lets half a second pass, and starts over if new traffic came
    // up in that time. A single idle moment isn't enough, because a reply can lead to the next
    // request.
    void Settle() {
        do {
            RunFramesUntil(practice::GameServer::IsIdle);
            user.Wait(0.5f);
        } while (!practice::GameServer::IsIdle());
    }
    // Throws away the requests that opening the screen caused, so a later TakeRequests lists only
    // what the test itself set off. The screen must still exist after Settle, because the Ref is
    // dereferenced then.
    template <class Screen = UIController>
    Screen& Enter(const std::string& view, const Value& param = {}) {
        const Ref<Screen> screen = &Open<Screen>(view, param);
        Settle();
        game.TakeRequests();
        return *screen;
    }
    // Settles after the click, so the next check sees the effect of the reply. Tests that need two
    // taps during one request call the screen's method directly, or use user.Click.
    void Press(const std::string& path) {
        user.Click(path);
        Settle();
    }
    void Agree() { Press("OK"); }
    // Settles first, because the pad may open only after a reply. The paths start at the pad's own
    // root, since a screen beneath it can have an "Input" too.
    void Authorise(const std::string& password = kPassword) {
        Settle();
        user.Type("JQKeyInputUI(Clone)/Input", password);
        Press("JQKeyInputUI(Clone)/SureBtn");
    }
    void Refuse(const std::string& path, const char* error) {
        game.Fail(path, error, {{"fatal", false}, {"retry", false}});
    }
    /// Lists the requests since the last call, each with the values of these fields.
    std::vector<std::string> TakeRequests(std::initializer_list<const char*> fields = {}) {
        std::vector<std::string> lines;
        for (const auto& request : game.TakeRequests()) {
            std::string& line = lines.emplace_back(request.path);
            for (const char* field : fields) {
                // A field that the request lacks adds nothing, while an empty one still adds its
                // space. That is why an expected line can end in a space, as in "rcode 123456 "
                // with an empty pass.
                if (request.data.Contains(field)) line += " " + request.data[field].ToText();
            }
        }
        return lines;
    }
    // False both when the menu manager has no such screen and when it has one that isn't open.
    static bool IsOpen(const std::string& view) {
        const UIController* screen = GlobalMenuManager::Instance()->GetMenu(view);
        return screen && screen->IsOpen();
    }

    JQMarketManager& market = JQMarketManager::Instance();
};

TEST_F(MineMoney, ATradePasswordIsSetAfterAnSmsCodeAndAFailedCheckCanBeRepeated) {
    Enter("JQSettingUI");
    Press("OnModifyTransactionPasswordBtnClick");
    Press("JQGetVerificationCodeUI(Clone)/OnSureBtnClick");
    // Set only after the SMS was requested, because that request goes to the same path and has to
    // succeed. Only the check of the code fails.
    game.Fail("/miner/modifyTradePass", "rcode lost", {{"fatal", false}, {"retry", false}});
    user.Type("JQInputVerificationCodeUI(Clone)/Input", "111111");
    Settle();
    EXPECT_FALSE(IsOpen("JQInputPasswordUI"));
    UIStack::Instance()->ExitStack(true);
    Settle();
    // Each accepts any number of errors, even none, as long as every one of them names this path.
    EXPECT_THAT(TakeErrors(), testing::Each(HasSubstr("/miner/modifyTradePass")));
    // Replaces the scripted failure, so that the second try gets through. The requests of the
    // first try are then dropped from the list.
    game.Answer("/miner/modifyTradePass", Table());
    game.TakeRequests();

    // No second SMS is requested within a minute.
    Enter("JQGetVerificationCodeUI", 0);
    Press("JQGetVerificationCodeUI(Clone)/OnSureBtnClick");
    user.Type("123456");
    Settle();
    // The field drops the letter and stops at six digits: "65x43217" becomes 6543217 and then
    // 654321, which matches the repeated password.
    user.Type("PasswordInput", "65x43217");
    user.Type("RePasswordInput", kPassword);
    Press("JQInputPasswordUI(Clone)/OnSureBtnClick");
    EXPECT_THAT(TakeRequests({"state", "rcode", "pass"}),
                ElementsAre("/miner/modifyTradePass rcode 123456 ", "/miner/modifyTradePass setpass 123456 654321"));
    EXPECT_TRUE(JQSettingManager::TransactionPasswordHasSetting());
    // A code is used up by the password that it allowed, so it must not stay behind for another
    // change.
    EXPECT_EQ(JQSettingManager::Instance().TransactionVerificationCode, "");
}

TEST_F(MineMoney, ASecondTapNeitherSendsAnotherSmsNorUsesTheCodeAgain) {
    auto& sms = Enter<JQGetVerificationCodeController>("JQGetVerificationCodeUI", 0);
    // Called directly, because Press would wait for the reply between the two taps. The second tap
    // has to come while the first request is still under way.
    sms.OnSureBtnClick();
    sms.OnSureBtnClick();
    Settle();
    EXPECT_THAT(TakeRequests({"state"}), ElementsAre("/miner/modifyTradePass init"));

    // Stands in for the SMS steps, so that this half of the test covers the password screen alone.
    JQSettingManager::Instance().TransactionVerificationCode = "123456";
    auto& screen = Enter<JQSettingPasswordController>("JQInputPasswordUI", 0);
    screen.PasswordInput->SetValue(kPassword);
    screen.RePasswordInput->SetValue(kPassword);
    screen.OnSureBtnClick();
    screen.OnSureBtnClick();
    Settle();
    EXPECT_THAT(TakeRequests({"state"}), ElementsAre("/miner/modifyTradePass setpass"));
}

TEST_F(MineMoney, WhoGoesBackBeforeTheSmsIsSentGetsNoSecondOne) {
    for (const eSecuritySettingType type :
         {eSecuritySettingType::SettingTransactionPassword, eSecuritySettingType::ResetLoginPassword}) {
        const auto param = static_cast<int32_t>(type);
        // Keeps the SMS request under way while the screen closes, so that its reply arrives when
        // the player has already left.
        game.Delay("", std::chrono::milliseconds(300));
        auto& sms = Enter<JQGetVerificationCodeController>("JQGetVerificationCodeUI", param);
        sms.OnSureBtnClick();
        sms.Close();
        Settle();
        EXPECT_EQ(TakeRequests().size(), 1) << param;
        // The code from the first visit still counts, so this tap sends nothing and leads straight
        // to the screen where it is typed.
        Enter<JQGetVerificationCodeController>("JQGetVerificationCodeUI", param).OnSureBtnClick();
        Settle();
        EXPECT_THAT(TakeRequests(), testing::IsEmpty()) << param;
        EXPECT_TRUE(IsOpen("JQInputVerificationCodeUI")) << param;
    }
}

TEST_F(MineMoney, ARefusedTradePasswordDoesNotCountAsSet) {
    // Skips the SMS steps, so no code was accepted before the password is sent. Whether a password
    // counts as set must follow from the server's answer and not from the tap.
    Enter("JQInputPasswordUI", static_cast<int32_t>(eSecuritySettingType::ResetTransactionPassword));
    user.Type("PasswordInput", kPassword);
    user.Type("RePasswordInput", kPassword);
    Press("OnSureBtnClick");
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("The code is wrong."));
    EXPECT_FALSE(JQSettingManager::TransactionPasswordHasSetting());
}

TEST_F(MineMoney, ALoginPasswordIsResetForTheAccountsOwnPhone) {
    Enter("JQGetVerificationCodeUI", static_cast<int32_t>(eSecuritySettingType::ResetLoginPassword));
    Press("OnSureBtnClick");
    // No button is pressed afterwards: typing the complete code is what sends the check.
    user.Type("Input", "123456");
    Settle();
    user.Type("PasswordInput", "new-secret");
    user.Type("RePasswordInput", "new-secret");
    Press("JQInputPasswordUI(Clone)/OnSureBtnClick");
    // The test never types a phone number, so the one in all three requests has to come from the
    // linked account.
    EXPECT_THAT(TakeRequests({"phone", "rcode", "securepwd"}),
                ElementsAre("/user/forgetpassword 66812345678", "/user/forgetpasswordVerify 66812345678 123456",
                            "/user/modifypassword 66812345678 new-secret"));
}

TEST_F(MineMoney, AnotherSmsCodeReplacesTheAcceptedOneOfALoginPassword) {
    for (const char* code : {"123456", "654321"}) {
        Enter("JQGetVerificationCodeUI", static_cast<int32_t>(eSecuritySettingType::ResetLoginPassword));
        Press("OnSureBtnClick");
        user.Type("Input", code);
        Settle();
        EXPECT_THAT(TakeRequests({"rcode"}), testing::Contains(std::string("/user/forgetpasswordVerify ") + code));
        // The player goes back without choosing a password, and waits until another code can be sent.
        UIStack::Instance()->ExitStack(true);
        Settle();
        // One second past the window, so the next round requests a new SMS instead of going on
        // with the running code.
        Time::SetNow(Time::Now() + JQSettingManager::kCodeWindowSeconds + 1);
    }
}

TEST_F(MineMoney, AMinerIsBoughtOnlyWithTheRightPassword) {
    SetUpTradePassword(kPassword);
    Enter("JQMarketView");
    Press("Offers/0/OnBuyClick");
    Agree();
    // Five characters are refused for their length. The next try is long enough but wrong, so it
    // gets another text. Neither may take the miner off the market.
    Authorise("12345");
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("The password has at least 6 characters."));
    Authorise("111111");
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("The password is wrong."));
    EXPECT_TRUE(market.OtherShelf->Find(901));

    // Drops what the wrong password sent, so the list below holds only the purchase that succeeds.
    game.TakeRequests();
    Authorise();
    EXPECT_THAT(TakeRequests({"mid", "password", "apiversion"}),
                ElementsAre("/miner/buyMinerFromTalentMarket 901 654321 v2"));
    EXPECT_FALSE(market.OtherShelf->Find(901));
    EXPECT_TRUE(JQMinerDataManager::GetMinerDataById(901));
    // The player starts with 860 in cash, and the miner costs 85, which leaves 775.
    EXPECT_EQ(Read<int32_t>("res.cash.v"), 860 - 85);
    EXPECT_FALSE(IsOpen("JQKeyInputUI"));
}

TEST_F(MineMoney, ABuyerIsAskedOnceAndForThePresentPrice) {
    SetUpTradePassword(kPassword);
    Enter("JQMarketView");
    // Meanwhile the seller has raised the price, and another miner stands in the first row.
    const auto offer = [](int id, int price) { return Table{{"mid", id}, {"salePrice", price}}; };
    const auto answer = [&](const List& offers) {
        game.Answer("/miner/getTalentMarketData", {{"talentsMarket", Table{{"list", offers}}}});
    };
    // Scripted after the screen was opened, so its rows still show the old list. A tap on the
    // first row therefore means miner 901, although the new list has 902 there.
    answer({offer(902, 5), offer(901, 120)});
    game.Delay("/miner/getTalentMarketData", std::chrono::milliseconds(300));
    // Both taps fall into the delay of the refresh. The second must not ask another question, or
    // there would be a second refresh and perhaps a purchase of the wrong miner.
    for (const char* row : {"Offers/0", "Offers/1"}) user.Click(std::string(row) + "/OnBuyClick");
    Settle();
    const auto* question = stack.GetSceneObject().GetBelow<MessageDialog>(Search::All);
    // The question has to name the price from the refresh, 120, and not the 85 that the row still
    // showed.
    EXPECT_THAT(question->m_Content->GetText(), HasSubstr("120"));
    Agree();
    Authorise();
    EXPECT_THAT(TakeRequests({"mid"}),
                ElementsAre("/miner/getTalentMarketData", "/miner/buyMinerFromTalentMarket 901"));

    TakeFloatingTexts();
    // With an empty list the refresh no longer finds the tapped miner, so the purchase ends with a
    // text before any question.
    answer({});
    Press("Offers/0/OnBuyClick");
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("This miner is no longer on offer."));
}

TEST_F(MineMoney, ThePadSendsOnceWhileItsRequestIsUnderWay) {
    SetUpTradePassword(kPassword);
    // Type 2 makes the pad confirm an export; type 0, used further down, makes it buy the miner
    // with the given id.
    auto& pad = Enter<JQKeyInputController>("JQKeyInputUI", Table{{"type", 2}, {"count", "60.5"}});
    pad.Input->SetValue(kPassword);
    pad.OnsureBtnClick();
    pad.OnsureBtnClick();
    Settle();
    EXPECT_THAT(TakeRequests({"count"}), ElementsAre("/miner/exportDorin 60.5"));
    // The balance starts at 1280.5, so one export of 60.5 leaves 1220. A second one would show
    // here as well.
    EXPECT_EQ(Read<float>("res.diamond.v"), 1220);
}

TEST_F(MineMoney, AnExportHasAllDigitsThatThePlayerHasTyped) {
    SetUpTradePassword(kPassword);
    Enter("JQKeyInputUI", Table{{"type", 2}, {"count", "12345678.25"}});
    Authorise();
    const auto requests = game.TakeRequests();
    ASSERT_EQ(requests.size(), 1u);
    // A float has 24 significant bits, which at this size leaves steps of 1: it would turn
    // 12345678.25 into 12345678. The amount therefore has to stay a double or a text on its way.
    EXPECT_EQ(Dot::Double("count", requests[0].data, 0), 12345678.25);
    EXPECT_THAT(TakeErrors(), testing::Each(HasSubstr("Not enough coins")));
}

TEST_F(MineMoney, AReopenedPadGetsTheAnswerToTheRequestOfTheFirstOne) {
    SetUpTradePassword(kPassword);
    const Table operation{{"type", 0}, {"id", 901}};
    game.Delay("/miner/buyMinerFromTalentMarket", std::chrono::milliseconds(500));
    Ref<JQKeyInputController> pad;
    for (int i = 0; i < 2; ++i) {
        pad = &Open<JQKeyInputController>("JQKeyInputUI", operation);
        pad->Input->SetValue(kPassword);
        pad->OnsureBtnClick();
        // The second pad isn't closed by the test. It has to close through the answer to the
        // request that the first pad sent.
        if (i > 0) break;
        pad->Close();
        // Waits until the first pad is really gone, so the next Open can't return the same one.
        user.WaitUntil([&] { return !pad; });
    }
    Settle();
    // Contains with Times(1) leaves room for other requests, because Open, unlike Enter, doesn't
    // drop those of the opening screen.
    EXPECT_THAT(TakeRequests({"mid"}), testing::Contains("/miner/buyMinerFromTalentMarket 901").Times(1));
    EXPECT_FALSE(IsOpen("JQKeyInputUI"));
    EXPECT_TRUE(JQMinerDataManager::GetMinerDataById(901));
}

TEST_F(MineMoney, AnExportIsReportedAlthoughThePadWasClosedMeanwhile) {
    SetUpTradePassword(kPassword);
    JQExchangeManager::Instance().ApplyCount = 5;
    auto& pad = Enter<JQKeyInputController>("JQKeyInputUI", Table{{"type", 2}, {"count", "60"}});
    game.Delay("/miner/exportDorin", std::chrono::milliseconds(500));
    pad.Input->SetValue(kPassword);
    pad.OnsureBtnClick();
    // Closes the pad within the delay. The floating text and the lower count must therefore not
    // depend on the pad that sent the request.
    pad.Close();
    Settle();
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("Your export has been requested."));
    EXPECT_EQ(JQExchangeManager::Instance().ApplyCount, 4);
}

TEST_F(MineMoney, AnOfferLeavesTheShelfOnlyWhenItIsTakenBackOrSold) {
    SetUpTradePassword(kPassword);
    Enter("JQMarketSellMinerSettiingView", Value::Of(*JQMinerDataManager::GetMinerDataById(505)));
    // One below the lowest price of 120 is refused without a request, while 120 itself passes. The
    // list of requests below has only the second try.
    user.Type("m_Input", "119");
    Press("OnSellButtonClick");
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("Lowest price: 120"));
    user.Type("m_Input", "120");
    Press("OnSellButtonClick");
    Authorise();
    EXPECT_THAT(TakeRequests({"mid", "salePrice"}), ElementsAre("/miner/launchMinerToTalentMarket 505 120"));
    ASSERT_TRUE(market.GetIsSaling(505));

    // The server refuses to give the miner back, so the shelf must keep it. Taking it off at the
    // tap would hide an offer that can still be bought.
    Refuse("/miner/offTheShelfFromTalentMarket", "^Later");
    market.SoldOut(505);
    Settle();
    EXPECT_THAT(TakeErrors(), testing::Each(HasSubstr("/miner/offTheShelfFromTalentMarket")));
    EXPECT_TRUE(market.GetIsSaling(505));

    game.Push("JQMarketManager", "minerBeBuy", Table{{"beBuyMinerId", 505}});
    // A push answers no request, so this waits for its effect. Once sold, the miner leaves the
    // shelf and the player's own miners.
    RunFramesUntil([&] { return !market.GetIsSaling(505); });
    EXPECT_FALSE(JQMinerDataManager::GetMinerDataById(505));
}

TEST_F(MineMoney, AMinerThatWasTakenBackStaysOffTheShelf) {
    SetUpTradePassword(kPassword);
    market.Sell(505, 150, kPassword, {});
    Enter("JQMarketSellMinerView");
    Press("Slots/0/OnSale/UnShelve/OnConfirmButtonClick");
    Agree();
    EXPECT_THAT(TakeRequests({"mid"}), ElementsAre("/miner/offTheShelfFromTalentMarket 505"));
    // Loads the market again: the miner has to be gone from the server's list too, not just from
    // the local shelf.
    market.GetInfo();
    Settle();
    EXPECT_THAT(market.SelfShelf->List, IsEmpty());
}

TEST_F(MineMoney, ANicknameIsCheckedBeforeItIsSent) {
    auto& screen = Enter<JQChangeNicknameController>("JQChangeNicknameUI");
    // None of these four may reach the server, as the single request at the end shows.
    for (const char* name : {"A", "Mi ra", "Mi_ra", "Mira"}) {
        screen.InputLabel->SetValue(name);
        screen.OnSureBtnClick();
    }
    screen.InputLabel->SetValue("Mirabel");
    screen.OnSureBtnClick();
    // Comes while the first request is under way, and must not send the name twice.
    screen.OnSureBtnClick();
    Settle();
    EXPECT_THAT(TakeRequests({"name"}), ElementsAre("/account/name Mirabel"));
    EXPECT_EQ(Read<std::string>("name"), "Mirabel");
}

TEST_F(MineMoney, EqualOffersComeOldestFirstInBothDirections) {
    std::vector<MarketOffer> offers;
    for (const JQMarketCellData& offer : {JQMarketCellData{.id = 1, .name = "", .price = 5, .time = 30},
                                          {.id = 2, .name = "", .price = 9, .time = 20},
                                          {.id = 3, .name = "", .price = 5, .time = 10}})
        offers.push_back(std::make_shared<JQMarketCellData>(offer));
    // Each number is the expected order of the ids, so 312 means 3, 1, 2. Offers 1 and 3 both cost
    // 5, and 3 is older (10 against 30), so it comes first whether the cheap or the dear offers
    // lead. The vector isn't reset between the rules, so each sort starts from the result of the
    // last one.
    for (const auto& [rule, order] : {std::pair(JQMarketSortType::PriceLowerFirst, 312),
                                      {JQMarketSortType::PriceHigherFirst, 231},
                                      {JQMarketSortType::Time, 321}}) {
        SortOffers(offers, rule);
        EXPECT_EQ(offers[0]->id * 100 + offers[1]->id * 10 + offers[2]->id, order);
    }
}

TEST_F(MineMoney, ACardIsCheckedAndThenBound) {
    auto& screen = Enter<JQBindWalletAddressController>("JQBindWalletAddressUI");
    const auto bind = [&](const char* holder, const char* number) {
        screen.BankAccountInput->SetValue(holder);
        screen.CardCordInput->SetValue(number);
        Press("OnSureBtnClick");
    };
    // Nine digits, a space within the number, a digit in the name and a blank name: none of these
    // leads to a request.
    bind("Mira", "123456789");
    bind("Mira", "12345 67890");
    bind("Mira 2", "1234567890");
    bind("  ", "1234567890");
    EXPECT_THAT(TakeRequests(), IsEmpty());

    // Picks the bank from the list; BankName reports this choice further down.
    Press("OnPopUserRecordBtnClick");
    Press("box/1");
    // Spaces around the name are cut off before sending, and letters beyond ASCII are accepted.
    bind(" มิรา ", "1234567890");
    EXPECT_THAT(TakeRequests({"cardName", "cardNum"}), ElementsAre("/miner/setBankAccount มิรา 1234567890"));
    EXPECT_THAT(JQSettingManager::BankName(), HasSubstr("SCB"));
    // The same digits stand in a plain field, in a pass code and in an address nested in a list,
    // so a value left unmasked at any depth would show up as "123".
    const char* secrets =
        R"({"cardNum":"1234567890","passCode":"1234567890","dorinorders":[{"address":"1234567890"}]})";
    EXPECT_THAT(Lumox::MaskJson(secrets), Not(HasSubstr("123")));
}

TEST_F(MineMoney, ABugReportHasNoPictureOfTheBankCard) {
    BindCard();
    Enter("JQExchangeUI");
    BugReport::AddData("screen", "a picture");
    // The exception ends inside Guarded and leads to a bug report, while the screen with the card
    // is still open.
    Guarded("The mine", [] { throw std::runtime_error("no air"); });
    std::vector<Table> reports;
    // Keeps the taken fields in reports, because each call takes them away from the list. The
    // report may need several frames to arrive.
    RunFramesUntil([&] { return !(reports = TakeFields("/bugs")).empty(); });
    EXPECT_EQ(reports.at(0)["screen"], "");
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("no air")));
}

TEST_F(MineMoney, ARefusedExportIsExplainedAndCostsNothing) {
    SetUpTradePassword(kPassword);
    BindCard();
    Enter("JQExchangeUI");
    // Just above the balance of 1280.5, so the screen itself refuses it. The whole balance is
    // allowed and opens the pad.
    user.Type("NumInput", "1281");
    Press("SendBtn");
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("You don't have that many coins."));
    user.Type("NumInput", "1280.5");
    Press("SendBtn");
    // What follows the first comma of the error goes into the text: 50 as it is, and [9,18]
    // without its brackets and with a wide comma.
    for (const auto& [error, text] : {std::pair("dorinLimit,50", "The smallest export is 50 coins."),
                                      {"invalidDate,[9,18]", "Exports are taken at these times: 9，18"}}) {
        Refuse("/miner/exportDorin", error);
        // Works a second time only because the pad stays open after a refusal.
        Authorise();
        EXPECT_THAT(TakeFloatingTexts(), ElementsAre(text));
    }
    EXPECT_EQ(JQExchangeManager::Instance().ApplyCount, 5);
    EXPECT_TRUE(IsOpen("JQKeyInputUI"));
}

TEST_F(MineMoney, AnAmountThatIsntANumberIsRefusedAndNeverChanged) {
    SetUpTradePassword(kPassword);
    BindCard();
    // Ends an hour from now, so the match is still running when the bet is tried.
    const QuizItemData match{.EndTime = Time::Now() + 3600};
    const struct {
        const char* view;
        Value param;
        const char* input;
        const char* button;
    } screens[] = {
        {"JQExchangeUI", {}, "NumInput", "SendBtn"},
        {"JQMarketSellMinerSettiingView", Value::Of(*JQMinerDataManager::GetMinerDataById(505)), "m_Input",
         "OnSellButtonClick"},
        {"JQBettingInfoUI", Table{{"matchData", Value::Of(match)}, {"choose", 1}}, "Input", "OnSureBtnClick"},
    };
    for (const auto& [view, param, input, button] : screens) {
        // A parser that stops at the first odd character would take 12, 1 and 1.2 from three of
        // these, and read "12e75" as a huge number. The player would then confirm an amount that
        // was never meant.
        for (const std::string amount : {"12,75", "1 275", "12e75", "1.2.75"}) {
            SCOPED_TRACE(Format("{0}: {1}", view, amount));
            Enter(view, param);
            user.Click(input);
            // Types key by key, as a player does. A field that swallowed the comma would turn
            // "12,75" into 1275, and the pad would open.
            for (const char key : amount) user.Type(std::string(1, key));
            Press(button);
            EXPECT_EQ(TakeFloatingTexts().size(), 1u);
            EXPECT_FALSE(IsOpen("JQKeyInputUI"));
            UIStack::Instance()->ExitStack(true);
            Settle();
        }
    }

    Enter("JQExchangeUI");
    // Spaces around a number are no mistake: the export goes out as 60.5.
    user.Type("NumInput", " 60.5 ");
    Press("SendBtn");
    Authorise();
    EXPECT_THAT(TakeRequests({"count"}), testing::Contains("/miner/exportDorin 60.5"));
}

TEST_F(MineMoney, WorkingHoursEndAtTheOffHour) {
    // The hours include their start but not their end: 7 is open and 22 still is, while 23 is
    // closed.
    for (const auto& [hour, isOpen] : {std::pair(6, false), {7, true}, {22, true}, {23, false}}) {
        MoveToLocalHour(hour);
        EXPECT_EQ(JQExchangeManager::IsWorkTimeOrNot(), isOpen) << hour;
    }
}

TEST_F(MineMoney, GoldIsBoughtByItsPositionInTheStore) {
    Enter("JQRechargeView");
    // The second cell of the first row. It goes out as index 1, so positions count from 0.
    Press("Gold/0/cellCtrls/1/content");
    Press("OnBuySureBtnClick");
    EXPECT_THAT(TakeRequests({"shopType", "index", "cost"}), ElementsAre("/shops/buy hm_gold 1 140"));
    EXPECT_EQ(Read<int32_t>("res.gold.v"), 62500);
}

TEST_F(MineMoney, ABetIsLimitedToTheBalanceAndWinningsAreClaimedOnce) {
    SetUpTradePassword(kPassword);
    Enter("JQFootBallQuizUI");
    Press("Matches/0/3");
    // More than the player has. The balance of 1280.5 cuts the bet to 1280, as only whole coins
    // are staked.
    user.Type("Input", "9999");
    Press("OnSureBtnClick");
    game.TakeRequests();
    Authorise();
    EXPECT_THAT(TakeRequests({"matchId", "betResult", "amount", "passCode"}),
                testing::Contains("/footballlottery/bet 23 team2 1280 654321"));
    EXPECT_FALSE(IsOpen("JQBettingInfoUI"));

    auto& bets = JQBallQuizDataManager::Instance();
    EXPECT_TRUE(bets.HasReword());
    Enter("JQMyBettingUI");
    Press("Bets/0/RewordBtn");
    // The button disappears with the claim, so the same winnings can't be claimed by a second
    // press.
    EXPECT_FALSE(user.Find("Bets/0").FindPath("RewordBtn")->IsActive());
    EXPECT_FALSE(bets.HasReword());
    // The bet left 0.5 of the 1280.5 coins, so 74.5 means that winnings of 74 were added once.
    RunFramesUntil([] { return Read<float>("res.diamond.v") == 74.5f; });
}

TEST_F(MineMoney, MatchesAreListedFromTheirStartUntilADayAfterTheirEnd) {
    const auto isListed = [](int startHours, int endHours) {
        const Table entry{
            {"id", 1}, {"start", Time::Now() + startHours * 3600}, {"end", Time::Now() + endHours * 3600}};
        return QuizItemData::ParseQuizItem(entry).has_value();
    };
    // Not started yet. The next match ended 23 hours ago and is still listed; the last one ended
    // 25 hours ago, which is more than a day.
    EXPECT_FALSE(isListed(1, 2));
    EXPECT_TRUE(isListed(-30, -23));
    EXPECT_FALSE(isListed(-30, -25));
}

TEST_F(MineMoney, TheAvatarChangesOnlyWhenTheServerAgrees) {
    auto& avatars = JQHeadDataManager::Instance();
    // This change is accepted and gives the value that must survive the refusal of the next one.
    avatars.changeHeadUI(86605);
    Settle();
    Refuse("/miner/setUserPhoto", "^No");
    avatars.changeHeadUI(86607);
    Settle();
    EXPECT_THAT(TakeErrors(), testing::Each(HasSubstr("/miner/setUserPhoto")));
    EXPECT_EQ(Read<int32_t>("player.photo"), 86605);
}

TEST_F(MineMoney, APortraitIsRenderedOnceForAllWhoAskAndReplacesADamagedFile) {
    auto& icons = JQMinerIconManager::Instance();
    // A file that can't be decoded must not count as a stored portrait, but be rendered again and
    // overwritten.
    WriteFile(icons.GetFile(501), "no picture");
    std::vector<Texture*> portraits;
    for (const int32_t id : {501, 501, 502})
        icons.GetIcon(id, [&](Texture* portrait) { portraits.push_back(portrait); });
    // The callbacks write to a local vector, so all three have to arrive before the test ends. The
    // checks below also rely on their order: twice 501, then 502.
    RunFramesUntil([&] { return portraits.size() == 3; });

    ASSERT_TRUE(portraits[0] && portraits[2]);
    EXPECT_EQ(portraits[0], portraits[1]);
    EXPECT_FALSE(std::ranges::equal(portraits[0]->GetPixels(), portraits[2]->GetPixels()));
    EXPECT_TRUE(NewAsset<Texture>("stored").Decode(*ReadFile(icons.GetFile(501))));
}

TEST_F(MineMoney, TheLanguageChangesWhileTheSettingsAreOpen) {
    const Ref<JQSettingController> screen = &Enter<JQSettingController>("JQSettingUI");
    Press("OnPopUserAreaRecordBtnClick");
    Press("box/1");
    // Looks up the title on every try, because the new texts don't have to be there at once. It
    // goes through the first screen, which must stay open during the change.
    user.WaitUntil([&] { return screen->GetSceneObject().FindPath("Title")->Get<Label>()->GetText() == "设置"; });
    EXPECT_EQ(UserData::Instance().Locale, Language::ChineseSimplified);
}

TEST_F(MineMoney, NothingOfOneAccountIsLeftForTheNext) {
    JQSettingManager::Instance().TransactionVerificationCode = "123456";
    JQExchangeManager::Instance().SendExchangeHistoryMsg(0, {});
    market.GetInfo();
    auto& icons = JQMinerIconManager::Instance();
    int portraits = 0;
    const auto count = [&](Texture* portrait) { portraits += portrait ? 1 : 0; };
    icons.GetIcon(501, count);
    // The first portrait has to be finished before the file is removed, or it could still be
    // written afterwards.
    RunFramesUntil([&] { return portraits == 1; });
    // Without the file, only a picture kept in memory could answer the request after the new
    // login.
    std::filesystem::remove(icons.GetFile(501));
    Settle();
    game.LogInAgain();
    icons.GetIcon(501, count);
    // Checked without running a frame, so the count would rise only if a kept picture were handed
    // out at once.
    EXPECT_EQ(portraits, 1) << "the last player's miner";
    EXPECT_EQ(JQSettingManager::Instance().TransactionVerificationCode, "");
    EXPECT_THAT(JQExchangeManager::Instance().GetList(), IsEmpty());
    EXPECT_THAT(market.OtherShelf->List, IsEmpty());
}

TEST_F(MineMoney, TheMinesMusicEndsWithTheSession) {
    Lumox::Hub::Instance().Disconnect(true);
    // Drops the sounds posted up to the disconnection, so that only later ones count.
    TakePostedSounds();
    RunFrames(30, 10);
    EXPECT_THAT(TakePostedSounds(), IsEmpty());
}

}  // namespace

}  // namespace game
