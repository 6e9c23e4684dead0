#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/Global.h"
#include "features/pvp/herobattle/HeroBattleData.h"

namespace game {

/// Connects the screens, logic and model of the hero battle, which don't call each other directly.
struct ZVHeroBattleEvent {
    static ZVHeroBattleEvent& Get() {
        static Global<ZVHeroBattleEvent> events;
        return *events;
    }

    // From the lobby
    Delegate<void()> MatchOther;
    Delegate<void()> QuitMatchOther;
    Delegate<void()> CloseAndQuitMatch;
    Delegate<void()> GetReward;
    /// The argument is the hero's model name.
    Delegate<void(const std::string&)> ClickLimitFree;
    /// Returns the current data, and requests an update, which raises NotifyRefreshMatchData.
    Delegate<const HeroBattleMatchData*()> GetMatchData;

    // From the ban-and-pick screen
    Delegate<void(eRoleAttr)> ChangeHeroType;
    Delegate<void(int32_t)> ChoiceHero;
    Delegate<void()> ConfirmChoiceHero;
    Delegate<void()> ConfirmBanHero;
    Delegate<void(int32_t)> ChoiceSuitIndex;
    Delegate<void(int32_t)> TouchSuitIndexTips;

    // From the logic
    Delegate<void(int32_t, const std::string&)> ShowSuitTips;
    Delegate<void()> NotifyMatchOtherWaiting;
    Delegate<void()> NotifyQuitMatchOther;

    // From the model
    Delegate<void(const HeroBattleChoiceData&)> NotifyRefreshChoiceState;
    Delegate<void(int32_t)> NotifyChangeChoiceHeroTplID;
    Delegate<void(const HeroCell&)> NotifyChangeChoiceHero;
    Delegate<void(eRoleAttr)> NotifyChoiceHeroType;
    Delegate<void(const HeroBattleMatchData&)> NotifyRefreshMatchData;
    /// The picks are complete, and the battle is about to start.
    Delegate<void()> NotifyHeroBattleHudFinish;
    /// The first hero has been picked.
    Delegate<void()> NotifyHeroBattleDelayToScene;
};

}  // namespace game
