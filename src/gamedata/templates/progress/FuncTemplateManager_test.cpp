/*
 * Checks what OpenFunc does for levels, view names and alliance conditions. The fixture puts its
 * own callbacks in place of the screens, the alliance and the message display, and those that show
 * something write it to one shared string. Open delivers a table with a single function, clears
 * that string, opens the function and returns what was written. A test can thus compare a whole
 * attempt with one short text.
 */
#include "gamedata/templates/progress/FuncTemplateManager.h"

#include "content/texts/Localizer.h"
#include "engine/testing/SceneTest.h"
#include "gamedata/AllianceHooks.h"
#include "gamedata/Messages.h"
#include "gamedata/PlayerData.h"
#include "gamedata/testing/DeliverTables.h"

namespace game {
namespace {

/// Tells what opening a function leads to: "ArenaHudUI", "ChatView(5)", "alliance" or "902014(10)".
class Functions : public SceneTest {
protected:
    Functions() {
        FuncTemplateManager::GetHooks().openView = [this](const std::string& view, const Value& parameter) {
            result = parameter ? view + "(" + parameter.ToText() + ")" : view;
        };
        AllianceHooks& alliance = GetAllianceHooks();
        alliance.open = [this] { result = "alliance"; };
        alliance.isMember = [this] { return isInAlliance; };
        alliance.getRobArenaRankLimit = [] { return 100; };
        // Only messages with arguments get brackets, so the level message reads "902014(10)" and
        // the alliance messages are bare ids.
        GetMessageScreen() = [this](int32_t id, const Table& arguments, const auto&) {
            result = ToText(id) + (arguments.Size() > 0 ? "(" + arguments["0"].ToText() + ")" : "");
        };
    }

    std::string Open(const std::string& view, const Value& parameter = {}, const std::string& condition = "") {
        DeliverTables(
            "Guide", R"({"functions": [{"id": 1, "ui_model": ")" + view + R"(", "condition": ")" + condition + "\"}]}");
        // Reset just before the call, so that "nothing" means this very call reached no callback.
        result = "nothing";
        FuncTemplateManager::OpenFunc(1, parameter);
        return result;
    }

    std::string result = "nothing";
    bool isInAlliance = false;
};

TEST_F(Functions, OpenFromALevelOn) {
    DeliverTables();
    // The template is fetched once and asked again after the level has changed: IsConditionOK
    // reads the player's level at each call and stores no answer.
    const auto arena = FuncTemplateManager::Instance().GetFunc(10018);
    EXPECT_EQ(arena->NeedLevel(), 10);
    EXPECT_FALSE(arena->IsConditionOK());
    FuncTemplateManager::OpenFunc(10018);
    EXPECT_EQ(result, "902014(10)");
    GetPlayerData().Set("level", 10);
    EXPECT_TRUE(arena->IsConditionOK());
    FuncTemplateManager::OpenFunc(10018);
    EXPECT_EQ(result, "ArenaHudUI");

    // A condition that is no number locks the function, and the message shows its raw text. The
    // needed level still reads as 0.
    EXPECT_EQ(Open("ChatView", {}, "soon"), "902014(soon)");
    EXPECT_EQ(FuncTemplateManager::Instance().GetFunc(1)->NeedLevel(), 0);
}

TEST_F(Functions, OpenTheirViews) {
    // No function with id 1 is known yet, so OpenFunc returns before any callback.
    FuncTemplateManager::OpenFunc(1);
    EXPECT_EQ(result, "nothing");

    QZ::Localizer::LoadStringsInternal("ID_ARENA_RULES,Be fair.");
    EXPECT_EQ(Open("ChatView", 5), "ChatView(5)");
    EXPECT_EQ(Open("TaskChase", 5), "TaskChase(5)");
    EXPECT_EQ(Open("ArenaView", 5), "ArenaHudUI");
    EXPECT_EQ(Open("AllianceView", 5), "alliance");
    // The mixed case shows that the parameter is put in capitals before the text is looked up.
    EXPECT_EQ(Open("RuleUIView", "arena_Rules"), "RuleUIView(Be fair.)");
    EXPECT_EQ(Open("RuleUIView"), "RuleUIView");

    // The callback for ordinary views is still set, which shows that it doesn't stand in for the
    // alliance's own.
    GetAllianceHooks().open = {};
    EXPECT_EQ(Open("AllianceView"), "nothing");
    EXPECT_THAT(TakeErrors(), testing::ElementsAre("OpenFunc: no screens are loaded that could open AllianceView"));
}

TEST_F(Functions, LetMembersOfAnAllianceEscortAndRob) {
    // The activity's instance runs from 00:00 to 23:59, so the list of days alone decides whether
    // the escort is open.
    const auto setEscortDays = [](const std::string& days) {
        DeliverTables("Event", R"({"special_activity": [{"id": 9005, "open_time": ")" + days + R"("}],
            "normal_activity_instance": [{"id": 1, "activity_id": 9005, "s": "00:00", "e": "23:59"}]})");
    };
    setEscortDays("");
    EXPECT_EQ(Open("DartTransferView"), "902057");
    // Names all seven days, so the result doesn't depend on the day on which the test runs.
    setEscortDays("0,1,2,3,4,5,6");
    EXPECT_EQ(Open("DartTransferView"), "902110");
    EXPECT_EQ(Open("DartRobView"), "902111");
    isInAlliance = true;
    EXPECT_EQ(Open("DartTransferView", 5), "DartTransferView(5)");

    // The server counts ranks from 0.
    EXPECT_EQ(Open("DartRobView"), "902099");
    // Asking for the rank while the player has no arena data logs one error, which is taken out
    // here.
    EXPECT_THAT(TakeErrors(), testing::SizeIs(1));
    // The server's 100 is place 101, just past the fixture's limit of 100. Its 99 is place 100,
    // the last one that may rob.
    GetPlayerData().Set("arena", Table{{"info", Table{{"rank", 100}}}});
    EXPECT_EQ(Open("DartRobView"), "902099");
    GetPlayerData().Set("arena", Table{{"info", Table{{"rank", 99}}}});
    EXPECT_EQ(Open("DartRobView"), "DartRobView");
}

}  // namespace
}  // namespace game
