#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/Global.h"
#include "features/pvp/herobattle/HeroBattleData.h"

namespace game {

/// Connects the hero battle's screens, logic and model, which don't call each other.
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
    /// With the hero's model name.
    Delegate<void(const std::string&)> ClickLimitFree;
    /// Gives what is known now, and asks the server; its reply raises NotifyRefreshMatchData.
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
    /// The picks are complete, and the battle is about to begin.
    Delegate<void()> NotifyHeroBattleHudFinish;
    /// The picks have begun.
    Delegate<void()> NotifyHeroBattleDelayToScene;
};

}  // namespace game
