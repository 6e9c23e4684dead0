#pragma once

#include "engine/base/Enum.h"
#include "playerdata/typed/INodeData.h"

#include <array>
#include <memory>
#include <string>
#include <vector>

namespace game {

ENUM(HandbookCardState, Lock, Empty, Filled)

/// A place for a partner in a handbook.
struct HandbookCardData {
    static constexpr int32_t UnLockPrice = 99999;

    /// The handbook's.
    int32_t BreakLevel = 0;
    /// The partner's hero id; empty without one.
    std::string BuddyId;
    HandbookCardState State = HandbookCardState::Lock;

    /// By the partner's grade alone; 0 without a partner.
    int32_t originScore() const;
    /// With the bonus of the break level.
    int32_t Score() const;
    static int32_t GetScoreOfGrade(int32_t roleGrade);
};

/// What a handbook's score has earned.
struct HandbookGrade {
    const char* letter;
    int32_t progressLimit;
    /// On the attack, defence and life of all partners of the kind. The server applies it.
    int32_t bonusPercent;

    /// The scores go in bands of this size.
    static constexpr int32_t kBand = 500;
    static HandbookGrade OfScore(int32_t score);
};

/// The collection of one kind of partner: an element (ids 1 to 3), a profession (4 to 6) or a tribe (7 to 11).
struct HandbookData {
    static constexpr int32_t kCardCount = 5;
    static constexpr int32_t kTopBreakLevel = 7;

    int32_t HandbookId = 0;
    int32_t BreakLevel = 0;
    /// Empty until the server has sent them.
    std::vector<HandbookCardData> CardsInfo;

    int32_t AvailableCardCount() const;
    /// The number of partners in it.
    int32_t Star() const;
    int32_t Score() const;
    bool IsOfElement() const { return HandbookId < 4; }
    /// Also the cards'.
    void SetBreakLevel(int32_t level);
    /// The percentage that a break level adds to the cards' scores.
    static int32_t GetScorePromotion(int32_t breakLevel);
};

using HandbookPtr = std::shared_ptr<HandbookData>;

/// Where a partner stands.
struct ZVHandbookPartnerData {
    bool TakeTheFieldState = false;
    int32_t FieldCardPosition = -1;
    /// The handbook's id.
    int32_t FieldType = -1;
};

/// All handbooks. Updates keep the objects, so a screen that holds one sees the new values.
struct HandbookList : INodeData {
    std::vector<HandbookPtr> Handbooks;

    /// Null when there is none.
    HandbookPtr Find(int32_t handbookId) const;
    ZVHandbookPartnerData GetPlacement(const std::string& heroId) const;
    // These two change only the cards here, ahead of the server's reply.
    void TakeOff(const std::string& heroId);
    void Place(const std::string& heroId, int32_t handbookId, int32_t position);

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override;
    void CleanUp() override { Handbooks.clear(); }

private:
    HandbookPtr Parse(const Value& entry, const std::string& key) const;
};

/// The server's answer to an unlock. Whoever has shown it cleans it up.
struct UnLockFlag : INodeData {
    bool BoolUnLockFlag = false;
    int32_t Position = 0;

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override { OnUpdate(obj); }
    void CleanUp() override { BoolUnLockFlag = false; }
};

/// The same for a break-through.
struct BreakThroughFlag : INodeData {
    bool BoolBreakThroughFlag = false;
    int32_t CurrentLevel = 0;

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override { OnUpdate(obj); }
    void CleanUp() override { BoolBreakThroughFlag = false; }
};

}  // namespace game
