/*
 * Calculates the scores of handbooks and their cards and keeps the local list in line with the
 * server's data. A card's score comes from its partner's grade, looked up in ZVPartnerDataManager,
 * and from the break level that SetBreakLevel copies to the cards. OnUpdate replaces the list and
 * OnMerge changes single entries; both go through Parse, which reuses existing objects. Place and
 * TakeOff change the cards without waiting for the server.
 */
#include "features/partners/handbook/HandbookData.h"

#include "core/json/Dot.h"
#include "features/partners/ZVPartnerDataManager.h"

#include <algorithm>

namespace game {

using namespace QZ;

int32_t HandbookCardData::GetScoreOfGrade(int32_t roleGrade) {
    return roleGrade * 50 + 100;
}

int32_t HandbookCardData::originScore() const {
    const int32_t heroId = ParseInt32(BuddyId).value_or(0);
    // Partners that aren't owned have HeroId 0, so looking up 0 would find one of them instead of
    // none.
    const PartnerPtr partner = heroId > 0 ? ZVPartnerDataManager::Instance().GetPartnerByHeroId(heroId) : nullptr;
    return partner ? GetScoreOfGrade(partner->HeroInfo->role_grade) : 0;
}

int32_t HandbookCardData::Score() const {
    const int32_t base = originScore();
    // The promotion is a percentage: a base of 250 at break level 2 gets 6 percent, so 250 + 1500
    // / 100 = 265.
    return base + base * HandbookData::GetScorePromotion(BreakLevel) / 100;
}

HandbookGrade HandbookGrade::OfScore(int32_t score) {
    static constexpr HandbookGrade kGrades[] = {
        {"D", 499, 5}, {"C", 999, 10}, {"B", 1999, 15}, {"A", 2999, 20}, {"S", 3999, 25}};
    // The limits are inclusive and must ascend, because the first match wins: 499 is a D, 500 a C,
    // and 4000 or more an S+.
    for (const HandbookGrade& grade : kGrades) {
        if (score <= grade.progressLimit) return grade;
    }
    return {"S+", 9999, 30};
}

int32_t HandbookData::GetScorePromotion(int32_t breakLevel) {
    static constexpr int32_t scorePromotion[] = {0, 4, 6, 8, 10, 12, 14, 16};
    // The table needs one entry for each level from 0 to kTopBreakLevel; the clamp keeps other
    // values inside it.
    return scorePromotion[std::clamp(breakLevel, 0, kTopBreakLevel)];
}

int32_t HandbookData::AvailableCardCount() const {
    return static_cast<int32_t>(std::ranges::count(CardsInfo, HandbookCardState::Empty, &HandbookCardData::State));
}

int32_t HandbookData::Star() const {
    return static_cast<int32_t>(std::ranges::count_if(CardsInfo, [](auto& card) { return !card.BuddyId.empty(); }));
}

int32_t HandbookData::Score() const {
    int32_t sum = 0;
    for (const HandbookCardData& card : CardsInfo) sum += card.Score();
    return sum;
}

void HandbookData::SetBreakLevel(int32_t level) {
    BreakLevel = std::clamp(level, 0, kTopBreakLevel);
    // Each card calculates its score from its own copy of the level, so the copies must follow.
    for (HandbookCardData& card : CardsInfo) card.BreakLevel = BreakLevel;
}

// The list

HandbookPtr HandbookList::Find(int32_t handbookId) const {
    const auto found = std::ranges::find(Handbooks, handbookId, &HandbookData::HandbookId);
    return found == Handbooks.end() ? nullptr : *found;
}

ZVHandbookPartnerData HandbookList::GetPlacement(const std::string& heroId) const {
    for (const HandbookPtr& book : Handbooks) {
        // Expects an id that isn't empty, as cards without a partner have an empty BuddyId.
        const auto card = std::ranges::find(book->CardsInfo, heroId, &HandbookCardData::BuddyId);
        if (card != book->CardsInfo.end())
            return {true, static_cast<int32_t>(card - book->CardsInfo.begin()), book->HandbookId};
    }
    return {};
}

void HandbookList::TakeOff(const std::string& heroId) {
    const ZVHandbookPartnerData place = GetPlacement(heroId);
    if (!place.TakeTheFieldState) return;
    HandbookCardData& card = Find(place.FieldType)->CardsInfo.at(place.FieldCardPosition);
    card.BuddyId.clear();
    card.State = HandbookCardState::Empty;
}

void HandbookList::Place(const std::string& heroId, int32_t handbookId, int32_t position) {
    const HandbookPtr book = Find(handbookId);
    // Checked before TakeOff, so that a wrong target leaves the partner where it is.
    if (!book || position < 0 || position >= std::ssize(book->CardsInfo)) return;
    // Must precede the new entry: a partner may be on one card only, and a later search by id
    // could clear the card just filled.
    TakeOff(heroId);
    book->CardsInfo[position].BuddyId = heroId;
    book->CardsInfo[position].State = HandbookCardState::Filled;
}

HandbookPtr HandbookList::Parse(const Value& entry, const std::string& key) const {
    if (entry.IsNone()) return nullptr;
    const int32_t id = Dot::Integer("type", entry, ParseInt32(key).value_or(0));
    const HandbookPtr book = Find(id) ? Find(id) : std::make_shared<HandbookData>();
    book->HandbookId = id;
    if (const auto* cards = Dot::Find("buddyInfo", entry).As<List>()) {
        // Without "buddyInfo" the cards stay as they are. With it, all are reset: cards missing
        // from the data are locked, and those beyond kCardCount are ignored.
        book->CardsInfo.assign(HandbookData::kCardCount, {});
        for (size_t i = 0; i < std::min(cards->Size(), book->CardsInfo.size()); ++i) {
            book->CardsInfo[i].State = Dot::Enum("useStats", (*cards)[i], HandbookCardState::Lock);
            book->CardsInfo[i].BuddyId = Dot::String("id", (*cards)[i], "");
        }
    }
    // Has to follow the cards, since the reset above sets their break level to 0. If the entry has
    // no level, the book keeps its own.
    book->SetBreakLevel(Dot::Integer("break", entry, book->BreakLevel));
    return book;
}

void HandbookList::OnUpdate(const Value& obj) {
    if (obj.IsNone()) return;
    // Parse still finds the former books while the new list is being built. Books that the data
    // doesn't contain drop out with the assignment.
    Handbooks =
        Dot::List("", obj, {}, [this](const Value& entry, const std::string& key) { return Parse(entry, key); });
    std::erase(Handbooks, nullptr);
}

void HandbookList::OnMerge(const Value& obj) {
    Dot::Collect(
        "", obj, [](const Value& entry) { return entry; },
        [this](const Value& entry, const std::string& key) {
            const HandbookPtr book = Parse(entry, key);
            // An entry without a value removes the book with that key. Known books were already
            // changed in place by Parse, so only new ones are added.
            if (!book) std::erase(Handbooks, Find(ParseInt32(key).value_or(0)));
            else if (!Find(book->HandbookId)) Handbooks.push_back(book);
        });
}

void UnLockFlag::OnUpdate(const Value& obj) {
    // A field missing from the data gets its default instead of keeping the value of an earlier
    // answer, also in a merge.
    BoolUnLockFlag = Dot::Bool("unlock", obj, false);
    Position = Dot::Integer("position", obj, 9999);
}

void BreakThroughFlag::OnUpdate(const Value& obj) {
    BoolBreakThroughFlag = Dot::Bool("break", obj, false);
    CurrentLevel = Dot::Integer("currentlevel", obj, -1);
}

}  // namespace game
