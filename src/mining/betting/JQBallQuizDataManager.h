#pragma once

#include "core/runtime/Action.h"
#include "engine/frame/Task.h"
#include "mining/betting/BettingData.h"
#include "mining/betting/JQBallQuizAPI.h"
#include "service/Manager.h"

#include <string>
#include <vector>

namespace game {

/// Bets of coins on football matches.
class JQBallQuizDataManager : public QZ::Lumox::SubSystem {
    MANAGER(JQBallQuizDataManager, QZ::Lumox::SubSystem)
public:
    using Done = QZ::Action<bool>;

    // As of the last successful replies.
    std::vector<QuizItemData> QuizItemList;
    std::vector<MyBettingItemData> MyBettingItemList;

    /// Within three seconds of the last request it calls back at once, with the list as it is.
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
    /// The server time before which the matches aren't requested again.
    int32_t m_Timer = 0;
};

namespace JQQuizEvent {

/// Makes the screen of the player's bets fetch them again.
QZ::Action<>& ReSetMyQuizItems();

}  // namespace JQQuizEvent

}  // namespace game
