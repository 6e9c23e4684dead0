/*
 * Declares the battle log screen and its list. The screen passes its entries to an ArenaLogScroll,
 * which shows them in ArenaLogCells.
 */
#pragma once

#include "features/pvp/ArenaData.h"
#include "features/pvp/screens/PvpScreen.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace game {

class ArenaLogCell : public DynamicCellController<ArenaBattleLog> {
    DESCRIBE(ArenaLogCell, DynamicCellController<ArenaBattleLog>)
public:
    // Fill turns on exactly one of winGo and failGo. Clean leaves both as they are.
    Ref<SceneObject> winGo;
    Ref<SceneObject> failGo;
    Ref<Sprite> opponentIconSprite;
    Ref<Label> opponentLevelLabel;
    Ref<Label> opponentNameLabel;
    // These two are shown and hidden together with their parents.
    Ref<Label> rankUpLabel;
    Ref<Label> rankDownLabel;
    Ref<SceneObject> rankNoChangeGO;
    // Fill turns on either this mark or defenderGO, and Clean turns both off.
    Ref<SceneObject> challengerGO;
    Ref<SceneObject> defenderGO;

    void Fill(const ArenaBattleLog& log) override;
    void Clean() override;
};

class ArenaLogScroll : public DynamicGridScroll<ArenaLogCell> {
    DESCRIBE(ArenaLogScroll, DynamicGridScroll<ArenaLogCell>)
};

/// The player's recent attacks and defences, the latest first.
class ArenaLogUI : public PvpScreen {
    DESCRIBE(ArenaLogUI, PvpScreen)
public:
    Ref<ArenaLogScroll> logScroll;
    Ref<SceneObject> emptyHint;

    Task OnAddToStack() override;
    void OnFocus() override;
    void OnBlur() override;

private:
    // Ignores both arguments and reads the logs from the ArenaManager.
    void OnLogsListener(const std::string& path, INodeData& data);
};

}  // namespace game
