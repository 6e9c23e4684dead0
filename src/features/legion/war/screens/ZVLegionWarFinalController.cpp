/*
 * Shows one field of a semi-final or final pairing and keeps it in step with the server's rows.
 * Opening the screen or choosing a tab leads to EnterField, which blanks the positions and
 * requests the field; FinalFieldListener then fills them, and OnFieldsChanged applies later
 * changes position by position. Until the answer arrives, hasField is false and blocks joining and
 * rearranging. The stage isn't stored: StateJudger works out the panels and buttons anew from
 * GetPhase on every frame.
 */
#include "features/legion/war/screens/ZVLegionWarFinalController.h"

#include "content/texts/Formats.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ZVLegionWarFinalController, UsFinalItems, EnemyFinalItems, ItemManager, PlayerLadderRanking,
                 UsLegionName, EnemyLegionName, UsLegionSprite, EnemyLegionSprite, LeftCup, RightCup, NumLabel, Watch,
                 Prepare, End, DragHint, TimeText, Time, OnWaterTabClick, OnWindTabClick, OnFireTabClick,
                 OnOpenFinalWar, OnBangzhuhuanren)

namespace {

// Closed covers the qualifying stage as well as the time before entry and after the battle.
enum class Phase { Closed, Enter, Master, Battle };

Phase GetPhase() {
    const WarType type = LegionWarChoice::Get()._WarType;
    if (type == WarType::Qualify) return Phase::Closed;
    // Enter, Master and Battle must be consecutive values in the time line, because the switch
    // uses the distance from the entry stage. One step after FinalEnter gives Master; an earlier
    // stage gives a negative distance and so Closed.
    const auto enter = type == WarType::Final ? LegionWarTimeLine::FinalEnter : LegionWarTimeLine::SemiFinalEnter;
    switch (int(ZVLegionWarTimeLine::TimeNow()) - int(enter)) {
        case 0: return Phase::Enter;
        case 1: return Phase::Master;
        case 2: return Phase::Battle;
        default: return Phase::Closed;
    }
}

/// True if the player's legion takes part; it is on the left then.
bool Qualify() {
    const LegionRankData& left = LegionWarChoice::Get().Legions[0];
    // The name is tested first so that a row without one never counts as the player's legion,
    // whatever its id.
    return left.Name && left.id == TestLegionRankData::PlayerData().LegionId;
}

/// The legion with the higher score is the home team.
template <class Field>
auto& GetTeam(Field& field, bool isLeft) {
    const auto& legions = LegionWarChoice::Get().Legions;
    // With scores of 300 on the left and 500 on the right, the comparison is false, so the left
    // side reads AwayTeam and the right side HomeTeam. Both calls must see the same scores, or the
    // two sides could show the same team.
    return (legions[0].Score > legions[1].Score) == isLeft ? field.HomeTeam : field.AwayTeam;
}

/// Updates and highlights the positions that another player has now.
void ShowChanges(const std::vector<Ref<FinalPlayerItem>>& items, SharedRows<FinalPlayerData> team) {
    // The team is passed by value, so the padding doesn't lengthen the caller's list. It is needed
    // because the loop reads a row for every position.
    PadRows(team, items.size());
    for (size_t i = 0; i < items.size(); ++i) {
        // Only the name decides whether a position has changed. Two rows without a name compare
        // equal, so positions that stay empty don't flash.
        if (items[i]->ItemData->Name == team[i]->Name) continue;
        *items[i]->ItemData = *team[i];
        items[i]->SetData(items[i]->ItemData);
        items[i]->StartBootFlash();
    }
}

}  // namespace

Task ZVLegionWarFinalController::OnAddToStack() {
    InitLegionData();
    co_await Super::OnAddToStack();
    whileOpen.Add(ZVLegionWarManager::FinalPlayerDataListId, this, &Self::FinalFieldListener);
    // Cleared after the registration, whose immediate call must be ignored, but before EnterField,
    // whose answer must be shown.
    FirstListen = false;
    War().onFieldsChanged.Add(this, &Self::OnFieldsChanged);
    EnterField(WarFiled);
}

void ZVLegionWarFinalController::InitLegionData() {
    const auto& [left, right] = LegionWarChoice::Get().Legions;
    UsLegionName->SetText(left.Name.value_or(""));
    EnemyLegionName->SetText(right.Name.value_or(""));
    UsLegionSprite->SetSpriteName(left.Icon);
    EnemyLegionSprite->SetSpriteName(right.Icon);
    LeftCup->SetActive(left.enter);
    RightCup->SetActive(right.enter);
    PlayerLadderRanking->SetText(TestLegionRankData::PlayerData().LadderRank);
    for (const auto* side : {&UsFinalItems, &EnemyFinalItems}) {
        // Both sides count from 0, so CellPosition is also the index in the side's list and in the
        // team's rows.
        for (int32_t position = 0; position < std::ssize(*side); ++position) {
            (*side)[position]->screen = this;
            (*side)[position]->CellPosition = position;
        }
    }
}

void ZVLegionWarFinalController::EnterField(LegionWarField field) {
    WarFiled = field;
    hasField = false;
    // Clears the positions, which still show the members of the previous field.
    for (const auto* side : {&UsFinalItems, &EnemyFinalItems}) {
        // Each position gets an object of its own, because ShowChanges writes through ItemData in
        // place and a shared object would change several positions at once.
        for (const auto& item : *side) item->SetData(std::make_shared<FinalPlayerData>());
    }
    War().EnterSemiFinalFiled(LegionWarChoice::Get().SemiFinalField, field);
}

void ZVLegionWarFinalController::FinalFieldListener() {
    // Registering the listener calls it once, while the node still has the field of an earlier visit.
    if (FirstListen) return;
    hasField = true;
    for (const bool isLeft : {true, false}) {
        const auto& items = isLeft ? UsFinalItems : EnemyFinalItems;
        // This is a reference, so the padding goes into the node's own list, and each position
        // then has a row.
        auto& team = GetTeam(*War().FinalPlayerDataList, isLeft);
        PadRows(team, items.size());
        for (size_t i = 0; i < items.size(); ++i) {
            items[i]->SetData(team[i]);
            items[i]->Park();
        }
    }
    CountMembers(WarFiled, GetTeam(*War().FinalPlayerDataList, true));
    // A quick change of tabs can bring the next field while the previous sequence still runs;
    // without this, both would start the flashes.
    flyIn.Stop();
    flyIn = StartTask(FlyIn());
}

Task ZVLegionWarFinalController::FlyIn() {
    for (size_t i = 0; i < UsFinalItems.size(); ++i) {
        UsFinalItems[i]->StartBootFlash();
        EnemyFinalItems.at(i)->StartBootFlash();
        co_await Seconds(0.2f);
    }
}

void ZVLegionWarFinalController::OnFieldsChanged(const std::vector<FinalPlayerList>& fields) {
    // The index doubles as the LegionWarField value, so the labels must follow the order of that
    // enum. The counts are updated for all listed fields, but the positions just for the selected
    // one.
    for (size_t i = 0; i < std::min(fields.size(), NumLabel.size()); ++i) {
        const auto field = static_cast<LegionWarField>(i);
        CountMembers(field, GetTeam(fields[i], true));
        if (field != WarFiled) continue;
        ShowChanges(UsFinalItems, GetTeam(fields[i], true));
        ShowChanges(EnemyFinalItems, GetTeam(fields[i], false));
    }
}

void ZVLegionWarFinalController::CountMembers(LegionWarField field, const SharedRows<FinalPlayerData>& team) {
    // Padded rows have no name and aren't counted.
    const auto count = std::ranges::count_if(team, [](const auto& row) { return !row->Name.value_or("").empty(); });
    NumLabel.at(size_t(field))->SetText(Format("{0}/{1}", count, FinalPlayerList::kPositions));

    // The player may have been refused or replaced, so read this from the server's rows.
    PlayerLegionWarData& player = TestLegionRankData::PlayerData();
    // A field may clear TakeTheField only if that is the field recorded there. Otherwise the rows
    // of Wind, where the player is absent, would erase a place in Water.
    if (FindRow(team, &FinalPlayerData::uid, player.uid)) player.TakeTheField = field;
    else if (player.TakeTheField == field) player.TakeTheField = LegionWarField::None;
}

bool ZVLegionWarFinalController::DragJudger() const {
    return hasField && GetPhase() == Phase::Master && Qualify() && TestLegionRankData::PlayerData().IsMaster;
}

void ZVLegionWarFinalController::StateJudger() {
    const Phase phase = GetPhase();
    const bool isPreparing = phase == Phase::Enter || phase == Phase::Master;
    Prepare->SetActive(isPreparing);
    Watch->SetActive(phase == Phase::Battle);
    End->SetActive(phase == Phase::Closed);
    DragHint->SetActive(DragJudger());

    const bool takesPart = Qualify();
    // A player who already stands in another field may still join this one; only the field
    // recorded in TakeTheField is excluded.
    const bool canJoin =
        hasField && phase == Phase::Enter && takesPart && TestLegionRankData::PlayerData().TakeTheField != WarFiled;
    for (const auto& item : UsFinalItems) item->SetReplaceButton(canJoin);
    // Applies just to players whose legion takes part, and ends with the battle; spectators get
    // false in every phase.
    for (const auto& item : EnemyFinalItems) item->SetMysterious(takesPart && isPreparing);
    if (!isPreparing) return;

    TimeText->SetText(
        Localizer::GetString(phase == Phase::Enter ? "ID_LEGION_WAR_PREPARING" : "ID_LEGION_WAR_REARRANGING"));
    Time->SetText(Localizer::FormatTime(QZ::Time::After(double(timeLine->TimeNowBeginTime())), true));
}

}  // namespace game
