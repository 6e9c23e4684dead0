/*
 * Simulates an alliance war in which the opponents are made up and the player's score and the
 * line-up are real state. The handlers for the line-up share one path: GetFields copies the three
 * battlefields, the handler changes the copies, and ShowField stores them all and describes them
 * to the client. The score grows with each challenge, and score chests can be opened once per
 * stage.
 */
#include "practice/handlers/AllianceData.h"
#include "practice/handlers/Rewards.h"

// The score and the positions of the home team are stored in "practiceLegionWar", which the client ignores.
namespace practice::alliance {

namespace {

using namespace QZ;

constexpr int kFields = 3, kPositions = 5, kPointsPerFight = 25;
constexpr const char* kRivals[] = {"Bram", "Vesna", "Oren", "Ilsa", "Corin"};

Table War(const Table& nodes) {
    return {{"allianceWar", nodes}};
}

List Push(const char* message, const Table& payload) {
    return List{Value(Table{{"component", "ZVLegionWarManager"}, {"message", message}, {"payload", payload}})};
}

// The gain is added just to the returned entry. Nothing is stored until a caller puts the score
// into its reply.
Table GetOwnEntry(const Table& player, int gain) {
    return {{"uid", Dot::Find("user.uid", player)},
            {"name", Dot::Find("user.name", player)},
            {"rank", 12},
            {"score", Dot::Integer("practiceLegionWar.score", player, 0) + gain}};
}

Table ListOpponents(const Table&, const Table&) {
    List opponents;
    // The scores look irregular but stay between 170 and 259: for i = 3, 111 % 90 = 21 gives 191.
    for (int i = 0; i < 16; ++i) opponents.Add(Table{{"uid", ToText(2001 + i)}, {"score", 170 + i * 37 % 90}});
    return War({{"preList", opponents}});
}

Table RankPlayers(const Table&, const Table& player) {
    List rows;
    for (int i = 0; i < std::ssize(kRivals); ++i)
        rows.Add(Table{{"uid", 2001 + i}, {"name", kRivals[i]}, {"score", 520 - 60 * i}});
    // The player's row comes last whatever the score is, after rivals with 520 down to 280 points.
    rows.Add(GetOwnEntry(player, 0));
    return War({{"personRankList", rows}});
}

/// The points are added before the battle, so they don't depend on the outcome.
Table Challenge(const Table&, const Table& player) {
    // The stored score is taken from this entry, so it can't differ from the one that the client
    // is shown.
    const Table winner = GetOwnEntry(player, kPointsPerFight);
    return {{"practiceLegionWar", Table{{"score", winner["score"]}}},
            {"@async", Push("alliancePreBattlePlayers", {{"allianceWarSettlement", Table{{"winner", winner}}}})},
            {"@battle", Table{{"name", "ShortWin"}, {"combatType", "AllianceQualifyBattle"}}}};
}

Table OpenChest(const Table& request, const Table& player) {
    const std::string stage = request["stage_id"].ToText();
    if (Dot::Bool("user_prize_data.taskliveness_reward." + stage, player, false))
        return Handler::Refuse("That chest is empty");
    // The mark that closes the chest and the reward share one result. If the stage has no reward,
    // the refusal drops both, and the chest isn't marked.
    const Table result{{"user_prize_data", Table{{"taskliveness_reward", Table{{stage, true}}}}}};
    if (!Rewards::GiveStageReward(result, player, Dot::Integer("stage_id", request, 0)))
        return Handler::Refuse("There is no such chest");
    return result;
}

/// Returns copies of the home team's battlefields, with the members by position.
std::vector<Table> GetFields(const Table& player) {
    std::vector<Table> fields;
    for (int field = 0; field < kFields; ++field)
        fields.push_back(With(player, "practiceLegionWar.fields." + ToText(field), {}));
    return fields;
}

Table DescribeField(const Table& field) {
    List home, away;
    for (int position = 0; position < kPositions; ++position) {
        // Free positions are added too, so the index in the list remains the number of the
        // position.
        home.Add(Dot::Object(ToText(position), field));
        // The away team leaves its fifth position free. Its ranks are 40, 110, 180 and 250.
        if (position < 4)
            away.Add(Table{{"uid", 2001 + position}, {"name", kRivals[position]}, {"rank", 40 + 70 * position}});
    }
    return {{"hometeam", home}, {"awayteam", away}};
}

Table ShowField(const std::vector<Table>& fields, int shown) {
    Table kept;
    List all;
    for (int field = 0; field < kFields; ++field) {
        // All fields are stored, not just the shown one, because a move can take a member out of
        // one field and into another.
        kept.Set(ToText(field), fields[field]);
        all.Add(DescribeField(fields[field]));
    }
    Table result = War({{"SemibattleField", DescribeField(fields[shown])}});
    result.Set("practiceLegionWar", Table{{"fields", kept}});
    result.Set("@async", Push("allianceBattleSemiAndFinalPlayers", {{"battleField", Table{{"battleField", all}}}}));
    return result;
}

int GetField(const Table& request, const char* key) {
    // The result is used as an index into the fields, so it has to stay between 0 and 2; a request
    // without the key gets field 0.
    return std::clamp(Dot::Integer(key, request, 0), 0, kFields - 1);
}

Table TakePosition(const Table& request, const Table& player) {
    std::vector<Table> fields = GetFields(player);
    Table own = GetOwnEntry(player, 0);
    own.Set("rank", Dot::Integer("ladder.info.rank", player, 0));
    // Clears the player's old position in every field before the new one is set, so the player
    // stands in one place at most.
    for (Table& field : fields) {
        for (int position = 0; position < kPositions; ++position) {
            if (Dot::String(ToText(position) + ".uid", field, "") == own["uid"].ToText())
                field.Set(ToText(position), Value());
        }
    }
    const int shown = GetField(request, "toType");
    fields[shown].Set(request["toPosition"].ToText(), own);
    return ShowField(fields, shown);
}

Table SwapPositions(const Table& request, const Table& player) {
    std::vector<Table> fields = GetFields(player);
    const int shown = GetField(request, "type");
    const std::string first = request["position1"].ToText(), second = request["position2"].ToText();
    // Has to be saved before the first position is overwritten. If one of the two is free, the
    // swap simply moves the member there.
    const Value moved = fields[shown][first];
    fields[shown].Set(first, Value(fields[shown][second]));
    fields[shown].Set(second, moved);
    return ShowField(fields, shown);
}

const Handler handlers[] = {
    {"/awar/barragePlayerList", ListOpponents},
    {"/awar/personRankList", RankPlayers},
    {"/awar/startbattle", Challenge},
    {"/awar/receiveScoreReward", OpenChest},
    {"/awar/changeBattleFieldPosition", TakePosition},
    {"/awar/leaderChangeMemberPosition", SwapPositions},
    {"/awar/enterSemibattleField",
     [](auto& request, auto& player) { return ShowField(GetFields(player), GetField(request, "type")); }},
};

}  // namespace

}  // namespace practice::alliance
