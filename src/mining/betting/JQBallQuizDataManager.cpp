#include "mining/betting/JQBallQuizDataManager.h"

#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "mining/MiningAPI.h"

#include <algorithm>
#include <optional>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQBallQuizDataManager)

constexpr int32_t kSecondsBetweenLists = 3;

void JQBallQuizDataManager::GetBallQuizList(const Done& done) {
    if (Time::Now() < m_Timer) return done(true);
    m_Timer = Time::Now() + kSecondsBetweenLists;
    Api.RequireBallQuizList([this, done](const std::optional<Value>& result) {
        if (!result || !result->As<List>()) return done(false);
        QuizItemList.clear();
        for (const Value& entry : *result->As<List>()) {
            if (const auto match = QuizItemData::ParseQuizItem(entry)) QuizItemList.push_back(*match);
        }
        done(true);
    });
}

void JQBallQuizDataManager::GetMyBettingList(const Done& done) {
    Api.RequireMyBettingList([this, done](const std::optional<Value>& result) {
        if (!result || !result->As<List>()) return done(false);
        MyBettingItemList.clear();
        for (const Value& entry : *result->As<List>())
            std::ranges::move(MyBettingItemData::ParseMyBetItem(entry), std::back_inserter(MyBettingItemList));
        done(true);
    });
}

void JQBallQuizDataManager::SendBallBetting(int32_t matchId, const std::string& side, int32_t amount,
                                            const std::string& password, const Done& done) {
    Api.RequireBallBetting(matchId, side, amount, password, MiningAPI::MergeReply(done));
}

void JQBallQuizDataManager::GetReword(int32_t matchId, const Done& done) {
    Api.RequireGetReward(matchId, [done](const Value& result) { done(bool(result)); });
}

bool JQBallQuizDataManager::HasReword() const {
    return std::ranges::any_of(MyBettingItemList, [](const MyBettingItemData& bet) {
        return bet.HasWon() && bet.QuizStatue == eQuizStatue::Open && bet.CheakingTime < Time::Now();
    });
}

void JQBallQuizDataManager::Disconnect(bool) {
    State = Lumox::SubSystemState::Disconnected;
    QuizItemList.clear();
    MyBettingItemList.clear();
    m_Timer = 0;
}

Action<>& JQQuizEvent::ReSetMyQuizItems() {
    static Global<Action<>> event;
    return *event;
}

}  // namespace game
