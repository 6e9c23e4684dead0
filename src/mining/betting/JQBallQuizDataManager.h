#pragma once

#include "core/runtime/Action.h"
#include "mining/betting/BettingData.h"
#include "mining/betting/JQBallQuizAPI.h"
#include "service/Manager.h"

#include <string>
#include <vector>

namespace game {

/// Manages the player's bets of coins on football matches.
class JQBallQuizDataManager : public QZ::Lumox::SubSystem {
    MANAGER(JQBallQuizDataManager, QZ::Lumox::SubSystem)
public:
    using Done = QZ::Action<bool>;

    // From the last successful replies.
    std::vector<QuizItemData> QuizItemList;
    std::vector<MyBettingItemData> MyBettingItemList;

    /// Fetches the matches. Within three seconds of the last request, calls back immediately and keeps the list.
    void GetBallQuizList(const Done& done);
    void GetMyBettingList(const Done& done = {});
    void SendBallBetting(int32_t matchId, const std::string& side, int32_t amount, const std::string& password,
                         const Done& done);
    /// Claims the winnings of a match.
    void GetReword(int32_t matchId, const Done& done);
    /// True if there are winnings to claim.
    bool HasReword() const;

    void OnLoggedIn() override { GetMyBettingList(); }
    void Disconnect(bool isLogout) override;

private:
    JQBallQuizAPI Api;
    /// The server time from which the matches can be requested again.
    int32_t m_Timer = 0;
};

namespace JQQuizEvent {

/// Tells the screen with the player's bets to fetch them again.
QZ::Action<>& ReSetMyQuizItems();

}  // namespace JQQuizEvent

}  // namespace game
