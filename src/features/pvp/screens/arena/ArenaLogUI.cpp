/*
 * Shows the battle log as a scrolling list. While the screen has the focus, a listener takes the
 * logs from the ArenaManager, sorts them and hands them to the scroll, whose cells draw one entry
 * each. Opening the screen also clears the manager's flag behind the red point on the arena's main
 * screen.
 */
#include "features/pvp/screens/arena/ArenaLogUI.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/pvp/ArenaManager.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "playerdata/typed/GameDataLumoxManager.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ArenaLogCell, winGo, failGo, opponentIconSprite, opponentLevelLabel, opponentNameLabel, rankUpLabel,
                 rankDownLabel, rankNoChangeGO, challengerGO, defenderGO)
DESCRIBE_MEMBERS(ArenaLogScroll)
DESCRIBE_MEMBERS(ArenaLogUI, logScroll, emptyHint)

static void ShowPlaces(Label& label, int64_t places) {
    // The parent is switched, so anything else under it disappears with the number.
    label.GetSceneObject().GetParent()->SetActive(places > 0);
    label.SetText(places > 0 ? ToText(places) : "");
}

void ArenaLogCell::Fill(const ArenaBattleLog& log) {
    winGo->SetActive(log.isWon);
    failGo->SetActive(!log.isWon);
    const auto hero = CharacterTemplateManager::Instance().GetHeroInfo(log.opponentCharID);
    opponentIconSprite->SetSpriteName(hero ? hero->icon : "");
    opponentLevelLabel->SetText(log.opponentLevel);
    opponentNameLabel->SetText(log.opponentName);
    // The two calls get opposite signs, so at most one number shows. A change of 3 shows 3 as up,
    // -3 shows 3 as down, and 0 hides both.
    ShowPlaces(*rankUpLabel, log.rankChange);
    // Widened before the negation, because INT32_MIN has no positive counterpart in 32 bits.
    ShowPlaces(*rankDownLabel, -int64_t{log.rankChange});
    rankNoChangeGO->SetActive(log.rankChange == 0);
    challengerGO->SetActive(log.isChallenge);
    defenderGO->SetActive(!log.isChallenge);
}

void ArenaLogCell::Clean() {
    opponentIconSprite->SetSpriteName("");
    opponentLevelLabel->SetText("");
    ShowPlaces(*rankUpLabel, 0);
    ShowPlaces(*rankDownLabel, 0);
    for (const auto& mark : {rankNoChangeGO, challengerGO, defenderGO}) mark->SetActive(false);
}

Task ArenaLogUI::OnAddToStack() {
    ArenaManager::Instance().IsRankChanged = false;
    co_await Super::OnAddToStack();
}

void ArenaLogUI::OnFocus() {
    Super::OnFocus();
    GameDataLumoxManager::Instance().RegisterListener(ArenaManager::BattleLogDataId,
                                                      {this, &ArenaLogUI::OnLogsListener});
}

void ArenaLogUI::OnBlur() {
    GameDataLumoxManager::Instance().UnRegisterListener(ArenaManager::BattleLogDataId,
                                                        {this, &ArenaLogUI::OnLogsListener});
    Super::OnBlur();
}

void ArenaLogUI::OnLogsListener(const std::string&, INodeData&) {
    // Sorting works on a copy, which leaves the manager's own list in its order.
    std::vector<ArenaBattleLog> logs = ArenaManager::Instance().Logs->logs;
    std::ranges::stable_sort(logs, ArenaBattleLogComparer);
    // Must come before the move below, which gives the entries away.
    emptyHint->SetActive(logs.empty());
    logScroll->SetDataItems(std::move(logs));
}

}  // namespace game
