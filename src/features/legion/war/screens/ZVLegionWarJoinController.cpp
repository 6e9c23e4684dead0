/*
 * Presents the three stages of the war as tabs and leads the player into a battle or to a pairing
 * to watch. Opening the screen requests the data, and the listeners fill the cells, which then
 * serve as the source for the pairings: GetPair reads the legions back from them. The tab and the
 * pairing chosen here go into LegionWarChoice, which the field screen reads, so they must be
 * written before that screen opens. A change of stage redraws the rank list and the buttons
 * without a new request.
 */
#include "features/legion/war/screens/ZVLegionWarJoinController.h"

#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "features/alliance/legion/LegionModel.h"
#include "features/battle/BattleReadyHudController.h"
#include "features/legion/LegionLogic.h"
#include "features/pvp/LadderManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/util/ZVUIUtil.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ZVLegionWarJoinController, Pages, _QualifyRankDynamicScorll, JoinButton, EndButton, CheckButtons, Time,
                 SemiFinalCellList, FinalCellList, AwardList, OnClickQualifyGame, OnClickSemifinal, OnClickFinal,
                 OnEnterBtnClick, OnCheckButtonClick, OnInfoBtnClick, OnOpenQualifyWar, OnOpenFinalWar,
                 OnQualifyBeginClick, OnSemiFinalBeginClick, OnFinalBeginClick)

namespace {

using Stage = LegionWarTimeLine;

constexpr char kViewName[] = "ZVLegionWarJoinView";
// Pairings 0 and 1 are the semi-finals and 2 is the final, in the order of CheckButtons.
constexpr int32_t kFinalPairing = 2;
constexpr int32_t kSemiFinalists = WarLegionRankList::kSemiFinalists;

// The range includes both ends: a stage beyond last makes the tab count as over.
struct Tab {
    Stage first;
    Stage last;
    const char* timeTextId;
};

// Indexed with the numeric value of the tab, so the order must match Qualify, Semifinal, Final in
// WarType.
constexpr Tab kTabs[] = {{Stage::QualifyGame, Stage::QualifyGame, "ID_LEGION_WAR_TIME_QUALIFY"},
                         {Stage::SemiFinalEnter, Stage::SemiFinal, "ID_LEGION_WAR_TIME_SEMIFINAL"},
                         {Stage::FinalEnter, Stage::Final, "ID_LEGION_WAR_TIME_FINAL"}};

bool IsOwn(const LegionRankData& legion) {
    return legion.Name && legion.id == TestLegionRankData::PlayerData().LegionId;
}

}  // namespace

Task ZVLegionWarJoinController::OnAddToStack() {
    War().GetLegionRank();
    War().InitSemiFinal();
    // Needed on the field screens, where a better ladder rank can take a position.
    if (LadderManager::Instance().Info->Rank < 1) LadderManager::Instance().GetInfo();
    // The same for the legion's leader, who may rearrange the members.
    const LegionModel& model = LegionModel::GetInstance();
    // An owner of 0 is taken to mean that the details haven't been loaded yet, so they are
    // requested just in that case.
    if (model.isJoinedLegion && model.legionData.ownerUID == 0) LegionLogic::GetInstance()->RequestDetail();
    GlobalMenuManager::PushCache(kViewName);
    co_await Super::OnAddToStack();
    whileOpen.Add(ZVLegionWarManager::LegionRankListDataId, this, &Self::OnLegionRankListListener);
    whileOpen.Add(ZVLegionWarManager::SemiFinalLegionListId, this, &Self::OnSemiFinalInitListener);
    whileOpen.Add(ZVLegionWarManager::FinalLegionListId, this, &Self::OnFinalInitListener);
    // This also overwrites the war type and the opening stage that an earlier visit left in
    // LegionWarChoice.
    OnClickQualifyGame();
}

void ZVLegionWarJoinController::OnCancelButtonClick() {
    GlobalMenuManager::RemoveCache(kViewName);
    Super::OnCancelButtonClick();
}

void ZVLegionWarJoinController::OnFrame() {
    // ShowButtons records the stage in shownStage, so the update below runs once for each change
    // and not on every frame. The rank list is part of it because its enter flags depend on the
    // stage.
    if (!IsOpen() || shownStage == ZVLegionWarTimeLine::TimeNow()) return;
    // A stage has ended while this screen is open.
    OnLegionRankListListener();
    ShowButtons();
}

void ZVLegionWarJoinController::SetCurrentTabValue(ZVLegionWarTabValue tab) {
    _ZVLegionWarTabValue = tab;
    LegionWarChoice::Get()._WarType = tab;
    // OnEnterBtnClick compares the current stage with this one to refuse an entry that comes too
    // early.
    LegionWarChoice::Get().OpenTime = kTabs[int(tab)].first;
    for (int i = 0; i < std::ssize(Pages); ++i) Pages[i]->SetActive(i == int(tab));
    ShowAwards(AwardList, TestLegionRankData::Awards(tab));
    ShowButtons();
}

void ZVLegionWarJoinController::ShowButtons() {
    const Tab& tab = kTabs[int(_ZVLegionWarTabValue)];
    const Stage stage = ZVLegionWarTimeLine::TimeNow();
    shownStage = stage;
    // The qualifying tab has the same first and last stage, so it is open during QualifyGame and
    // over at any later stage.
    const bool isOver = stage > tab.last;
    Time->SetText((isOver ? "[FD3A41FF]" : "[3FFCC0FF]") + Localizer::GetString(tab.timeTextId) + "[-]");
    JoinButton->SetActive(!isOver);
    EndButton->SetActive(isOver);
    for (int32_t pairing = 0; pairing < std::ssize(CheckButtons); ++pairing) {
        // While entry is open, the player's own pairing has no button for watching, which leaves
        // the join button as the way in. If that pairing is 1, button 0 stays visible and button 1
        // is hidden. An empty result equals no index, so other players see no such gap.
        const bool mustEnter = stage == tab.first && FindOwnPairing() == pairing;
        SetShown(CheckButtons[pairing], stage >= tab.first && !mustEnter);
        auto* caption = CheckButtons[pairing]->GetSceneObject().GetBelow<Label>(Search::All);
        ZVUIUtil::SetText(caption, Localizer::GetString(isOver ? "ID_LEGION_WAR_VIEW" : "ID_LEGION_WAR_WATCH"));
    }
}

void ZVLegionWarJoinController::OnLegionRankListListener() {
    std::vector<LegionRankData> places = War().LegionRankList->NumberPlaces();
    for (LegionRankData& legion : places)
        legion.enter = ZVLegionWarTimeLine::TimeNow() > Stage::QualifyGame && legion.Rank <= kSemiFinalists;
    // Fills the list up with nameless places that carry just a rank: after two legions, the places
    // 3 and 4 follow.
    while (std::ssize(places) < kSemiFinalists) {
        const int32_t rank = int32_t(places.size()) + 1;
        places.emplace_back().Rank = rank;
    }
    _QualifyRankDynamicScorll->SetDataItems(std::move(places));
}

void ZVLegionWarJoinController::OnSemiFinalInitListener() {
    // Maps cells to rows: cells 0 and 1 get the rows 0 and 3, cells 2 and 3 the rows 1 and 2. The
    // rows aren't sorted here, so they must already be in the order of the ranking.
    constexpr std::array<size_t, kSemiFinalists> kSeeding = {0, 3, 1, 2};
    auto& rows = War().SemiFinalLegionList->Rows;
    // Without the padding, a list with fewer legions would be read past its end.
    PadRows(rows, kSemiFinalists);
    for (size_t cell = 0; cell < kSeeding.size(); ++cell) SemiFinalCellList.at(cell)->Fill(*rows[kSeeding[cell]]);
    // The buttons depend on FindOwnPairing, which reads the cells just filled.
    ShowButtons();
}

void ZVLegionWarJoinController::OnFinalInitListener() {
    auto& rows = War().TheFinalLegionList->Rows;
    PadRows(rows, FinalCellList.size());
    // Sorts the node's own list, since rows is a reference. The padding comes first, so that each
    // cell has a row after the sort.
    SortRankListByScore(rows);
    for (size_t cell = 0; cell < FinalCellList.size(); ++cell) FinalCellList[cell]->Fill(*rows[cell]);
    ShowButtons();
}

std::array<LegionRankData, 2> ZVLegionWarJoinController::GetPair(int32_t pairing) const {
    if (pairing == kFinalPairing) return {FinalCellList.at(0)->item, FinalCellList.at(1)->item};
    // Each semi-final takes two neighbouring cells: pairing 1 reads the cells 2 and 3.
    return {SemiFinalCellList.at(2 * pairing)->item, SemiFinalCellList.at(2 * pairing + 1)->item};
}

std::optional<int32_t> ZVLegionWarJoinController::FindOwnPairing() const {
    for (int32_t pairing = 0; pairing <= kFinalPairing; ++pairing) {
        const WarType tab = pairing == kFinalPairing ? WarType::Final : WarType::Semifinal;
        // The tab is compared first, so the cells of other tabs aren't read, and the qualifying
        // tab ends without a pairing.
        if (tab == _ZVLegionWarTabValue && std::ranges::any_of(GetPair(pairing), IsOwn)) return pairing;
    }
    return std::nullopt;
}

void ZVLegionWarJoinController::ChoosePairing(int32_t pairing) const {
    LegionWarChoice& choice = LegionWarChoice::Get();
    choice.Legions = GetPair(pairing);
    // Puts the player's legion first, because the field screen shows Legions[0] on the left and
    // tests just that one to see whether the player takes part.
    if (IsOwn(choice.Legions[1])) std::swap(choice.Legions[0], choice.Legions[1]);
    // The final has no semi-final index, so the last one chosen is kept.
    if (pairing != kFinalPairing) choice.SemiFinalField = pairing;
}

void ZVLegionWarJoinController::OnCheckButtonClick(int32_t pairing) {
    ChoosePairing(pairing);
    OpenView("ZVLegionWarFinalView");
}

void ZVLegionWarJoinController::OnEnterBtnClick() {
    // Each refusal is shown, since a button that does nothing seems broken.
    if (ZVLegionWarTimeLine::TimeNow() < LegionWarChoice::Get().OpenTime) return ShowTip("ID_LEGION_WAR_NOT_BEGUN");
    if (_ZVLegionWarTabValue == WarType::Qualify)
        return BattleReadyHudController::Open(eBattleType::AllianceQualifyBattle);
    const auto pairing = FindOwnPairing();
    if (!pairing) return ShowTip("ID_LEGION_WAR_NOT_QUALIFIED");
    // The battle screen is opened after this, so that LegionWarChoice already holds the player's
    // own pairing.
    ChoosePairing(*pairing);
    BattleReadyHudController::Open(eBattleType::AllieanceFinalBattle);
}

}  // namespace game
