#pragma once

#include "features/battle/results/RatingDialog.h"
#include "features/pvp/screens/PvpScreen.h"
#include "features/pvp/screens/herobattle/HeroBattleWidgets.h"

namespace game {

/// The hero battle's part of the result screen: the outcome, and the player's current run.
class ZVHeroBattleResultView : public RatingDialog {
    DESCRIBE(ZVHeroBattleResultView, RatingDialog)
public:
    Ref<SceneObject> m_VictoryGO;
    Ref<SceneObject> m_DefeatGO;
    Ref<HeroBattleStanding> standing;

    void Show(bool isWon);
    void SetData(const HeroBattleMatchData& data) { standing->SetData(data); }

    void OnCreated() override;
    void OnEnabled() override { Show(IsWon); }
};

/// An empty screen that shows the result view outside of the battle's result screen.
class ZVHeroBattleResultHudController : public PvpScreen {
    DESCRIBE(ZVHeroBattleResultHudController, PvpScreen)
};

}  // namespace game
