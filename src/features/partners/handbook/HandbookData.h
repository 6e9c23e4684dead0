#pragma once

#include "engine/base/Enum.h"
#include "playerdata/typed/INodeData.h"

#include <array>
#include <memory>
#include <string>
#include <vector>

namespace game {

ENUM(HandbookCardState, Lock, Empty, Filled)

/// A card of a handbook, which has room for one partner.
struct HandbookCardData {
    static constexpr int32_t UnLockPrice = 99999;

    /// The handbook's break level.
    int32_t BreakLevel = 0;
    /// The partner's hero id; empty if the card has no partner.
    std::string BuddyId;
    HandbookCardState State = HandbookCardState::Lock;

    /// Depends only on the partner's grade; 0 without a partner.
    int32_t originScore() const;
    /// The original score plus the bonus of the break level.
    int32_t Score() const;
    static int32_t GetScoreOfGrade(int32_t roleGrade);
};

/// The grade and bonus for a handbook's score.
struct HandbookGrade {
    const char* letter;
    int32_t progressLimit;
    /// Raises the attack, defence and life of all partners of this kind. The server applies the bonus.
    int32_t bonusPercent;

    /// The size of a score band.
    static constexpr int32_t kBand = 500;
    static HandbookGrade OfScore(int32_t score);
};

/// The collection of one kind of partner: an element (ids 1 to 3), a profession (4 to 6) or a tribe (7 to 11).
struct HandbookData {
    static constexpr int32_t kCardCount = 5;
    static constexpr int32_t kTopBreakLevel = 7;

    int32_t HandbookId = 0;
    int32_t BreakLevel = 0;
    /// Empty until the server has sent the cards.
    std::vector<HandbookCardData> CardsInfo;

    int32_t AvailableCardCount() const;
    /// The number of partners in the handbook.
    int32_t Star() const;
    int32_t Score() const;
    bool IsOfElement() const { return HandbookId < 4; }
    /// Also updates the cards.
    void SetBreakLevel(int32_t level);
    /// The percentage that a break level adds to the cards' scores.
    static int32_t GetScorePromotion(int32_t breakLevel);
};

using HandbookPtr = std::shared_ptr<HandbookData>;

/// The position of a partner in the handbooks.
struct ZVHandbookPartnerData {
    bool TakeTheFieldState = false;
    int32_t FieldCardPosition = -1;
    /// The handbook's id, or -1.
    int32_t FieldType = -1;
};

/// All handbooks. Updates change the existing objects, so that open screens see the new values.
struct HandbookList : INodeData {
    std::vector<HandbookPtr> Handbooks;

    /// Null if there is no such handbook.
    HandbookPtr Find(int32_t handbookId) const;
    ZVHandbookPartnerData GetPlacement(const std::string& heroId) const;
    // These two only change the local list, before the server's reply.
    void TakeOff(const std::string& heroId);
    void Place(const std::string& heroId, int32_t handbookId, int32_t position);

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override;
    void CleanUp() override { Handbooks.clear(); }

private:
    HandbookPtr Parse(const Value& entry, const std::string& key) const;
};

/// The server's answer to an unlock. The screen that has shown the result calls CleanUp.
struct UnLockFlag : INodeData {
    bool BoolUnLockFlag = false;
    int32_t Position = 0;

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override { OnUpdate(obj); }
    void CleanUp() override { BoolUnLockFlag = false; }
};

/// The server's answer to a break-through, to be used like UnLockFlag.
struct BreakThroughFlag : INodeData {
    bool BoolBreakThroughFlag = false;
    int32_t CurrentLevel = 0;

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override { OnUpdate(obj); }
    void CleanUp() override { BoolBreakThroughFlag = false; }
};

}  // namespace game
